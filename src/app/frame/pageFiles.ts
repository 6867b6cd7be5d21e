import type { Component } from 'vue'
import type { Route } from '@/app/pages'
import { tabBar } from '@/app/tabBar'
import { savesData, untilQuiet } from '@/platform/network'

/** Where starts lead. */
const firstPages = import.meta.glob<{ default: Component }>([
  '/src/pages/home/index.vue',
  '/src/pages/common/login/index.vue',
])

const pathOf = (route: Route) => `/src/${route}.vue`

const loaded = new Map<Route, Component>()

export const loadTable = async () => (await import('./allPages')).allPages

/** A start draws its page together with the frame around it where the page's file came beside the app's own. */
export async function loadFirstPage(route: Route): Promise<void> {
  if (pathOf(route) in firstPages) await loadPage(route)
}

/** Loads the file that stands at the route's own path. */
export async function loadPage(route: Route): Promise<Component> {
  const path = pathOf(route)
  const load = firstPages[path] ?? (await loadTable())[path]!
  const { default: page } = await load()
  loaded.set(route, page)
  return page
}

/** A page that was open before is drawn at once: browsers take several frames even over an import that they know. */
export function loadedPage(route: Route): Component | undefined {
  return loaded.get(route)
}

/** Tabs that are there before they are tapped open at once. Until the first page has all that it shows, they wait. */
export async function loadTabs(): Promise<void> {
  if (savesData()) return
  await untilQuiet(1000)
  for (const { page } of tabBar) await loadPage(page)
}

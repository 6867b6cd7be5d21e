import type { Component } from 'vue'
import type { Route } from '@/app/pages'

const files = import.meta.glob<{ default: Component }>(['/src/pages/**/*.vue', '!/src/pages/**/parts/**'])

const loaded = new Map<Route, Component>()

/** Loads the file that stands at the route's own path; nothing while the page is not built. */
export function pageFile(route: Route): (() => Promise<Component>) | undefined {
  const load = files[`/src/${route}.vue`]
  return (
    load &&
    (async () => {
      const { default: page } = await load()
      loaded.set(route, page)
      return page
    })
  )
}

/** A page that was open before is drawn at once: browsers take several frames even over an import that they know. */
export function loadedPage(route: Route): Component | undefined {
  return loaded.get(route)
}

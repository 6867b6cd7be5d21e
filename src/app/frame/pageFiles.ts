import type { Component } from 'vue'
import type { Route } from '@/app/pages'

const files = import.meta.glob<{ default: Component }>(['/src/pages/**/*.vue', '!/src/pages/**/parts/**'])

/** Loads the file that stands at the route's own path; nothing while the page is not built. */
export function pageFile(route: Route): (() => Promise<Component>) | undefined {
  const load = files[`/src/${route}.vue`]
  return load && (async () => (await load()).default)
}

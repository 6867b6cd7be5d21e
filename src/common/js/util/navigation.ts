import type { Route } from '@/app/pages'
import { back, openTab, replace, stack } from '@/platform/pages'

export { setTitle as setNavTitle } from '@/platform/pages'

/** How many pages lie above the lowest one whose route holds `origin`, or above the first where none does. */
export function pagesAbove(origin: string, routes: string[]): number {
  const at = routes.findIndex((route) => route.includes(origin))
  return routes.length - 1 - Math.max(at, 0)
}

export function toHome(): void {
  openTab('pages/home/index')
}

/** Closes every page above the nearest one of this route; without one it takes the place of the page on top. */
export function backTo(route: Route): void {
  const routes = stack().map((page) => page.route)
  const at = routes.lastIndexOf(route)
  if (at < 0) replace(route)
  else back(routes.length - 1 - at)
}

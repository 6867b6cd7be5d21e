import type { Route } from '@/app/pages'
import { back, openTab, replace, stack, type QueryInput } from '@/platform/pages'

export { setTitle as setNavTitle } from '@/platform/pages'

/** Of the open pages, bottom first. */
const openRoutes = () => stack().map(({ route }) => route)

/** How many pages lie above the lowest one whose route holds one of `origins`, or above the first where none does. */
export function pagesAbove(origins: string[], routes = openRoutes()): number {
  const at = routes.findIndex((route) => origins.some((origin) => route.includes(origin)))
  return routes.length - 1 - Math.max(at, 0)
}

export function toHome(): void {
  openTab('pages/home/index')
}

/** Closes every page above the nearest one of this route; without one a new one takes the place of the page on top. */
export function backTo(route: Route, queryOfNew?: QueryInput): void {
  const routes = openRoutes()
  const at = routes.lastIndexOf(route)
  if (at < 0) replace(route, queryOfNew)
  else back(routes.length - 1 - at)
}

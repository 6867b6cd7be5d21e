import type { Route } from '@/app/pages'
import { back, openTab, replace, stack } from '@/platform/pages'

export { setTitle as setNavTitle } from '@/platform/pages'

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

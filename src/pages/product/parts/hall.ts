import { backTo } from '@/common/js/util'
import { setQuery, stack, useWayBack } from '@/platform/pages'

const STORE = 'pages/product/index'

/** Leaves for the store's selection hall: the nearest one below, or a new one in place of this page. */
function backToHall(): void {
  const pages = stack()
  const at = pages.map(({ route }) => route).lastIndexOf(STORE)
  // After a reload the store below stands only once it is seen: it finds its tab in its query.
  setQuery(at, { ...pages[at]?.query, tab: 'activity' })
  backTo(STORE, { isSample: 1 })
}

/** The member's way back from this page leads to the hall. Gives it for a bar that the page draws itself. */
export const useWayToHall = () => useWayBack(backToHall)

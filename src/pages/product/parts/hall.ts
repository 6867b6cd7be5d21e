import { back, onBack, replace, setQuery, stack } from '@/platform/pages'

const STORE = 'pages/product/index'

/** Leaves for the store's selection hall: the nearest one below, or a new one in place of this page. */
export function backToHall(): void {
  const pages = stack()
  const at = pages.map(({ route }) => route).lastIndexOf(STORE)
  if (at < 0) return replace(STORE, { isSample: 1 })
  // After a reload the store below stands only once it is seen: it finds its tab in its query.
  setQuery(at, { ...pages[at]?.query, tab: 'activity' })
  back(pages.length - 1 - at)
}

/** Whichever way the member goes back from this page, it leads to the hall. */
export function useWayToHall(): void {
  let isLeaving = false
  onBack(() => {
    if (isLeaving) return false
    isLeaving = true
    backToHall()
    isLeaving = false
    return true
  })
}

import { appEvent } from '@/common/js/events'
import { back, replace, stack } from '@/platform/pages'

/** Tells the store that lies below to show its selection hall. */
export const showHall = appEvent<void>()

/** Leaves for the store's selection hall: the nearest one below, or a new one in place of this page. */
export function backToHall(): void {
  const pages = stack()
  const at = pages.map(({ route }) => route).lastIndexOf('pages/product/index')
  if (at < 0) return replace('pages/product/index', { isSample: 1 })
  showHall.send()
  back(pages.length - 1 - at)
}

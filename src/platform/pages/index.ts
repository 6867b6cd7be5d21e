import { systemText } from '../locale'
import { toast } from '../notice'
import { stack as openPages, type OpenPage } from './stack'
import type { Query } from './address'

export { back, leadToTab, open, openLink, openTab, relaunch, renewCovered, replace } from './stack'
export type { Query, QueryInput } from './address'
export {
  catchBack,
  closeOnBack,
  hasLayer,
  isBeneathPopup,
  onBack,
  onClose,
  onEachShow,
  onHide,
  onLoad,
  onPullDown,
  onScroll,
  onShow,
  onUnload,
  PAGE,
  usePage,
  useWayBack,
} from './hooks'
export { quit } from './lastRun'
export { unlessLeft, untilLeft } from './left'
export { currentNavigation, useNavigation } from './navigation'
export { currentAsk, useAsk, type QuestionText } from './question'

/** The open pages, bottom first, as pages look for an earlier one. */
export function stack(): { route: string; query: Query }[] {
  return openPages.value.map(({ config, query }) => ({ route: config.path, query }))
}

/** Whether nothing lies over this page, nor has it been left. */
export const isOnTop = (page: OpenPage) => openPages.value.at(-1) === page

/** Whether the member is on this page, and is not being asked anything there, such as whether to leave it. */
export const isIdle = (page: OpenPage) => isOnTop(page) && !page.question

/**
 * The same before the next step of what the member has asked for. Who is asked whether to leave may stay, and who has followed
 * a notification may come back: both are told that it ends here.
 */
export function mayProceed(page: OpenPage): boolean {
  if (isIdle(page)) return true
  if (openPages.value.includes(page)) toast(systemText('unfinished'))
  return false
}

/** Writes into the query of another open page, counted as `stack` gives them, as that page can do itself. */
export function setQuery(at: number, query: Query): void {
  const page = openPages.value[at]
  if (page) page.query = query
}

/** For what stands at the head of a page that the member may have scrolled down. */
export function scrollToTop({ scroller }: OpenPage): void {
  if (scroller) scroller.scrollTop = 0
}

/**
 * Whether another page has just led to this one. An address opens a page alone, and of the pages that a reload finds
 * again, those beneath do not stand.
 */
export function isLedTo(page: OpenPage): boolean {
  return openPages.value[openPages.value.indexOf(page) - 1]?.ready === true
}

/** Titles the platform's bar of the page on top; a page with its own bar shows it nowhere. */
export function setTitle(title: string): void {
  const top = openPages.value.at(-1)
  if (top) top.title = title
}

export function endPullDown(): void {
  const top = openPages.value.at(-1)
  if (top) top.refreshing = false
}

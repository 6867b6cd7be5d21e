import { usePage } from './hooks'
import * as pages from './stack'

/**
 * A page's own way to others. It acts only while the page is on top, and answers whether it did: what comes after an
 * answer of the server must not move the page that the member has gone to meanwhile.
 */
export function useNavigation() {
  return navigationOf(usePage())
}

/** The same of the page that is on top now, for functions outside of components that a tap calls. */
export function currentNavigation() {
  return navigationOf(pages.stack.value.at(-1))
}

function navigationOf(page: pages.OpenPage | undefined) {
  const whileOnTop =
    <Args extends unknown[]>(move: (...args: Args) => unknown) =>
    (...args: Args): boolean => {
      const isOnTop = pages.stack.value.at(-1) === page
      if (isOnTop) move(...args)
      return isOnTop
    }
  /** The page itself and older copies of it right beneath. */
  function copies(): number {
    let count = 1
    while (pages.stack.value.at(-1 - count)?.config === page?.config) count++
    return count
  }
  return {
    open: whileOnTop(pages.open),
    replace: whileOnTop(pages.replace),
    openTab: whileOnTop(pages.openTab),
    relaunch: whileOnTop(pages.relaunch),
    back: whileOnTop((n?: number) => pages.back(n)),
    /** Goes back to another page: the hot topics leave an older copy beneath the one that they lead to. */
    leave: whileOnTop(() => pages.back(copies())),
  }
}

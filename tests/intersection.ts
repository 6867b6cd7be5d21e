type Callback = (changes: { isIntersecting: boolean }[]) => void

const watched = new Map<Element, Callback>()
let isInView = false

/** The test's document has no layout: the ends of its lists are in view when the test says so. */
globalThis.IntersectionObserver = class {
  constructor(private callback: Callback) {}
  observe(element: Element) {
    watched.set(element, this.callback)
    queueMicrotask(() => this.callback([{ isIntersecting: isInView }]))
  }
  unobserve(element: Element) {
    watched.delete(element)
  }
  disconnect() {
    for (const [element, callback] of watched) if (callback === this.callback) watched.delete(element)
  }
} as unknown as typeof IntersectionObserver

export function setEndInView(inView: boolean): void {
  isInView = inView
  for (const callback of watched.values()) callback([{ isIntersecting: inView }])
}

/** Scrolls to the end of the list; the rows that this loads push the end out of view. */
export function reachEnd(): void {
  setEndInView(true)
  setEndInView(false)
}

/**
 * Hears of a finger that moves sideways by at least so many pixels. `run` is told by how many: above 0 to the left, which
 * leads on.
 */
export function sideSwipe(least: number, run: (distance: number, element: Element) => void) {
  let from: Touch | undefined
  return {
    begin({ touches }: TouchEvent): void {
      from = touches.length === 1 ? touches[0] : undefined
    },
    /** Otherwise browsers take a fast swipe for one that scrolls, and the next tap for what stops that. */
    move(event: TouchEvent): void {
      const [to] = event.touches
      if (!from || !to || !event.cancelable) return
      if (Math.abs(to.clientX - from.clientX) > Math.abs(to.clientY - from.clientY)) event.preventDefault()
    },
    /** The browser scrolls the page instead. */
    giveUp(): void {
      from = undefined
    },
    end({ changedTouches, currentTarget }: TouchEvent): void {
      const distance = from ? from.clientX - changedTouches[0]!.clientX : 0
      from = undefined
      if (Math.abs(distance) >= least) run(distance, currentTarget as Element)
    },
  }
}

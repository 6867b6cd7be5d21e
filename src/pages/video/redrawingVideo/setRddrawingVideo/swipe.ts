/**
 * Listeners for a finger that moves sideways at least so many pixels. `run` is told how many: above 0 to the left, which
 * leads on.
 */
export function swipes(least: number, run: (distance: number, element: Element) => void) {
  let from: number | undefined
  return {
    touchstart({ touches }: TouchEvent) {
      from = touches.length === 1 ? touches[0]!.clientX : undefined
    },
    /** The browser scrolls the page instead. */
    touchcancel() {
      from = undefined
    },
    touchend({ changedTouches, currentTarget }: TouchEvent) {
      const distance = from === undefined ? 0 : from - changedTouches[0]!.clientX
      from = undefined
      if (Math.abs(distance) >= least) run(distance, currentTarget as Element)
    },
  }
}

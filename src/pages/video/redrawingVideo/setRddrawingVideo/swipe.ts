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

/** A finger that moves a pile of slides, in pixels and milliseconds; downwards is positive. */
export interface Swipe {
  /** Where the finger moved, the oldest first. */
  trail: { y: number; time: number }[]
  /** When it left the screen. */
  time: number
  /** From where it touched the screen to where it left. */
  distance: number
  /** How far the slide stands from its place. */
  offset: number
  /** Of a slide. */
  height: number
}

/** Only the end of the way tells how fast the finger was, and a rest after it that it threw nothing. */
const RECENT = 60
const REST = 80
const FLICK = 0.4

/** Which slide comes next when the finger leaves: the one below (1), the one above (-1), or neither (0). */
export function stepOf({ trail, time, distance, offset, height }: Swipe): 1 | -1 | 0 {
  const speed = speedOf(trail, time)
  const isTurned =
    Math.abs(speed) > FLICK ? speed * distance > 0 : offset * distance > 0 && Math.abs(offset) > height / 4
  if (!isTurned) return 0
  return distance < 0 ? 1 : -1
}

function speedOf(trail: Swipe['trail'], end: number): number {
  const last = trail.at(-1)
  const first = trail.find(({ time }) => last && last.time - time < RECENT)
  if (!last || !first || end - last.time > REST) return 0
  return (last.y - first.y) / Math.max(1, last.time - first.time)
}

import type { Point } from '@/components/canvas/layerPlacement'

/** How far the picture on a pad has been taken from its resting place. */
interface PadChange extends Point {
  scale: number
}

/** How far it goes from there to each side, in pixels, and how small and large it gets. */
interface PadLimits {
  reach: number
  smallest: number
  largest: number
}

/** A finger that taps does not stand still. */
const TAP = 4

const AT_REST: PadChange = { x: 0, y: 0, scale: 1 }

/** The fingers on a pad: one takes the picture along, two size it, wherever on the pad they are. */
export function createPadGesture({ reach, smallest, largest }: PadLimits) {
  const fingers = new Map<number, Point>()
  /** Where the fingers were when one came last, and what had become of the picture by then. */
  let from: Point[] = []
  let start = AT_REST
  let now = AT_REST
  /** What of it has been told. */
  let told = AT_REST
  let hasMoved = false
  /** Of two fingers that sized the picture, the one that stays longer does not move it. */
  let isSizing = false

  const within = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most)

  function follow(): PadChange {
    const [one, other] = [...fingers.values()]
    const [oneFrom, otherFrom] = from
    if (!one || !oneFrom) return now
    if (other && otherFrom) {
      const factor = distance(one, other) / Math.max(1, distance(oneFrom, otherFrom))
      return { ...start, scale: within(start.scale * factor, smallest, largest) }
    }
    return {
      ...start,
      x: within(start.x + one.x - oneFrom.x, -reach, reach),
      y: within(start.y + one.y - oneFrom.y, -reach, reach),
    }
  }

  return {
    get change() {
      return now
    },
    touch(finger: number, at: Point, isFirst: boolean) {
      // Those that the system took away without a word.
      if (isFirst) fingers.clear()
      isSizing = fingers.size > 0
      hasMoved = false
      fingers.set(finger, at)
      from = [...fingers.values()]
      start = now
    },
    /** Answers whether the picture follows. */
    move(finger: number, to: Point): boolean {
      const before = fingers.get(finger)
      if (!before || (isSizing && fingers.size < 2)) return false
      hasMoved ||= distance(before, to) > TAP
      if (!hasMoved) return false
      fingers.set(finger, to)
      now = follow()
      return true
    },
    /** Answers whether the picture is to go back to its place. */
    release(finger: number): boolean {
      return fingers.delete(finger) && now !== AT_REST
    },
    /** What has not been told yet. The picture goes back to its place, unless fingers still hold it. */
    settle(): PadChange {
      const news = { x: now.x - told.x, y: now.y - told.y, scale: now.scale / told.scale }
      if (!fingers.size) now = AT_REST
      told = now
      return news
    },
  }
}

const distance = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y)

import type { LayerPlacement } from '@/types/layer'
import { cornerOf, follow, middleOf, tidy, type Kept, type Point } from './layerPlacement'

/** What a finger can take hold of beside the layer itself. */
export type Grip = 'size' | 'turn'

/** A finger that taps does not stand still. */
const TAP = 4
/** Stands for the finger that would hold the layer where a grip does not move it. */
const PIN = -1

/** The fingers on a canvas and the layer that they take along, from the first touch to the last release. */
export function createGesture() {
  const fingers = new Map<number, Point>()
  let kept: Kept = {}
  /** Where the fingers were when they took the layer, and how it lay then. */
  let from: Point[] = []
  let start: LayerPlacement | undefined
  let now: LayerPlacement | undefined
  let hasMoved = false

  /** With each finger that comes or goes the others begin anew. */
  function take() {
    from = [...fingers.values()]
    start = now
  }

  return {
    get isOn() {
      return fingers.size > 0
    },
    /** Of one that has moved already, another finger does not change the layer. */
    get isOpen() {
      return !hasMoved && !fingers.has(PIN)
    },
    /** How the layer lies at this moment. */
    get layer() {
      return now
    },
    /** Without fingers, or with those that have not moved yet. */
    hold(layer?: LayerPlacement) {
      now = layer
      take()
    },
    /** What earlier fingers have left undone, such as one that a phone call took away, is over. */
    begin(grip?: Grip) {
      fingers.clear()
      hasMoved = false
      kept = { angle: grip === 'size', size: grip === 'turn' }
      if (grip && now) fingers.set(PIN, grip === 'turn' ? middleOf(now) : cornerOf(now, [-1, -1]))
    },
    touch(finger: number, at: Point) {
      fingers.set(finger, at)
      take()
    },
    /** Answers whether the layer follows. */
    move(finger: number, to: Point): boolean {
      const before = fingers.get(finger)
      if (!before || !start) return false
      hasMoved ||= Math.hypot(to.x - before.x, to.y - before.y) > TAP
      if (!hasMoved) return false
      fingers.set(finger, to)
      now = follow(start, from, [...fingers.values()], kept)
      return true
    },
    /** Answers with the new place of the layer once the last finger has left it. */
    release(finger: number): LayerPlacement | undefined {
      if (!fingers.delete(finger)) return
      if (fingers.size && !fingers.has(PIN)) return void take()
      fingers.clear()
      return hasMoved && now ? tidy(now) : undefined
    },
  }
}

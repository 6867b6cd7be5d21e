import type { LayerPlacement } from '@/types/layer'

/** On the canvas, in its pixels. */
export interface Point {
  x: number
  y: number
}

/** What a gesture leaves as it is. */
export interface Kept {
  size?: boolean
  angle?: boolean
}

/** The shorter side of a layer that can still be touched. */
const SMALLEST = 24
/** Of the canvas's longer side: beyond it a phone has no memory for the picture. */
const LARGEST = 3
/** How much of a layer stays on the canvas, so that it can be fetched back. */
const IN_SIGHT = 24

/** For placements that were written as texts. */
export function inNumbers(placement: Record<keyof LayerPlacement, number | string>): LayerPlacement {
  const pairs = Object.entries(placement).map(([key, value]) => [key, Number(value) || 0])
  return Object.fromEntries(pairs) as LayerPlacement
}

export function middleOf(layer: LayerPlacement): Point {
  return {
    x: layer.positionLeft + layer.positionWidth / 2,
    y: layer.positionTop + layer.positionHeight / 2,
  }
}

/** By its sides: -1 for the left or the upper one, 1 for the right or the lower one, before the layer's turn. */
export type Corner = readonly [-1 | 1, -1 | 1]

export function cornerOf(layer: LayerPlacement, [toRight, toBottom]: Corner): Point {
  const fromMiddle = {
    x: (toRight * layer.positionWidth) / 2,
    y: (toBottom * layer.positionHeight) / 2,
  }
  return plus(middleOf(layer), turned(fromMiddle, layer.angle))
}

/**
 * Takes a layer along with the fingers that touch it, from where they were to where they are. One moves it; a second one
 * also sizes and turns it, so that both stay on what they have touched.
 */
export function follow(
  layer: LayerPlacement,
  [from, otherFrom]: Point[],
  [to, otherTo]: Point[],
  kept: Kept = {},
): LayerPlacement {
  if (!from || !to) return layer
  const before = otherFrom && minus(otherFrom, from)
  const after = otherTo && minus(otherTo, to)
  const isPair = before && after
  const factor = isPair && !kept.size ? sound(layer, lengthOf(after) / Math.max(1, lengthOf(before))) : 1
  const turn = isPair && !kept.angle ? angleOf(after) - angleOf(before) : 0

  const arm = turned(minus(middleOf(layer), from), turn)
  const middle = plus(to, { x: arm.x * factor, y: arm.y * factor })
  return keptInSight(
    {
      ...layer,
      angle: layer.angle + turn,
      positionWidth: layer.positionWidth * factor,
      positionHeight: layer.positionHeight * factor,
    },
    middle,
  )
}

function sound({ positionWidth, positionHeight, canvasWidth, canvasHeight }: LayerPlacement, factor: number) {
  const least = SMALLEST / Math.min(positionWidth, positionHeight)
  const most = (LARGEST * Math.max(canvasWidth, canvasHeight)) / Math.max(positionWidth, positionHeight)
  // One that is beyond its limits already can only come back.
  return Math.min(Math.max(factor, Math.min(1, least)), Math.max(1, most))
}

function keptInSight(layer: LayerPlacement, middle: Point): LayerPlacement {
  const { positionWidth: width, positionHeight: height, canvasWidth, canvasHeight } = layer
  const [one, other] = [
    turned({ x: width, y: height }, layer.angle),
    turned({ x: width, y: -height }, layer.angle),
  ]
  const within = (at: number, reach: number, end: number) =>
    Math.min(Math.max(at, IN_SIGHT - reach), end - IN_SIGHT + reach)
  const x = within(middle.x, Math.max(Math.abs(one.x), Math.abs(other.x)) / 2, canvasWidth)
  const y = within(middle.y, Math.max(Math.abs(one.y), Math.abs(other.y)) / 2, canvasHeight)
  return { ...layer, positionLeft: x - width / 2, positionTop: y - height / 2 }
}

/** As it is stored: no finger is more exact. */
export function tidy(layer: LayerPlacement): LayerPlacement {
  const angle = ((layer.angle % 360) + 360) % 360
  const pairs = Object.entries({ ...layer, angle }).map(([key, value]) => [
    key,
    Math.round(value * 100) / 100,
  ])
  return Object.fromEntries(pairs) as LayerPlacement
}

const plus = (one: Point, other: Point): Point => ({ x: one.x + other.x, y: one.y + other.y })
const minus = (one: Point, other: Point): Point => ({ x: one.x - other.x, y: one.y - other.y })
const lengthOf = ({ x, y }: Point) => Math.hypot(x, y)
const angleOf = ({ x, y }: Point) => (Math.atan2(y, x) * 180) / Math.PI

function turned({ x, y }: Point, degrees: number): Point {
  const angle = (degrees * Math.PI) / 180
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
  return { x: x * cos - y * sin, y: x * sin + y * cos }
}

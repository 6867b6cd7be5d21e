import { LayerType } from '@/types/layer'
import type { LiveLayer, WrittenPlacement } from '@/types/live'
import type { AlignedPlace } from '@/types/liveDevice'
import type { UploadedFile } from '@/types/upload'

// How the picture layers of a live room change. Lists run from the lowest layer to the top one.

export const isPicture = ({ type }: LiveLayer) => type === LayerType.sticker

const plus = (written: string, more: number) => String(Number(written) + more)
const times = (written: string, factor: number) => String(Number(written) * factor)

export const moved = (place: WrittenPlacement, x: number, y: number): WrittenPlacement => ({
  ...place,
  positionLeft: plus(place.positionLeft, x),
  positionTop: plus(place.positionTop, y),
})

/** Its upper left corner stays. */
export const sized = (place: WrittenPlacement, factor: number): WrittenPlacement => ({
  ...place,
  positionWidth: times(place.positionWidth, factor),
  positionHeight: times(place.positionHeight, factor),
})

export const turned = (place: WrittenPlacement, degrees: number): WrittenPlacement => ({
  ...place,
  angle: plus(place.angle, degrees),
})

export const aligned = (
  place: WrittenPlacement,
  { positionLeft, positionTop }: AlignedPlace,
): WrittenPlacement => ({
  ...place,
  positionLeft: String(positionLeft ?? place.positionLeft),
  positionTop: String(positionTop ?? place.positionTop),
})

/** As its theme has it. What the member has added goes to the corner in its size. */
export function reset(place: WrittenPlacement, theme?: WrittenPlacement): WrittenPlacement {
  if (!theme) return { ...place, angle: '0', positionLeft: '0', positionTop: '0' }
  const { angle, positionLeft, positionTop, positionWidth, positionHeight } = theme
  return { ...place, angle, positionLeft, positionTop, positionWidth, positionHeight }
}

/** A picture that was just stored, near the upper left corner. */
export const pictureLayer = ({ url, name, width = 1, height = 1 }: UploadedFile, id: number): LiveLayer => ({
  id,
  type: LayerType.sticker,
  new: 1,
  name,
  url,
  icon: url,
  aiEditor: {
    angle: '0',
    canvasWidth: '360',
    canvasHeight: '640',
    positionLeft: '20',
    positionTop: '50',
    positionWidth: String((100 * width) / height),
    positionHeight: '100',
  },
})

/** Changes places with the next picture above (1) or below (-1). Layers that are no pictures keep their place. */
export function shifted(layers: LiveLayer[], id: number, step: 1 | -1): LiveLayer[] {
  const places = layers.flatMap((layer, index) => (isPicture(layer) ? [index] : []))
  const at = places.findIndex((index) => layers[index]!.id === id)
  const [from, to] = [places[at], places[at + step]]
  if (from === undefined || to === undefined) return layers
  const next = [...layers]
  ;[next[from], next[to]] = [layers[to]!, layers[from]!]
  return next
}

import { expect, it } from 'vitest'
import { LayerType, type EditorLayer } from '@/types/layer'
import { filling, getCanvasSize } from './stickers'

const base = (width: number, height: number): EditorLayer => ({
  type: LayerType.base,
  aiEditor: filling({ width, height }),
})

it.each([
  [1, 375, 680, undefined, 374, 666],
  [2, 375, 680, undefined, 374, 210],
  [1, 375, 580, undefined, 326, 580],
  [null, 0, -20, undefined, 360, 640],
  [1, 375, 680, base(0, 0), 374, 666],
  [2, 375, 680, base(360, 640), 360, 640],
])('a canvas of shape %s in an editor of %i by %i', (videoSize, width, height, fixed, ...expected) => {
  const size = getCanvasSize(videoSize, { width, height }, fixed)
  expect([size.width, size.height]).toEqual(expected)
})

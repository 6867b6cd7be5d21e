import { expect, it } from 'vitest'
import { LayerType } from '@/types/layer'
import { aligned, pictureLayer, reset, shifted, sized } from './layerChanges'

const layer = (id: number, type: LayerType = LayerType.sticker) => ({ id, type })
const { aiEditor } = pictureLayer({ url: 'a.png', name: 'a.png', width: 1080, height: 1920 }, 1)
const place = aiEditor!

it('places layers as texts of numbers', () => {
  expect(place).toMatchObject({ positionLeft: '20', positionWidth: '56.25', positionHeight: '100' })
  expect(sized(place, 0.5)).toEqual({ ...place, positionWidth: '28.125', positionHeight: '50' })
  expect(aligned(place, { positionTop: 0 })).toEqual({ ...place, positionTop: '0' })
  expect(reset({ ...place, angle: '9' })).toEqual({ ...place, positionLeft: '0', positionTop: '0' })
})

it('changes the order of pictures around what is none', () => {
  const layers = [layer(1), layer(2, LayerType.background), layer(3)]
  const order = (id: number, step: 1 | -1) => shifted(layers, id, step).map((one) => one.id)
  expect(order(1, 1)).toEqual([3, 2, 1])
  expect(order(3, 1)).toEqual([1, 2, 3])
  expect(order(1, -1)).toEqual([1, 2, 3])
})

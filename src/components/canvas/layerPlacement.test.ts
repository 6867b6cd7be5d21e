import { expect, it } from 'vitest'
import { cornerOf, follow, middleOf, tidy } from './layerPlacement'

const layer = {
  angle: 0,
  canvasWidth: 360,
  canvasHeight: 640,
  positionLeft: 100,
  positionTop: 200,
  positionWidth: 100,
  positionHeight: 50,
}
const at = (x: number, y: number) => ({ x, y })
/** Left, top, width, height and angle. */
const place = (moved: typeof layer) => {
  const { positionLeft, positionTop, positionWidth, positionHeight, angle } = tidy(moved)
  return [positionLeft, positionTop, positionWidth, positionHeight, angle]
}

it.each([
  ['one finger moves', [at(110, 210)], [at(130, 180)], [120, 170, 100, 50, 0]],
  ['two fingers size', [at(100, 225), at(200, 225)], [at(50, 225), at(250, 225)], [50, 175, 200, 100, 0]],
  ['two fingers turn', [at(100, 225), at(200, 225)], [at(150, 175), at(150, 275)], [100, 200, 100, 50, 90]],
  ['no finger loses', [at(110, 210)], [at(-900, 9000)], [-76, 616, 100, 50, 0]],
  ['no finger hides', [at(100, 225), at(200, 225)], [at(149, 225), at(150, 225)], [149, 213, 48, 24, 0]],
])('%s a layer', (_, from, to, expected) => {
  expect(place(follow(layer, from, to))).toEqual(expected)
})

it('keeps the other corner, and the angle, while a grip sizes a turned layer', () => {
  const turned = { ...layer, angle: 30 }
  const [pin, grip] = [cornerOf(turned, [-1, -1]), cornerOf(turned, [1, 1])]
  const twice = at(2 * grip.x - pin.x, 2 * grip.y - pin.y)
  const sized = follow(turned, [pin, grip], [pin, twice], { angle: true })
  expect(sized).toMatchObject({ angle: 30, positionWidth: 200, positionHeight: 100 })
  expect(cornerOf(sized, [-1, -1]).x).toBeCloseTo(pin.x)
  expect(cornerOf(sized, [-1, -1]).y).toBeCloseTo(pin.y)
})

it('keeps the middle, and the size, while a grip turns a layer', () => {
  const pin = middleOf(layer)
  const turned = follow(layer, [pin, at(200, 225)], [pin, at(150, 900)], { size: true })
  expect(place(turned)).toEqual([100, 200, 100, 50, 90])
})

/*
 * Plays one gesture with two fingers and follows the layer's left edge and width after each step.
 */
import { expect, it } from 'vitest'
import { createGesture } from './layerGesture'

const layer = {
  angle: 0,
  canvasWidth: 360,
  canvasHeight: 640,
  positionLeft: 100,
  positionTop: 200,
  positionWidth: 100,
  positionHeight: 50,
}

it('takes a layer along without a jump while fingers come and go, and tells its place once', () => {
  const gesture = createGesture()
  const place = () => [gesture.layer?.positionLeft, gesture.layer?.positionWidth]
  gesture.hold(layer)
  // One that the system took away without a word.
  gesture.begin()
  gesture.touch(7, { x: 0, y: 0 })

  gesture.begin()
  gesture.touch(1, { x: 100, y: 225 })
  gesture.move(1, { x: 120, y: 225 })
  expect(place()).toEqual([120, 100])
  gesture.touch(2, { x: 170, y: 225 })
  expect(place()).toEqual([120, 100])
  // The fingers were 50 apart and are now 100, so the width doubles to 200. Their middle moves
  // from 145 to 170, and the layer's middle, 25 to its right, ends 50 to its right at 220, which
  // leaves the left edge at 120.
  gesture.move(2, { x: 220, y: 225 })
  expect(place()).toEqual([120, 200])
  expect(gesture.release(1)).toBeUndefined()
  gesture.move(2, { x: 210, y: 225 })
  expect(place()).toEqual([110, 200])
  expect(gesture.release(2)).toEqual({
    ...layer,
    positionLeft: 110,
    positionTop: 175,
    positionWidth: 200,
    positionHeight: 100,
  })
  expect(gesture.isOn).toBe(false)
})

import { expect, it } from 'vitest'
import { createPadGesture } from './padGesture'

const at = (x: number, y = 0) => ({ x, y })
const newPad = () => createPadGesture({ reach: 90, smallest: 0.5, largest: 10 })

it('tells what a finger has done since the last time, and holds the picture as long as it does', () => {
  const pad = newPad()
  pad.touch(1, at(0), true)
  expect(pad.move(1, at(2))).toBe(false)
  pad.move(1, at(30, 10))
  expect(pad.settle()).toEqual({ x: 30, y: 10, scale: 1 })
  pad.move(1, at(500, 10))
  expect(pad.settle()).toEqual({ x: 60, y: 0, scale: 1 })
  expect(pad.change.x).toBe(90)
  expect(pad.release(1)).toBe(true)
  expect(pad.settle()).toEqual({ x: 0, y: 0, scale: 1 })
  expect(pad.change.x).toBe(0)
})

it('sizes the picture between two fingers, of which the last to go does not move it', () => {
  const pad = newPad()
  pad.touch(1, at(0), true)
  pad.touch(2, at(100), false)
  pad.move(2, at(160))
  pad.release(1)
  expect(pad.move(2, at(260))).toBe(false)
  pad.release(2)
  expect(pad.settle()).toEqual({ x: 0, y: 0, scale: 1.6 })
})

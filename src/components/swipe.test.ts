import { expect, it } from 'vitest'
import { stepOf } from './swipe'

/** The places of a finger, one every so many milliseconds; it leaves the screen after as long again. */
function swipe(every: number, ...places: number[]) {
  const trail = places.map((y, index) => ({ y, time: index * every }))
  const distance = (places.at(-1) ?? 0) - (places[0] ?? 0)
  return { trail, time: places.length * every, distance, offset: distance, height: 640 }
}

it.each([
  ['on after a quick short flick', swipe(16, 500, 480, 460, 440), 1],
  ['on after a flick that a busy phone tells of seldom', swipe(33, 500, 480, 460, 440), 1],
  ['back after a flick downwards', swipe(16, 300, 330, 360), -1],
  ['on after a slow pull over more than a quarter', swipe(300, 500, 410, 320), 1],
  ['not after a slow short pull', swipe(300, 500, 450, 400), 0],
  ['not after a pull that is thrown back', swipe(16, 500, 420, 300, 260, 300, 350), 0],
  ['not after a short throw that comes to rest', { ...swipe(16, 500, 450, 400), time: 900 }, 0],
  ['on after a flick on a slide that still comes in', { ...swipe(16, 500, 460, 420), offset: 60 }, 1],
])('turns %s', (_, finger, step) => {
  expect(stepOf(finger)).toBe(step)
})

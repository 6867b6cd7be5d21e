import { expect, it } from 'vitest'
import { stepOf } from './swipe'

/** The finger's places, one every 16 ms. */
const along = (...places: number[]) => places.map((y, index) => ({ y, time: index * 16 }))

it.each([
  ['a quick short flick', along(500, 480, 460, 440), -60, 1],
  [
    'a flick after a long rest',
    [
      { y: 500, time: 0 },
      { y: 500, time: 900 },
      { y: 460, time: 940 },
    ],
    -40,
    1,
  ],
  [
    'a slow pull over more than a quarter',
    [
      { y: 500, time: 0 },
      { y: 320, time: 900 },
      { y: 320, time: 1100 },
    ],
    -180,
    1,
  ],
  [
    'a slow short pull',
    [
      { y: 500, time: 0 },
      { y: 400, time: 900 },
      { y: 400, time: 1100 },
    ],
    -100,
    0,
  ],
  ['a long pull that is thrown back', along(500, 420, 300, 260, 300, 350), -150, 0],
  ['a flick down', along(300, 330, 360), 60, -1],
])('turns after %s', (_, trail, distance, step) => {
  expect(stepOf({ trail, distance, offset: distance, height: 640 })).toBe(step)
})

it('turns on when a slide that still comes in is thrown after the one before', () => {
  expect(stepOf({ trail: along(500, 460, 420), distance: -80, offset: 60, height: 640 })).toBe(1)
})

import { expect, it } from 'vitest'
import { stepOf } from './swipe'

const height = 800

/** A finger that is at these places every 20 ms and then leaves the screen, at once unless it rests. */
function swipe(places: number[], rest = 0) {
  const trail = places.map((y, at) => ({ y, time: at * 20 }))
  const distance = places.at(-1)! - places[0]!
  return stepOf({ trail, time: (places.length - 1) * 20 + rest, distance, offset: distance, height })
}

it.each([
  ['a flick up', 1, [500, 480, 460, 440], 0],
  ['a flick down', -1, [400, 420, 440, 460], 0],
  ['a slow move past a quarter', 1, [500, 400, 300, 290, 285, 282, 280], 0],
  ['a slow move before a quarter', 0, [500, 400, 330, 325, 322, 320, 318], 0],
  ['a flick that rests before it ends', 0, [500, 460, 420, 380], 100],
  ['a move past a quarter that is thrown back', 0, [500, 300, 200, 220, 250, 280], 0],
])('%s turns by %i', (_, step, places, rest) => {
  expect(swipe(places, rest)).toBe(step)
})

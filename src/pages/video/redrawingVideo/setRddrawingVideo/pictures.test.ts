import { expect, it } from 'vitest'
import { pushedBy } from './pictures'

it.each([
  [30, 1],
  [-30, -1],
  [118, 1],
  [119, 2],
  [-400, -5],
])('lets a finger push the strip on: %i pixels are %i pictures', (distance, pictures) => {
  expect(pushedBy(distance, 375)).toBe(pictures)
})

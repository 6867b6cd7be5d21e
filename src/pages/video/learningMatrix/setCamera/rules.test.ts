import { expect, it } from 'vitest'
import { secondsIn } from './rules'

it.each([
  [[], 0],
  [[2.1, '4.2'], 6.3],
  [[undefined, 5, ''], 5],
])('adds up how long the videos of a shot last: %j', (times, seconds) => {
  const videos = times.map((userUploadVideoNumberTime) => ({ userUploadVideoNumberTime }))
  expect(secondsIn({ id: 1, matrixTaskShotMaterialList: videos })).toBe(seconds)
})

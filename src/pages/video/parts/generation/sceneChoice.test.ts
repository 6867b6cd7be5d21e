import { expect, it } from 'vitest'
import { withChoice } from './sceneChoice'

const drawn = (...urls: string[]) => urls.map((url) => ({ url }))

it.each([
  ['is free until one is chosen', { prePicUrlListVo: drawn('a', 'b') }, undefined, undefined],
  ['takes the choice', { prePicUrlListVo: drawn('a', 'b') }, 'b', 'b'],
  [
    'takes it as it is signed by now',
    { prePicUrlListVo: drawn('a.png?sign=2', 'b.png?sign=2') },
    'b.png?sign=1',
    'b.png?sign=2',
  ],
  [
    'takes one that is told by its number',
    { prePicUrlListVo: drawn('/pic?id=1', '/pic?id=2') },
    '/pic?id=2',
    '/pic?id=2',
  ],
  ['keeps what the server uses already', { usePic: 'x', prePicUrlListVo: drawn('a') }, 'a', 'x'],
  ['forgets a picture that was drawn anew', { prePicUrlListVo: drawn('c') }, 'b', undefined],
])('a scene %s', (_, scene, chosen, used) => {
  const scenes = [{ sceneIndex: 1 }, { sceneIndex: 2, ...scene }]
  expect(withChoice(scenes, chosen ? { 1: chosen } : {}).map(({ usePic }) => usePic)).toEqual([
    undefined,
    used,
  ])
})

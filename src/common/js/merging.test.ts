import { expect, test } from 'vitest'
import { merged, restored } from './merging'

/** "1:a _:b" are two rows, the second one without an id. */
const rowsOf = (text: string) =>
  text.split(' ').map((row) => {
    const [id, said] = row.split(':')
    return id === '_' ? { said } : { id: Number(id), said }
  })

test.each([
  ['added here and changed there', '1:a 2:b _:new', ['1:a 2:b'], '1:x 2:b', '1:x 2:b _:new'],
  ['added here and there', '1:a _:new', ['1:a'], '1:a 2:b', '1:a _:new 2:b'],
  ['taken out here, changed and added there', '2:b', ['1:a 2:b'], '1:x 2:y 3:c', '2:y 3:c'],
  ['changed and added here, taken out there', '1:m 2:b _:new', ['1:a 2:b'], '2:b', '2:b _:new'],
  ['moved here and changed there', '2:b 1:a', ['1:a 2:b'], '1:x 2:b', '2:b 1:x'],
  ['changed here and moved there', '1:m 2:b', ['1:a 2:b'], '2:b 1:a', '2:b 1:m'],
  ['added here and there, and have no ids', '_:a _:mine', ['_:a'], '_:a _:theirs', '_:a _:mine _:theirs'],
  ['filled here and there, and have no ids', '_:a _:mine', ['_:a _:b'], '_:theirs _:b', '_:theirs _:mine'],
  [
    'filled there after an unanswered save, and have no ids',
    '_:mine _:b',
    ['_:a _:b', '_:mine _:b'],
    '_:mine _:theirs',
    '_:mine _:theirs',
  ],
  ['changed here and there, and have no ids', '_:mine', ['_:a'], '_:theirs _:new', '_:mine'],
  ['sent without an answer', '1:a _:new', ['1:a', '1:a _:new'], '1:a 2:new', '1:a _:new'],
  ['sent without an answer, and taken out again', '1:a', ['1:a', '1:a _:new'], '1:a 2:new', '1:a'],
])('rows that were %s come together', (_, mine, before, now, result) => {
  expect(merged(rowsOf(mine), before.map(rowsOf), rowsOf(now))).toEqual(rowsOf(result))
})

test.each([
  ['a file', 'https://q.cn/new.mp4', 'https://q.cn/a.mp4?sign=1', 'https://q.cn/a.mp4?sign=2'],
  [
    'a text beside one',
    [{ said: 'new', videoUrl: 'https://q.cn/a.mp4?sign=1' }],
    [{ said: 'a', videoUrl: 'https://q.cn/a.mp4?sign=1' }],
    [{ said: 'a', videoUrl: 'https://q.cn/a.mp4?sign=2' }],
  ],
])(
  '%s from an earlier visit counts, though the server has signed its addresses anew',
  (_, mine, before, now) => {
    expect(restored(mine, [before], now)).toEqual(mine)
  },
)

import { expect, test } from 'vitest'
import { merged, restored } from './merging'

/** "1:a _:b" are two rows, the second one as it is sent, without an id; "" is no list yet. */
const rowsOf = (text: string) =>
  text
    ? text.split(' ').map((row) => {
        const [id, said] = row.split(':')
        return id === '_' ? { said, coverPic: '' } : { id: Number(id), said }
      })
    : undefined

test.each([
  ['added here and changed there', '1:a 2:b _:new', ['1:a 2:b'], '1:x 2:b', '1:x 2:b _:new'],
  ['added here and there', '1:a _:new', ['1:a'], '1:a 2:b', '1:a 2:b _:new'],
  ['taken out here, changed and added there', '2:b', ['1:a 2:b'], '1:x 2:y 3:c', '2:y 3:c'],
  ['changed and added here, taken out there', '1:m 2:b _:new', ['1:a 2:b'], '2:b', '2:b _:new'],
  ['moved here and changed there', '2:b 1:a', ['1:a 2:b'], '1:x 2:b', '2:b 1:x'],
  ['changed here and moved there', '1:m 2:b', ['1:a 2:b'], '2:b 1:a', '2:b 1:m'],
  ['added here and there, and have no ids', '_:a _:mine', ['_:a'], '_:a _:theirs', '_:a _:theirs _:mine'],
  ['filled here and there, and have no ids', '_:a _:mine', ['_:a _:b'], '_:theirs _:b', '_:theirs _:mine'],
  [
    'filled there after an unanswered save, and have no ids',
    '_:mine _:b',
    ['_:a _:b', '_:mine _:b'],
    '_:mine _:theirs',
    '_:mine _:theirs',
  ],
  ['changed here and there, and have no ids', '_:mine', ['_:a'], '_:theirs _:new', '_:mine _:new'],
  ['taken out here and filled there', '_:a _:c', ['_:a _:b _:c'], '_:a _:b _:theirs', '_:a _:theirs'],
  ['changed here and taken out there', '_:a _:b _:mine', ['_:a _:b _:c'], '_:b _:c', '_:b _:mine'],
  [
    'filled here and there, and have ids by now',
    '_:a _:mine',
    ['_:a _:b'],
    '1:theirs 2:b',
    '1:theirs 2:mine',
  ],
  ['added after a save, here and there', '1:a _:b _:c', ['1:a _:b'], '1:a 2:b 3:x', '1:a 2:b 3:x _:c'],
  ['changed here, and have other ids by now', '1:a 2:mine', ['1:a 2:b'], '3:a 4:b', '3:a 4:mine'],
  ['the first of their list, here and there', '_:mine', [''], '1:theirs', '1:theirs _:mine'],
  ['added here, where the last other one was taken out there', '1:a _:new', ['1:a'], '', '_:new'],
  ['sent without an answer', '1:a _:new', ['1:a', '1:a _:new'], '1:a 2:new', '1:a _:new'],
  ['sent without an answer, and added there', '1:a _:b', ['1:a', '1:a _:b'], '1:a 2:b 3:x', '1:a 3:x _:b'],
  ['sent without an answer, and taken out again', '1:a', ['1:a', '1:a _:new'], '1:a 2:new', '1:a'],
])('rows that were %s come together', (_, mine, before, now, result) => {
  expect(merged(rowsOf(mine), before.map(rowsOf), rowsOf(now))).toEqual(rowsOf(result))
})

test('a row that was sent without an answer is there once, though the server keeps a text of it as a number', () => {
  const sent = { said: 'a', seconds: '12' }
  expect(merged([sent], [[], [sent]], [{ id: 1, said: 'a', seconds: 12 }])).toEqual([sent])
})

test('what was changed on an earlier visit counts, though the server has signed its addresses anew', () => {
  const row = (sign: number, changes = {}) => ({
    said: 'a',
    coverPic: `https://q.cn/a.webp?sign=${sign}`,
    videoUrl: `https://q.cn/a.mp4?sign=${sign}`,
    ...changes,
  })
  const changes = { said: 'new', videoUrl: 'https://q.cn/new.mp4' }
  expect(restored([row(1, changes)], [[row(1)]], [row(2)])).toEqual([row(2, changes)])
})

test.each<[string, unknown, unknown, unknown]>([
  ['leaves out an empty text', 'new', '', undefined],
  ['leaves out an empty list', ['new'], [], undefined],
  ['writes a number as a text', 3, 2, '2'],
])('what was changed on an earlier visit counts, though the server %s', (_, mine, before, now) => {
  expect(restored(mine, [before], now)).toEqual(mine)
})

let lastId = 0

test.each<[string, (id?: number) => number | undefined]>([
  ['keeps ids', (id = ++lastId) => id],
  ['gives new ids with each save', () => ++lastId],
  ['has none', () => undefined],
])('what two phones add and take out in turn is so with a server that %s', (_, idOf) => {
  let seed = 1
  const dice = (sides: number) => (seed = (seed * 16_807) % 2_147_483_647) % sides
  for (let game = 0; game < 100; game++) {
    let server: { id?: number; clip: string }[] = []
    const phones = [0, 1].map(() => ({ mine: [...server], stored: server }))
    const clips = new Set<string>()
    for (let turn = 0; turn < 12; turn++) {
      const phone = phones[dice(2)]!
      const load = () => {
        phone.mine = merged(phone.mine, [phone.stored], server) as typeof server
        phone.stored = server
      }
      if (dice(3)) {
        phone.mine.push({ clip: `${turn}` })
        clips.add(`${turn}`)
      } else {
        load()
        for (const { clip } of phone.mine.splice(dice(phone.mine.length + 1), 1)) clips.delete(clip)
      }
      load()
      phone.stored = structuredClone(phone.mine)
      server = phone.mine.map(({ id, clip }) => ({ id: idOf(id), clip }))
    }
    expect(server.map(({ clip }) => clip).sort()).toEqual([...clips].sort())
  }
})

import { expect, test } from 'vitest'
import { editsOf, handOver } from './profile'

test('what was edited of a profile on several pages lies over its own account, and over no other', () => {
  const account = { id: 1, platform: 'tiktok' }
  handOver(account, { nickName: 'Lamps' })
  handOver(account, { summary: 'Small lights' })
  expect(editsOf(account)).toEqual({ ...account, nickName: 'Lamps', summary: 'Small lights' })
  expect([editsOf({ ...account, id: 2 }), editsOf({ ...account, platform: 'youtube' })]).toEqual([{}, {}])
})

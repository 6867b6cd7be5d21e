import { expect, it } from 'vitest'
import { setAvatarList, setBtnText } from './activity'

it.each([
  ['coming', { status: 1, num: 0 }, '未开始'],
  ['running without a work', { status: 2, num: 0 }, '立即参赛'],
  ['running, the works not told', { status: 2 }, '立即参赛'],
  ['running with works', { status: 2, num: 3 }, '已参赛'],
  ['ended', { status: 3, num: 3 }, '已结束'],
  ['stopped', { status: 4, num: 0 }, '已停止'],
  ['in a state that nobody knows', { status: 9, num: 0 }, ''],
])('invites to an activity that is %s', (_, standing, text) => {
  expect(setBtnText(standing)).toBe(text)
})

it('shows those of the first three members who have a picture', () => {
  expect(setAvatarList(['', 'a', 'b', 'c'])).toEqual(['a', 'b'])
  expect(setAvatarList()).toEqual([])
})

import { beforeEach, expect, test } from 'vitest'
import { store } from '@/app/store'
import type { ShortVideoAccount } from '@/types/thirdAccount'
import { choiceOf, masterFormOf, missingOf, newMasterForm, roleBody } from './masterForm'

const account: ShortVideoAccount = { id: 5, platform: 'tiktok', summary: 'Lamps' }
const masters = [{ ...account, id: 7, nickName: 'ada', siteCode: 'US', siteName: '美国' }]
const sites = [{ siteCode: 'MY', siteName: '马来西亚' }]

beforeEach(() => store.setLan('zh-CN'))

test('an account without a role begins as a master, and what belongs to the other role is left out', () => {
  expect(masterFormOf({ isMaster: '3', lastLanguage: 153, masterId: 7 })).toMatchObject({
    isMaster: '1',
    lastLanguage: '153',
    masterId: '',
  })
  expect(masterFormOf({ isMaster: '0', lastLanguage: 153, masterId: 7 })).toMatchObject({
    isMaster: '0',
    lastLanguage: '',
    masterId: '7',
  })
})

test.each([
  [{ isMaster: '' }, '请选择账号分类'],
  [{}, '请选择默认语言'],
  [{ isMaster: '0' }, '请选择跟随主账号'],
  [{ lastLanguage: '153', num: '' }, '仅支持输入大于0的正整数'],
  [{ lastLanguage: '153', num: '0' }, '仅支持输入大于0的正整数'],
  [{ lastLanguage: '153', num: '1.5' }, '仅支持输入大于0的正整数'],
  [{ lastLanguage: '153' }, '请选择国家'],
  [{ isMaster: '0', masterId: '7', num: '12' }, undefined],
] as const)('of new accounts %j is told "%s"', (fields, missing) => {
  expect(missingOf({ ...newMasterForm(), ...fields }, true)).toBe(missing)
})

test('a new follower does business where its master does, whatever country was chosen before', () => {
  const follower = { ...newMasterForm(), isMaster: '0', masterId: '7', siteCode: 'MY', num: '2' } as const
  const choice = choiceOf(follower, masters, sites)
  expect(choice).toMatchObject({ siteCode: 'US', siteName: '美国', masterNickName: 'ada', num: 2 })
  expect(choice.childAccountIdList).toEqual([])
  expect(choiceOf({ ...follower, isMaster: '1', masterId: '' }, masters, sites).siteName).toBe('马来西亚')
})

test('an account is saved whole, without the fields of the other role', () => {
  const saved = (isMaster: '0' | '1') => {
    const form = { ...newMasterForm(), isMaster, lastLanguage: '153', masterId: '7' }
    return JSON.parse(JSON.stringify(roleBody(account, choiceOf(form, masters)))) as object
  }
  expect(saved('1')).toEqual({ ...account, isMaster: '1', lastLanguage: '153' })
  expect(saved('0')).toEqual({ ...account, isMaster: '0', masterId: '7', siteCode: 'US', siteName: '美国' })
})

test('an account that becomes a follower keeps its country', () => {
  const choice = choiceOf({ ...newMasterForm(), isMaster: '0', masterId: '7' }, masters)
  const site = { siteCode: 'MY', siteName: '马来西亚' }
  expect(roleBody({ ...account, ...site }, choice)).toMatchObject(site)
})

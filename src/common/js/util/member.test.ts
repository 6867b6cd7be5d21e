import { beforeEach, expect, test, vi } from 'vitest'
import { API } from '@/config/api'
import { clearLoginData, getMemberSale, getToken, getUserId, setToken } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { chooseAccount, chosenAccount } from '@/pages/home/parts/drill/chosenAccount'
import { back, open } from '@/platform/pages'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import type { MemberTaskProcess } from '@/types/home'
import { beSignedIn, openPage, routes, toastText, waitFor } from '@tests/app'
import { topPage } from '@tests/component'
import { server } from '@tests/server'
import { changeMember, checkAuthImage, doLoginSuccess, loadMemberDetail } from './member'

const START = 'pages/common/questons/index'

beforeEach(() => openPage(START))

test('a member is greeted in the own language and led home', () => {
  doLoginSuccess({ token: 'new', memberId: 7, lang: 'en' })
  expect(toastText()).toBe('Login successfully')
  expect([getToken(), getUserId()]).toEqual(['new', 7])
  expect(routes()).toEqual(['pages/home/index'])
})

test('a member whose browser stores nothing learns that a reload ends the session', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  doLoginSuccess({ token: 'new', memberId: 7, lang: 'en' })
  expect(toastText()).toMatch(/after a reload you have to sign in again/)
  expect(getToken()).toBe('new')
})

test('in quiet form only the session changes, and a missing token leaves the stored one', () => {
  setToken('old')
  doLoginSuccess({ memberId: 7 }, { full: false })
  expect([getToken(), getUserId()]).toEqual(['old', 7])
  expect(toastText()).toBe('')
  expect(routes()).toEqual([START])
})

test.each([{ code: 500 }, { data: {} }])('%j leaves what is known of the member as it was', async (reply) => {
  server.failNext(API.my.detail, { data: { buySalePack: '0' } })
  expect(await loadMemberDetail()).toEqual({ buySalePack: '0' })
  server.failNext(API.my.detail, reply)
  expect(await loadMemberDetail()).toBeUndefined()
  expect(getMemberSale()).toEqual({ buySalePack: '0' })
})

test.each([
  [{ authImg: 'a', verifyVideoUrl: 'b' }, true],
  [{ authImg: 'a', verifyVideoUrl: '' }, false],
])('the portrait of %j counts as authorized: %s', async (detail, authorized) => {
  server.failNext(API.my.detail, { data: detail })
  expect(await checkAuthImage()).toBe(authorized)
})

test('what comes late for the member before leaves the next one alone', async () => {
  beSignedIn()
  server.failNext(API.my.detail, { data: { buySalePack: '0', orderCoinTips: 1 } })
  const late = loadMemberDetail()
  clearLoginData()
  doLoginSuccess({ token: 'new', memberId: 7 }, { full: false })
  expect(await late).toBeUndefined()
  expect([getMemberSale(), getStorageValue(STORAGE.orderCoinTips)]).toEqual(['', ''])
})

test.each([
  ['another member finds nothing of the one before, nor on the pages beneath', 8, false],
  ['a new session of the same member changes nothing else', 7, true],
])('%s', async (_, memberId, isKept) => {
  await openPage(START)
  doLoginSuccess({ token: 'old', memberId: 7 }, { full: false })
  setStorageValue(STORAGE.memberSale, { buySalePack: '0' })
  const beneath = topPage()
  open('pages/live/add')
  changeMember({ token: 'new', memberId })
  expect([getToken(), getUserId(), getMemberSale() !== '']).toEqual(['new', memberId, isKept])
  expect(routes()).toEqual([START, 'pages/live/add'])
  back()
  await waitFor(() => expect(topPage().textContent).not.toBe(''))
  expect(topPage() === beneath).toBe(isKept)
})

test('signing out leaves nothing of the member but settings', async () => {
  beSignedIn()
  server.failNext(API.my.detail, { data: { buySalePack: '0', orderCoinTips: 1 } })
  await loadMemberDetail()
  chooseAccount({ shortVideoAccountId: 1, password: 'secret' } as MemberTaskProcess)
  setStorageValue(STORAGE.lan, 'en')
  clearLoginData()
  expect([getToken(), getMemberSale(), getStorageValue(STORAGE.orderCoinTips)]).toEqual(['', '', ''])
  expect(chosenAccount()).toBeUndefined()
  expect(getStorageValue(STORAGE.lan)).toBe('en')
})

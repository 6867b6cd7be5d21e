/*
 * Launches the app object against a simulated browser and checks what it does with stored drafts,
 * the session and the connection. Tests call App.onLaunch() first, since that registers the
 * listeners, then play another tab or the network by dispatching DOM events. The outcome is read
 * from storage, notices, the store or the demo server.
 */
import { expect, it } from 'vitest'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getToken, setToken } from '@/config/session'
import { SIGNED_OUT, STORAGE, UNSAVED } from '@/config/storage'
import { loading, notices } from '@/platform/notice'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import type { MemberDetail } from '@/types/member'
import { signIn } from '@dev-server/routes/session'
import { findMember } from '@dev-server/world'
import { beSignedIn, bodiesAt, fill, openPage, routes } from '@tests/app'
import { demo, server } from '@tests/server'
import { App } from './appObject'
import { store } from './store'

it('drops the drafts of an earlier run, but not those of the run that a reload goes on with', () => {
  const drafts = () => [STORAGE.post, STORAGE.thirdProfile].map(getStorageValue)
  setToken('token')
  setStorageValue(STORAGE.post, { productId: 1 })
  setStorageValue(STORAGE.thirdProfile, { 1: {} })
  // The history state is all that differs between the two launches: an object here counts as a
  // reload, null below as a new start.
  history.replaceState({}, '')
  App.onLaunch()
  expect(drafts()).toEqual([{ productId: 1 }, { 1: {} }])
  history.replaceState(null, '')
  App.onLaunch()
  // A removed value reads as ''. The token has to outlive the drafts.
  expect(drafts()).toEqual(['', ''])
  expect(getToken()).toBe('token')
})

it('keeps nothing that was typed in this tab once another one has signed the member out', () => {
  App.onLaunch()
  setStorageValue(UNSAVED, { form: { text: '她挥手' } })
  // A changed token alone must not clear the tab; the sign-out key does.
  dispatchEvent(new StorageEvent('storage', { key: STORAGE.token }))
  expect(getStorageValue(UNSAVED)).not.toBe('')
  dispatchEvent(new StorageEvent('storage', { key: SIGNED_OUT }))
  expect(getStorageValue(UNSAVED)).toBe('')
})

it('hides the loading indicator and remembers the state when the connection changes', () => {
  App.onLaunch()
  // This promise never settles, so only the connection handler can hide the indicator.
  void loading.during(new Promise(() => {}))
  expect(notices.loading).toBeDefined()
  dispatchEvent(new Event('offline'))
  expect(notices.loading).toBeUndefined()
  expect(store.getConnected).toBe(false)
  dispatchEvent(new Event('online'))
  expect(store.getConnected).toBe(true)
})

it('takes nothing that was written to the account that another tab signed in to while this one slept', async () => {
  beSignedIn()
  App.onLaunch()
  await openPage('pages/video/AiDriven/index', { id: demo().videos[0]!.id })
  await fill('请输入视频生成的提示词，例如：傍晚月光下，海浪拍打着礁石，电影质感。', '她挥手')
  const saved = bodiesAt(API.video.aigc.updateDraft)
  const sender = async () => (await SERVICE.GETREQUEST<MemberDetail>(API.my.detail))?.data?.userName
  localStorage.setItem(
    STORAGE.token,
    JSON.stringify(signIn(server.world, findMember(server.world, 'emma')!).token),
  )
  // Writing to localStorage sends no event to its own window, so requests still go out as demo
  // until the tab becomes visible.
  expect(await sender()).toBe('demo')
  document.dispatchEvent(new Event('visibilitychange'))
  expect(routes()).toEqual(['pages/home/index'])
  expect(await sender()).toBe('emma')
  // The prompt typed as demo reached neither account.
  expect(saved).toEqual([])
})

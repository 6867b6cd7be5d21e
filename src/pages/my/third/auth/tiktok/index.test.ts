/*
 * Follows a member who authorizes an account at its platform and comes back to give it a role and
 * a profile. The page fetches a link and opens it in a window, which is a spy here; `answer` posts
 * the member's decision to the address that the spy was given last. Coming back to the front lets
 * the page go on once the platform has agreed. The order matters: a link has to be opened before
 * it can be answered, and the query of the page is what finds an authorization again later.
 */
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, it, vi, type MockInstance } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { back, open, stack } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { getStorageValue, removeStorageValue } from '@/platform/storage'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const AUTH = 'pages/my/third/auth/tiktok/index'
const ACCOUNTS = 'pages/my/third/index'
const DETAIL = 'pages/my/third/detail/index'
const GO = '复制链接，去授权'

let openWindow: MockInstance<typeof window.open>
const accounts = () => demo().accounts
/** Where the member was sent last. */
const platformPage = () => String(openWindow.mock.lastCall?.[0])

beforeEach(async () => {
  // `window.open` gives null where a window is blocked, so the spy returns a real one.
  openWindow = vi.spyOn(window, 'open').mockReturnValue(window)
  beSignedIn()
  await openPage(ACCOUNTS)
  open(AUTH, { platform: 'tiktok' })
  await see(/dev\/authorize/)
})
// A test that fails inside `answer` would otherwise leave the app in the background for the next
// one.
afterEach(() => setInFront(true))

/** The member answers the platform in the phone's browser and comes back. */
async function answer(result: 'allow' | 'refuse') {
  await waitFor(() => expect(openWindow).toHaveBeenCalled())
  setInFront(false)
  const body = new URLSearchParams({ result })
  await server.fetch(new Request(platformPage(), { method: 'POST', body }))
  setInFront(true)
}

it('takes an account through its platform, its role and its profile', async () => {
  await tap('Youtube')
  // The choice of Youtube fetches a link of its own; 复制链接 has to wait for it.
  await see(/dev\/authorize/)
  await tap(GO)
  await tap('Instagram')
  // Once a link has been handed out, the platform can no longer be changed.
  expect(toastText()).toBe('您已经复制youtube平台授权链接，请在浏览器打开，进行授权')
  await answer('allow')

  await tap('默认语言')
  await userEvent.click((await page().findAllByText('英语')).at(-1)!)
  await tap('确定')
  await tap('下一步')
  await tap('备注')
  await fill('请输入昵称', '新店')
  await tap('保存')
  await see('新店')
  // Recording starts before 完成, so that the single body below shows role and name going out
  // together.
  const sent = bodiesAt(API.my.third.modifyProfile)
  await tap('完成')
  await see(/恭喜授权youtube账号成功/)
  await tap('好的')
  const account = accounts().at(-1)!
  expect(stack().slice(1)).toEqual([{ route: DETAIL, query: { id: String(account.id) } }])
  expect(account).toMatchObject({ platform: 'youtube', isMaster: '1', displayName: '新店' })
  expect(sent).toEqual([expect.objectContaining({ id: account.id, isMaster: '1', displayName: '新店' })])
  expect(getStorageValue(STORAGE.thirdProfile)).toBe('')
})

it('lets a member who refused try again, with the same link', async () => {
  await tap(GO)
  await answer('refuse')
  const refused = platformPage()
  await tap('授权完成，下一步')
  await waitFor(() => expect(toastText()).toBe('尚未完成授权'))
  // Without this, `answer` would find the first call and not wait for the second opening.
  openWindow.mockClear()
  await tap(GO)
  await answer('allow')
  expect(platformPage()).toBe(refused)
  await see('账号分类')
  // The account exists once the platform has agreed, so going back leads to its page, even with
  // the role not yet chosen.
  back()
  expect(stack().at(-1)).toEqual({ route: DETAIL, query: { id: String(accounts().at(-1)!.id) } })
})

it('finds a member again whose browser has loaded the page anew', async () => {
  await tap(GO)
  await waitFor(() => expect(openWindow).toHaveBeenCalled())
  // The query is read after the link was opened, as this is what a reloaded page has left to go
  // by.
  const { query } = stack().at(-1)!
  back()
  expect(routes()).toEqual([ACCOUNTS])
  await answer('allow')
  open(AUTH, query)
  await see('账号分类')
})

it('keeps the link whose answer counts, after a reload too', async () => {
  await tap(GO)
  await answer('refuse')
  const refused = platformPage()
  const { query } = stack().at(-1)!
  back()
  open(AUTH, query)
  await see(refused)
  openWindow.mockClear()
  await tap(GO)
  await answer('allow')
  expect(platformPage()).toBe(refused)
  await see('账号分类')
})

it('sends nobody out without a link, and leaves the choice of the platform open', async () => {
  const { authTictok } = API.my.third
  server.failNext(authTictok, { code: 500 })
  await tap('Youtube')
  await see('重试')
  // The first failure was for the choice of Youtube, this one is for the link that 复制链接 asks for
  // again.
  server.failNext(authTictok, { code: 500 })
  await tap(GO)
  await see('重试')
  expect(openWindow).not.toHaveBeenCalled()
  await tap('Tiktok')
  // No link went out, so changing the platform raises no objection, unlike after a successful
  // copy.
  expect(toastText()).toBe('')
  await see(/dev\/authorize/)
})

it('asks again for platforms that did not come', async () => {
  removeStorageValue(STORAGE.platforms)
  server.failNext(API.send.platformList, { code: 500 })
  await openPage(AUTH)
  await tap('重试')
  await tap('Youtube')
})

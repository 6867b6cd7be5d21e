import { beforeEach, expect, it, vi } from 'vitest'
import { page, tap, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'

const phone = vi.hoisted(() => {
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  vi.stubEnv('VITE_WECHAT_APP_ID', 'wx1')
  return { share: vi.fn(), write: vi.fn() }
})
vi.mock('@capgo/capacitor-wechat', () => ({
  CapacitorWechat: {
    initialize: () => Promise.resolve(),
    isInstalled: () => Promise.resolve({ installed: true }),
    share: phone.share,
  },
}))
vi.mock('@capacitor/clipboard', () => ({ Clipboard: { write: phone.write } }))

import SharePop, { type ShareInfo } from './SharePop.vue'

const inviteLink = 'https://m.test/#/a?id=35'
const onSuccess = vi.fn()

function share(info: Partial<ShareInfo> = {}) {
  mountIn(SharePop, { onSuccess }).init({ inviteLink, ...info })
}
const isOpen = () => page().queryByRole('dialog') !== null

beforeEach(() => {
  vi.stubGlobal('fetch', () => Promise.resolve(new Response('picture')))
})

it.each([
  ['微信好友', 0, { nickName: '小莫', title: '打榜赛赢手机' }, '您的好友，小莫 邀请您一起加入打榜赛赢手机'],
  ['朋友圈', 1, {}, '您的好友， 邀请您一起加入Quvimora赚钱'],
])('sends the link to "%s", tells its owner and closes', async (target, scene, info, title) => {
  share(info)
  await tap(target)
  await waitFor(() => expect(onSuccess).toHaveBeenCalledExactlyOnceWith())
  expect(phone.share).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({
      scene,
      title,
      link: inviteLink,
      description: '点击进入页面，免费注册即可加入。',
    }),
  )
  await waitFor(() => expect(isOpen()).toBe(false))
})

it('stays open without a word when WeChat sends nothing, and counts a copied link once', async () => {
  phone.share.mockRejectedValue(new Error('cancelled'))
  share()
  await tap('微信好友')
  await waitFor(() => expect(phone.share).toHaveBeenCalled())
  expect(isOpen()).toBe(true)
  expect(onSuccess).not.toHaveBeenCalled()

  const copy = page().getByRole('button', { name: '复制链接' })
  copy.click()
  await waitFor(() => expect(onSuccess).toHaveBeenCalled())
  copy.click()
  await new Promise((resolve) => setTimeout(resolve))
  expect(phone.write.mock.calls).toEqual([[{ string: inviteLink }]])
  expect(onSuccess).toHaveBeenCalledOnce()
})

it('counts a link once when a double tap has asked WeChat twice', async () => {
  let answer = () => {}
  phone.share.mockReturnValue(new Promise<void>((resolve) => (answer = resolve)))
  share()
  await tap('朋友圈')
  await tap('朋友圈')
  await waitFor(() => expect(phone.share).toHaveBeenCalledTimes(2))
  answer()
  await waitFor(() => expect(isOpen()).toBe(false))
  expect(onSuccess).toHaveBeenCalledOnce()
})

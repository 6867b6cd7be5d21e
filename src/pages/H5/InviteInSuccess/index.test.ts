import { expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { openPage, tap, toastText, waitFor } from '@tests/app'
import { server } from '@tests/server'

const ANDROID = 'Mozilla/5.0 (Linux; Android 14)'
const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X)'
const COMPUTER = 'Mozilla/5.0 (X11; Linux x86_64)'
const [android, ios, other] = ['a', 'i', 'd'].map((name) => `https://apps.test/${name}`)

it.each([
  ['an iPhone to its own app', IPHONE, { ios, android, default: other }, ios],
  ['an iPhone without one not to that for Android', IPHONE, { android, default: other }, other],
  ['a computer there too', COMPUTER, { ios, android, default: other }, android],
  ['an Android phone to the only address', ANDROID, { default: other }, other],
])('sends %s', async (_, agent, links, address) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent)
  const left = vi.spyOn(window.location, 'href', 'set').mockImplementation(() => {})
  server.failNext(API.common.getAppUrl, { data: links })
  await openPage('pages/H5/InviteInSuccess/index')
  await tap('立刻下载APP')
  await waitFor(() => expect(left).toHaveBeenCalledExactlyOnceWith(address))
})

it('says when there is nothing to download', async () => {
  server.failNext(API.common.getAppUrl, { data: {} })
  await openPage('pages/H5/InviteInSuccess/index')
  await tap('立刻下载APP')
  await waitFor(() => expect(toastText()).toBe('服务器暂时无法处理，请稍后重试'))
})

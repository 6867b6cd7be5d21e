/*
 * Runs WeChat sign-in, payment and sharing against a mocked plugin, so the tests see what reaches
 * the plugin and what comes back. `wechat.ts` settles the app id and `hasWechat` while it loads.
 * Each test therefore sets its globals and environment first and imports the modules inside its
 * own body, after the reset in `beforeEach` has dropped the copies loaded before.
 */
import { beforeEach, expect, it, vi } from 'vitest'

/**
 * Vitest lifts `vi.mock` above the imports, so its factory can only use an object that is lifted
 * with it.
 */
const plugin = vi.hoisted(() => ({
  initialize: vi.fn(),
  isInstalled: vi.fn(),
  auth: vi.fn(),
  sendPaymentRequest: vi.fn(),
  share: vi.fn(),
}))
vi.mock('@capgo/capacitor-wechat', () => ({ CapacitorWechat: plugin }))

const ORDER = {
  appid: 'wx1',
  partnerid: '1900000109',
  prepayid: 'wx201410272009395522657a690389285100',
  noncestr: 'C380BEC2BFD727A4B6845133519F3AD6',
  timestamp: 1412000000,
  package: 'Sign=WXPay',
  sign: '7FFECB600D7157C5AA49810D2D8F28BC2811827B',
}

beforeEach(() => {
  vi.resetModules()
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  vi.stubEnv('VITE_WECHAT_APP_ID', 'wx1')
  vi.stubEnv('VITE_WECHAT_UNIVERSAL_LINK', 'https://app.test/')
  plugin.isInstalled.mockResolvedValue({ installed: true })
})

it('signs in and pays with what the server got from WeChat', async () => {
  plugin.auth.mockResolvedValue({ code: 'c1' })
  const { pay, providers } = await import('./payment')
  const { wechatCode } = await import('./signIn')
  expect(await wechatCode()).toBe('c1')
  expect(providers()).toEqual([{ id: 'wxpay' }])
  await pay({ provider: 'wxpay', order: ORDER })
  // `ready` initializes the plugin anew for sign-in and for payment, so this looks at the last
  // call.
  expect(plugin.initialize).toHaveBeenLastCalledWith({ appId: 'wx1', universalLink: 'https://app.test/' })
  // The match is exact: `appid` must stay out, and the number 1412000000 must arrive as text.
  expect(plugin.sendPaymentRequest).toBeCalledWith({
    partnerId: ORDER.partnerid,
    prepayId: ORDER.prepayid,
    nonceStr: ORDER.noncestr,
    timeStamp: '1412000000',
    package: 'Sign=WXPay',
    sign: ORDER.sign,
  })
})

it('a payment that the member breaks off rejects', async () => {
  plugin.sendPaymentRequest.mockRejectedValue(new Error('User cancelled'))
  const { pay } = await import('./payment')
  await expect(pay({ provider: 'wxpay', order: ORDER })).rejects.toThrow('User cancelled')
})

it.each(['on a phone without WeChat', 'of a deployment without an id', 'in a browser'])(
  'refuses %s',
  async (where) => {
    // Each title changes one condition and leaves the other two as `beforeEach` set them. Only the
    // phone case gets as far as `isInstalled`; the others fail on `hasWechat`.
    if (where.includes('phone')) plugin.isInstalled.mockResolvedValue({ installed: false })
    if (where.includes('id')) vi.stubEnv('VITE_WECHAT_APP_ID', '')
    if (where.includes('browser')) vi.stubGlobal('Capacitor', undefined)
    const { payByWechat, wechatCode } = await import('./wechat')
    // The cause is the same for both calls, but each hands `ready` its own code. What is thrown is
    // a plain object, not an `Error`.
    await expect(wechatCode()).rejects.toEqual({ code: -1002 })
    await expect(payByWechat(ORDER)).rejects.toEqual({ code: -8 })
    expect(plugin.auth).not.toBeCalled()
  },
)

it('sends a link with its picture, and tells when WeChat did not take it', async () => {
  vi.stubGlobal('fetch', async () => new Response(new Blob(['icon'], { type: 'image/png' })))
  const { shareByWechat, WechatScene } = await import('./wechat')
  const page = { title: 'Cool Summer', description: 'Join in', link: 'https://m.test/#/a?id=35' }
  await shareByWechat(WechatScene.moments, page)
  // The four bytes of "icon" in base64, after the type of the fetched blob.
  const thumbUrl = 'data:image/png;base64,aWNvbg=='
  expect(plugin.share).toBeCalledWith({ scene: 1, type: 'link', ...page, thumbUrl })
  plugin.share.mockRejectedValue(new Error('cancelled'))
  await expect(shareByWechat(WechatScene.chat, page)).rejects.toThrow('cancelled')
})

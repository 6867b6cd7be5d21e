import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { setLanguage } from '@/app/store'
import { API } from '@/config/api'
import { HOST } from '@/config/host'
import { getToken, setToken } from '@/config/session'
import { notices, toast } from '@/platform/notice'
import { stack } from '@/platform/pages'
import { beSignedIn, fill, openPage, page, pickFile, routes, toastText, waitFor } from '../../../tests/app'
import { server, setOffline } from '../../../tests/server'
import { SERVICE } from './index'

const PATH = API.my.detail

function call({ showLoading = true, showError = true } = {}) {
  const callback = vi.fn()
  return { callback, ended: SERVICE.GETREQUEST(PATH, {}, callback, showLoading, showError) }
}

beforeEach(() => {
  toast('')
  setLanguage('zh-CN')
  beSignedIn()
})

afterEach(() => vi.restoreAllMocks())

it('sends the token as it is stored, and an empty record for an absent body', async () => {
  const fetch = vi.spyOn(globalThis, 'fetch')
  setToken('as stored')
  await SERVICE.POSTREQUEST(PATH)
  expect(fetch.mock.calls[0]?.[1]).toMatchObject({
    method: 'POST',
    headers: { 'content-type': 'application/json', Authorization: 'as stored' },
    body: '{}',
  })
  setToken('')
  await SERVICE.POSTREQUEST(PATH)
  expect(fetch.mock.calls[1]?.[1]?.headers).toEqual({ 'content-type': 'application/json' })
})

describe('a reply of the API server', () => {
  it('hands a success to the caller without a word, and hides the indicator', async () => {
    const { callback, ended } = call()
    expect(notices.loading).toBeDefined()
    const reply = await ended
    expect(reply).toMatchObject({ code: 0, data: { userName: 'demo' } })
    expect(callback).toHaveBeenCalledExactlyOnceWith(reply)
    expect(notices.loading).toBeUndefined()
    expect(toastText()).toBe('')
  })

  it.each([
    { code: 500, lan: 'zh-CN', text: '服务器繁忙，请稍后再试' },
    { code: 500, lan: 'en', text: 'The server is busy, please try again later' },
    { code: 6053, lan: 'zh-CN', text: '服务器繁忙，请稍后再试' },
    { code: 6020, lan: 'zh-CN', text: '' },
    { code: 6021, lan: 'zh-CN', text: '' },
  ])('shows "$text" for code $code in $lan, then hands it on', async ({ code, lan, text }) => {
    setLanguage(lan)
    server.failNext(PATH, { code })
    const { callback, ended } = call()
    expect((await ended)?.code).toBe(code)
    expect(callback).toHaveBeenCalledOnce()
    expect(toastText()).toBe(text)
  })

  it('shows no message when the caller wants none', async () => {
    server.failNext(PATH, { code: 500 })
    await call({ showError: false }).ended
    expect(toastText()).toBe('')
  })

  it.each([
    [401, '请重新登录'],
    [-108, ''],
  ])('leads from a lost session (%i) to the sign-in page', async (code, text) => {
    await openPage('pages/message/index')
    beSignedIn()
    vi.useFakeTimers()
    server.failNext(PATH, { code })
    const { callback, ended } = call()
    expect(await ended).toBeUndefined()
    expect(callback).not.toHaveBeenCalled()
    expect(toastText()).toBe(text)
    expect(stack().at(-1)?.route).toBe('pages/message/index')
    vi.advanceTimersByTime(1500)
    vi.useRealTimers()
    await waitFor(() => expect(routes()).toEqual(['pages/common/login/index']))
  })

  it('leaves a member alone who is signing in again already', async () => {
    await openPage('pages/common/login/index')
    await fill('请输入手机号码', '138')
    vi.useFakeTimers()
    server.failNext(PATH, { code: 401 })
    await call().ended
    await vi.advanceTimersByTimeAsync(1500)
    expect(page().getByDisplayValue('138')).toBeDefined()
  })

  it.each([
    ['zh-CN', '网络不佳，请重试！'],
    ['en', 'The network is not working properly, please try again!'],
  ])('ends without a callback when no answer comes (%s)', async (lan, text) => {
    setLanguage(lan)
    setOffline(true)
    const { callback, ended } = call()
    expect(await ended).toBeUndefined()
    expect(callback).not.toHaveBeenCalled()
    expect(notices.loading).toBeUndefined()
    expect(toastText()).toBe(text)
  })

  it('says the same of an answer that takes too long', async () => {
    vi.spyOn(AbortSignal, 'timeout').mockReturnValue(AbortSignal.timeout(1))
    server.failNext(PATH, 'silence')
    expect(await call().ended).toBeUndefined()
    expect(toastText()).toBe('网络不佳，请重试！')
  })

  it("says the same of a gateway's page", async () => {
    vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('<h1>Bad Gateway</h1>', { status: 502 }))
    expect(await call().ended).toBeUndefined()
    expect(toastText()).toBe('网络不佳，请重试！')
  })

  it('ends without a callback for an empty body', async () => {
    server.failNext(PATH, { status: 502 })
    const { callback, ended } = call()
    expect(await ended).toBeUndefined()
    expect(callback).not.toHaveBeenCalled()
  })
})

describe('a picked picture', () => {
  async function send() {
    const callback = vi.fn()
    const address = HOST.api + API.my.saveAvatar
    const sending = SERVICE.CHOOSEIMAGEREQUEST(address, { id: 7 }, 'avatarfile', callback)
    await pickFile('abc', 'me.png')
    await sending
    expect(notices.loading).toBeUndefined()
    return callback
  }

  it('is sent as a form with the token, and its reply handed on', async () => {
    const fetch = vi.spyOn(globalThis, 'fetch')
    server.failNext(API.my.saveAvatar, { data: 'me' })
    expect(await send()).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ code: 0, data: 'me' }))
    const { headers, body } = fetch.mock.calls[0]?.[1] ?? {}
    expect(headers).toEqual({ Authorization: getToken() })
    expect([...(body as FormData).keys()]).toEqual(['id', 'avatarfile'])
  })

  it('that cannot be sent is reported', async () => {
    setOffline(true)
    expect(await send()).not.toHaveBeenCalled()
    expect(toastText()).toBe('上传失败')
  })
})

describe('a device on the local network', () => {
  it('that stays silent fails, with a word unless the caller wants none', async () => {
    const onFail = vi.fn()
    server.failNext('/live_status', 'silence')
    await SERVICE.GETREQUESTDEVICE(`${HOST.api}/live_status`, {}, undefined, onFail, false, 10)
    expect(onFail).toHaveBeenCalledOnce()
    expect(toastText()).toBe('')
    server.failNext('/live_status', 'silence')
    await SERVICE.GETREQUESTDEVICE(`${HOST.api}/live_status`, {}, undefined, onFail, true, 10)
    expect(toastText()).toBe('网络不佳，请重试！')
  })

  it('is not asked under an address without a host', async () => {
    const onOk = vi.fn()
    const onFail = vi.fn()
    await SERVICE.GETREQUESTDEVICE('/heartbeat', {}, onOk, onFail)
    expect(onFail).toHaveBeenCalledOnce()
    expect(onOk).not.toHaveBeenCalled()
    expect(toastText()).toBe('连接失败，请确保手机与设备在同一个网络中')
  })
})

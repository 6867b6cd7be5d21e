import { beforeEach, describe, expect, it, vi } from 'vitest'
import { setLanguage } from '@/app/store'
import { API } from '@/config/api'
import { HOST } from '@/config/host'
import { getToken, setToken } from '@/config/session'
import { notices } from '@/platform/notice'
import { relaunch, stack } from '@/platform/pages'
import { REFUSED } from '@/types/reply'
import {
  beSignedIn,
  fill,
  forgetToast,
  openPage,
  page,
  pickFile,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { topPage } from '@tests/component'
import { server, setOffline } from '@tests/server'
import type { CallOptions } from './reply'
import { SERVICE } from './index'

const PATH = API.my.detail

const call = (options?: CallOptions) => SERVICE.GETREQUEST(PATH, {}, options)

beforeEach(() => {
  forgetToast()
  setLanguage('zh-CN')
  beSignedIn()
})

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

it('outlives a page that ends, unless too much does at a time: browsers would not send it at all', async () => {
  const fetch = vi.spyOn(globalThis, 'fetch')
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  const send = (length: number) => SERVICE.POSTREQUEST(PATH, { text: '字'.repeat(length) })
  await send(22_000)
  await Promise.all([send(21_000), send(1000)])
  await send(1000)
  expect(fetch.mock.calls.map(([, request]) => request?.keepalive)).toEqual([false, true, false, true])
})

describe('a reply of the API server', () => {
  it('hands a success to the caller without a word, and hides the indicator', async () => {
    const ended = call()
    expect(notices.loading).toBeDefined()
    expect(await ended).toMatchObject({ code: 0, data: { userName: 'demo' } })
    expect(notices.loading).toBeUndefined()
    expect(toastText()).toBe('')
  })

  it.each([
    { code: 500, lan: 'zh-CN', text: '服务器繁忙，请稍后再试' },
    { code: 500, lan: 'en', text: 'The server is busy, please try again later' },
    { code: 0, lan: 'zh-CN', text: '服务器繁忙，请稍后再试' },
    { code: 6053, lan: 'zh-CN', text: '服务器繁忙，请稍后再试' },
    { code: 6020, lan: 'zh-CN', text: '' },
    { code: 6021, lan: 'zh-CN', text: '' },
  ])('shows "$text" for code $code in $lan, then hands it on', async ({ code, lan, text }) => {
    setLanguage(lan)
    server.failNext(PATH, { code })
    expect((await call())?.code).toBe(code || REFUSED)
    expect(toastText()).toBe(text)
  })

  it('lacks what the server has written null for', async () => {
    server.failNext(PATH, { data: { email: null, wechatAuth: { id: '7', nickName: null } } })
    // Defaults that it is spread over stay.
    expect((await call())?.data).toStrictEqual({ wechatAuth: { id: '7' } })
  })

  it('shows no message when the caller wants none', async () => {
    server.failNext(PATH, { code: 500 })
    await call({ showError: false })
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
    expect(await call()).toBeUndefined()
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
    await call()
    await vi.advanceTimersByTimeAsync(1500)
    expect(page().getByDisplayValue('138')).toBeDefined()
  })

  it.each([
    ['is signing in by then', () => relaunch('pages/common/login/index')],
    ['has signed in anew by then', beSignedIn],
  ])('leaves a member alone who %s', async (_, meanwhile) => {
    await openPage('pages/message/index')
    beSignedIn()
    vi.useFakeTimers()
    server.failNext(PATH, { code: 401 })
    await call()
    meanwhile()
    await vi.advanceTimersByTimeAsync(500)
    const standing = topPage()
    await vi.advanceTimersByTimeAsync(1500)
    expect(topPage()).toBe(standing)
  })

  it.each([
    ['a success', () => {}],
    ['a refusal', () => server.failNext(PATH, { code: 500 })],
    ['a lost session', () => server.failNext(PATH, { code: 401 })],
    ['no answer', () => setOffline(true)],
  ])('is dropped when the session has ended meanwhile: %s', async (_, prepare) => {
    prepare()
    const late = call()
    beSignedIn()
    expect(await late).toBeUndefined()
    expect(toastText()).toBe('')
  })

  it.each([
    ['zh-CN', '网络不佳，请重试！'],
    ['en', 'The network is not working properly, please try again!'],
  ])('ends with nothing when no answer comes (%s)', async (lan, text) => {
    setLanguage(lan)
    setOffline(true)
    expect(await call()).toBeUndefined()
    expect(notices.loading).toBeUndefined()
    expect(toastText()).toBe(text)
  })

  it('says the same of an answer that takes too long', async () => {
    vi.useFakeTimers()
    server.failNext(PATH, 'silence')
    const ended = call()
    await vi.advanceTimersByTimeAsync(60_000)
    vi.useRealTimers()
    expect(await ended).toBeUndefined()
    expect(toastText()).toBe('网络不佳，请重试！')
  })

  it.each([
    ["a gateway's page", '<h1>Bad Gateway</h1>', 502],
    ["a gateway's own refusal", '{"code":504,"msg":"Gateway Timeout"}', 504],
    ["a hotspot's page", '<h1>Welcome</h1>', 200],
    ['an error without a body', null, 502],
    ['a body without a code', '[]', 200],
  ])('says the same of %s', async (_, body, status) => {
    vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(body, { status }))
    expect(await call()).toBeUndefined()
    expect(toastText()).toBe('网络不佳，请重试！')
  })
})

describe('a picked picture', () => {
  async function send() {
    const url = HOST.api + API.my.saveAvatar
    const sending = SERVICE.CHOOSEIMAGEREQUEST({ url, field: 'avatarfile', form: { id: 7 } })
    await pickFile('abc', 'me.png')
    const reply = await sending
    expect(notices.loading).toBeUndefined()
    return reply
  }

  it('is sent as a form with the token, and its reply handed on', async () => {
    const received = vi.spyOn(server, 'fetch')
    server.failNext(API.my.saveAvatar, { data: 'me' })
    expect(await send()).toMatchObject({ code: 0, data: 'me' })
    const request = received.mock.calls[0]![0]
    expect(request.headers.get('authorization')).toBe(getToken())
    expect([...(await request.formData()).keys()]).toEqual(['id', 'avatarfile'])
  })

  it.each([
    ['cannot be sent', () => setOffline(true)],
    ['is refused', () => server.failNext(API.my.saveAvatar, { code: 500 })],
  ])('that %s need not be picked again', async (_, fail) => {
    await openPage('pages/common/questons/index')
    beSignedIn()
    fail()
    const reply = send()
    await see('上传失败')
    setOffline(false)
    await tap('重试')
    expect(await reply).toMatchObject({ code: 0 })
  })
})

describe('a device on the local network', () => {
  it('that stays silent fails, with a word unless the caller wants none', async () => {
    const ask = (showErrMsg: boolean) => {
      server.failNext('/live_status', 'silence')
      return SERVICE.GETREQUESTDEVICE(`${HOST.api}/live_status`, {}, { showErrMsg, timeout: 10 })
    }
    expect(await ask(false)).toBeUndefined()
    expect(toastText()).toBe('')
    await ask(true)
    expect(toastText()).toBe('网络不佳，请重试！')
  })

  it.each(['GETREQUESTDEVICE', 'POSTREQUESTDEVICE'] as const)('gives its reply to %s', async (method) => {
    server.failNext('/heartbeat', { data: 'alive' })
    expect(await SERVICE[method](`${HOST.api}/heartbeat`)).toMatchObject({ data: 'alive' })
  })

  it('is not asked under an address without a host', async () => {
    expect(await SERVICE.GETREQUESTDEVICE('/heartbeat')).toBeUndefined()
    expect(toastText()).toBe('连接失败，请确保手机与设备在同一个网络中')
  })

  it('may be out of reach for the website, which says so', async () => {
    setOffline(true)
    vi.stubGlobal('location', { protocol: 'https:' })
    await SERVICE.GETREQUESTDEVICE('http://192.168.1.7:5000/device_id')
    expect(toastText()).toContain('浏览器可能不允许连接局域网设备')
  })
})

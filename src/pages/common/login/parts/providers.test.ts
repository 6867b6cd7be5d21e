import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { getToken } from '@/config/session'
import { googleSignIn, wechatCode } from '@/platform/signIn'
import { back, open, stack } from '@/platform/pages'
import { DEMO_IDENTITY, VERIFIED_SIGN_IN } from '@dev-server/seed/members'
import {
  bodiesAt,
  fill,
  openPage,
  page,
  routes,
  see,
  signInAs,
  tap,
  toastText,
  typeCode,
  waitFor,
} from '@tests/app'
import { server, setOffline } from '@tests/server'
import { loadProviders } from './providers'

// The providers' own apps and screens, which only a phone has.
vi.mock('@/platform/signIn')

const LOGIN = 'pages/common/login/index'
const HOME = ['pages/home/index']
const google = (openid: string) => ({
  unionid: 'union',
  openid,
  nickName: 'A & B',
  email: 'a@google.example',
  idToken: `signed for ${openid}`,
})

async function tapProvider(name: string) {
  await userEvent.click(await page().findByLabelText(name))
}

beforeEach(() => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android')
})

it.each([
  [1, [['WeChat', 'Google']]],
  [0, [['Google'], ['WeChat']]],
])('WeChat stands where the server puts it: %d', async (data, providers) => {
  server.failNext(API.common.wechatShow, { data })
  expect(await loadProviders()).toEqual(providers)
})

it('an iPhone offers none, in the app as on the website', async () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('iPhone')
  expect(await loadProviders()).toEqual([])
})

it('appear with the network that was missing at first', async () => {
  setOffline(true)
  await openPage(LOGIN)
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  setOffline(false)
  open('pages/common/questons/index')
  await see('通过手机号码找回密码')
  back()
  await page().findByLabelText('WeChat')
})

it('that answer after another sign-in leave that one alone', async () => {
  let answer: (code: string) => void = () => {}
  vi.mocked(wechatCode).mockReturnValue(new Promise((resolve) => (answer = resolve)))
  await openPage(LOGIN)
  await tapProvider('WeChat')
  await tap('同意并继续')
  signInAs(VERIFIED_SIGN_IN.userName)
  const token = getToken()
  answer(DEMO_IDENTITY.wechat)
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect([getToken(), routes()]).toEqual([token, [LOGIN]])
})

describe('a linked identity signs in', () => {
  it('with WeChat, right after the agreement', async () => {
    vi.mocked(wechatCode).mockResolvedValue(DEMO_IDENTITY.wechat)
    await openPage(LOGIN)
    await tapProvider('WeChat')
    await tap('同意并继续')
    await waitFor(() => expect(routes()).toEqual(HOME))
    expect(toastText()).toBe('申请微信登录成功')
  })

  it('with Google', async () => {
    vi.mocked(googleSignIn).mockResolvedValue(google(DEMO_IDENTITY.google))
    const bodies = bodiesAt(API.common.authLogin.google)
    await openPage(LOGIN)
    await tapProvider('Google')
    await tap('同意并继续')
    await waitFor(() => expect(routes()).toEqual(HOME))
    expect(bodies).toMatchObject([{ idToken: `signed for ${DEMO_IDENTITY.google}` }])
    expect(toastText()).toBe('申请Google登录成功！')
  })
})

it('a new WeChat identity is linked to a free number', async () => {
  vi.mocked(wechatCode).mockResolvedValue('wechat-new')
  server.failNext(API.common.checkAuth, { data: 2 })
  await openPage(LOGIN)
  await tapProvider('WeChat')
  await tap('同意并继续')
  await see('请绑定手机号')
  await fill('请输入手机号码', '13800138000')
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('您的手机号已被注册，请更换。'))
  await fill('请输入手机号码', '13900139000')
  await tap('下一步')
  await typeCode()
  await tap('点击跳过')
  await waitFor(() => expect(routes()).toEqual(HOME))
  expect(server.world.members.at(-1)?.detail).toMatchObject({
    phonenumber: '13900139000',
    wechatAuth: { id: 'wechat-new' },
  })
})

it('a new Google identity is linked to a mailbox, with a referral code where the server wants one', async () => {
  vi.mocked(googleSignIn).mockResolvedValue(google('google-new'))
  const bodies = bodiesAt(API.common.authLogin.google)
  await openPage(LOGIN)
  await tapProvider('Google')
  await tap('同意并继续')
  await fill('请输入邮箱地址', 'new@shop.example')
  expect(stack().at(-1)?.query).toMatchObject({ u: 'google-new', ca: '1', nN: 'A & B' })
  await tap('下一步')
  await typeCode('QUVI88')
  await see('已向您邮箱尾号@shop.example发送验证码')
  await typeCode()
  await tap('点击跳过')
  await waitFor(() => expect(routes()).toEqual(HOME))
  expect(server.world.members.at(-1)?.detail).toMatchObject({
    email: 'new@shop.example',
    googleAuth: { id: 'google-new', nickName: 'A & B' },
  })
  expect(bodies).toMatchObject([{ idToken: 'signed for google-new' }])
})

it('says so when Google cannot be used', async () => {
  vi.mocked(googleSignIn).mockRejectedValue({})
  await openPage(LOGIN)
  await tapProvider('Google')
  await tap('同意并继续')
  await see(/GooglePlay/)
  expect(getToken()).toBe('')
})

it('a provider waits only for the popup that it opened', async () => {
  await openPage(LOGIN)
  await tapProvider('WeChat')
  await see('同意并继续')
  await page().getByLabelText('关闭').click()
  await tap('登录')
  await tap('同意并继续')
  expect(toastText()).toBe('请输入手机号码')
  expect(wechatCode).not.toHaveBeenCalled()
})

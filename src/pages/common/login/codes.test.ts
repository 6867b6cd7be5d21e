import { fireEvent } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { HOST } from '@/config/host'
import { getToken } from '@/config/session'
import { back, open } from '@/platform/pages'
import { DEMO_SIGN_IN, REFERRAL_CODE } from '@dev-server/seed/members'
import { fill, openPage, page, routes, see, tap, toastText, typeCode, waitFor } from '@tests/app'
import { server } from '@tests/server'

const HOME = ['pages/home/index']

/** The body of the last request to an endpoint. */
function watchBody(path: string) {
  const calls = vi.spyOn(globalThis, 'fetch').mock.calls
  return () => {
    const sent = [...calls].reverse().find(([url]) => url === HOST.api + path)?.[1]?.body
    return JSON.parse(String(sent)) as unknown
  }
}

const boxes = () => page().getByLabelText<HTMLInputElement>('请输入验证码')
const typedCode = () => boxes().value

it('a new number signs in with a referral code, a code and a password', async () => {
  const body = watchBody(API.common.codeLogin)
  await openPage('pages/common/login/index')
  await fill('请输入手机号码', '13900139000')
  await tap('登录')
  await tap('同意并继续')
  await typeCode('WRONG')
  page().getByAltText('确定').click()
  expect(toastText()).toBe('请正确输入推荐码')
  await typeCode('WRONG1')
  await waitFor(() => expect(toastText()).toBe('推荐码无效'))
  expect(typedCode()).toBe('WRONG1')
  fireEvent.input(boxes(), { target: { value: 'WRONG1W' } })
  expect(typedCode()).toBe('W')
  // Corrected while it is checked.
  fireEvent.input(boxes(), { target: { value: 'WRONG2' } })
  fireEvent.input(boxes(), { target: { value: REFERRAL_CODE } })
  await see('已向您手机尾号9000发送验证码')
  await typeCode()
  await fill('请输入8-16位的英文数字组合，区分大小写', 'letters1')
  await tap('确认')
  await waitFor(() => expect(routes()).toEqual(HOME))
  expect(getToken()).not.toBe('')
  expect(body()).toEqual({
    phonenumber: '13900139000',
    verCode: expect.stringMatching(/^\d{6}$/),
    password: 'letters1',
    referralCode: REFERRAL_CODE,
  })
})

it('a number that the server refuses to know is a new one', async () => {
  server.failNext(API.common.checkMember, { code: 500 })
  await openPage('pages/common/login/index')
  await fill('请输入手机号码', '13900139000')
  await tap('登录')
  await tap('同意并继续')
  await typeCode(REFERRAL_CODE)
  await see('已向您手机尾号9000发送验证码')
})

it('a known number is signed in by its code alone, also after a wrong one', async () => {
  await openPage('pages/common/login/msg', { n: DEMO_SIGN_IN.phone })
  await see('已向您手机尾号8000发送验证码')
  const code = server.world.codes.at(-1)?.code ?? ''
  const wrong = '000000'
  await typeCode(wrong)
  await waitFor(() => expect(toastText()).toBe('验证码错误'))
  expect(typedCode()).toBe(wrong)
  await typeCode(code)
  await waitFor(() => expect(routes()).toEqual(HOME))
})

it('whoever leaves while the code is checked is not signed in by it', async () => {
  await openPage('pages/common/login/index')
  open('pages/common/login/msg', { n: DEMO_SIGN_IN.phone })
  await see('已向您手机尾号8000发送验证码')
  fireEvent.input(boxes(), { target: { value: server.world.codes.at(-1)?.code } })
  back()
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect([getToken(), routes()]).toEqual(['', ['pages/common/login/index']])
})

it('a code that could not be sent can be asked for again', async () => {
  server.failNext(API.common.sendCode, { code: 500 })
  await openPage('pages/common/login/msg', { n: DEMO_SIGN_IN.phone })
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  page().getByText('--')
  await tap('获取验证码')
  await see('已向您手机尾号8000发送验证码')
})

it('an unknown mailbox gets its code after the referral code, and may skip the password', async () => {
  const body = watchBody(API.common.emailLogin)
  await openPage('pages/common/login/email')
  await fill('请输入邮箱地址', 'new@shop.example')
  await tap('下一步')
  expect(server.world.codes).toEqual([])
  await tap('同意并继续')
  await typeCode(REFERRAL_CODE)
  await see('已向您邮箱尾号@shop.example发送验证码')
  await typeCode()
  await tap('点击跳过')
  await waitFor(() => expect(routes()).toEqual(HOME))
  expect(body()).toEqual({
    email: 'new@shop.example',
    verCode: expect.stringMatching(/^\d{4}$/),
    referralCode: REFERRAL_CODE,
  })
})

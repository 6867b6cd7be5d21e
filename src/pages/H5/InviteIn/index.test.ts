import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { API } from '@/config/api'
import { bodiesAt, fill, forgetToast, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, loseAnswer, server } from '@tests/server'

const INVITE_IN = 'pages/H5/InviteIn/index'
const phonenumber = '13900139000'
const PHONE = '请输入手机号码'
const CODE = '请输入验证码'

it.each([
  ['under the member who has invited', '1001', '1001'],
  ['under nobody when the link names no member', undefined, ''],
])('registers a newcomer %s', async (_, memberId, sent) => {
  const bodies = [API.common.sendCode, API.common.validCode, API.my.invite.register].map(bodiesAt)
  const invited = demo().invited.length
  await openPage(INVITE_IN, { memberId })
  await tap('验证码')
  expect(toastText()).toBe(PHONE)
  await fill(PHONE, phonenumber)
  await tap('验证码')
  await waitFor(() => expect(toastText()).toBe(`已向您手机尾号${phonenumber}发送验证码`))
  await tap('验证码')
  await tap('立刻注册')
  await see(CODE)

  await fill(CODE, '1')
  await tap('立刻注册')
  await waitFor(() => expect(toastText()).toBe('验证码错误'))
  const { code } = server.world.codes[0]!
  await fill(CODE, code)
  const register = page().getByRole('button', { name: '立刻注册' })
  register.click()
  register.click()
  await waitFor(() => expect(routes()).toEqual([INVITE_IN, 'pages/H5/InviteInSuccess/index']))
  const check = { sendType: 1, phonenumber, memberId: sent }
  expect(bodies).toEqual([
    [check],
    [
      { ...check, code: '1' },
      { ...check, code },
    ],
    [{ verCode: code, phonenumber, memberId: sent }],
  ])
  expect(demo().invited).toHaveLength(invited + (memberId ? 1 : 0))
})

it('lets a newcomer go on whose registration has arrived though its answer was lost', async () => {
  await openPage(INVITE_IN, { memberId: '1001' })
  await fill(PHONE, phonenumber)
  await tap('验证码')
  await waitFor(() => expect(server.world.codes).toHaveLength(1))
  await fill(CODE, server.world.codes[0]!.code)
  loseAnswer(API.my.invite.register)
  await tap('立刻注册')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  await tap('立刻注册')
  await waitFor(() => expect(routes()).toEqual([INVITE_IN, 'pages/H5/InviteInSuccess/index']))
})

it('lets the newcomer ask for another code after a minute', async () => {
  const codes = bodiesAt(API.common.sendCode)
  await openPage(INVITE_IN, {}, 'en')
  await fill('Please enter your phone number', phonenumber)
  const send = page().getByRole('button', { name: 'Code' })
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] })
  for (const count of [1, 2]) {
    forgetToast()
    send.click()
    await vi.waitFor(() => expect(toastText()).toContain(phonenumber))
    expect(codes).toHaveLength(count)
    for (const [ms, text] of [
      [1000, '59s'],
      [58_000, '1s'],
      [1000, '重新发送'],
    ] as const) {
      vi.advanceTimersByTime(ms)
      await nextTick()
      expect(send.textContent).toBe(text)
    }
  }
})

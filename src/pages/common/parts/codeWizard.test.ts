import { beforeEach, describe, expect, it, vi } from 'vitest'
import { store } from '@/app/store'
import type { Channel } from '@/common/js/verCode'
import { API } from '@/config/api'
import { notices, toast } from '@/platform/notice'
import { SendType } from '@/types/signIn'
import { DEMO_SIGN_IN } from '@dev-server/seed/members'
import { server } from '@tests/server'
import { useCodeWizard, type Finish } from './codeWizard'

const NEW_NUMBER = '13900139000'

const finish = vi.fn<Finish>(async () => true)
const toastText = () => notices.toast?.text
const sentCode = () => server.world.codes.at(-1)?.code ?? ''

function create(channel: Channel, options: Partial<Parameters<typeof useCodeWizard>[0]> = {}) {
  return useCodeWizard({ channel, sendType: SendType[channel].signIn, finish, ...options })
}

beforeEach(() => {
  store.setLan('zh-CN')
  toast('')
})

describe('address', () => {
  it.each<[Channel, string, string]>([
    ['phone', '', '请输入手机号码'],
    ['phone', '138001380001', '请正确输入手机号码'],
    ['email', '', '请输入邮箱地址'],
    ['email', 'demo.example', '请正确输入邮箱地址'],
  ])('of a %s: "%s" gets no code', async (channel, address, message) => {
    const wizard = create(channel)
    wizard.code.address = address
    await wizard.next()
    expect([wizard.step, toastText(), server.world.codes]).toEqual(['address', message, []])
  })

  it.each<[Channel, string, string, string]>([
    ['phone', NEW_NUMBER, 'zh-CN', '已向您手机尾号9000发送验证码'],
    ['phone', NEW_NUMBER, 'en', 'To your phone ending number 9000 Send verification code'],
    ['email', 'a@b@shop.example', 'zh-CN', '已向您邮箱尾号@shop.example发送验证码'],
  ])('of a %s: says where the code for %s went (%s)', async (channel, address, lan, tips) => {
    store.setLan(lan)
    const wizard = create(channel)
    wizard.code.address = address
    await wizard.next()
    expect([wizard.step, wizard.code.msgTips]).toEqual(['code', tips])
  })

  it('waits where a code may not be sent yet, and goes on with a referral code', async () => {
    const wizard = create('phone', { admit: async () => false })
    wizard.code.address = NEW_NUMBER
    await wizard.next()
    expect([wizard.step, server.world.codes]).toEqual(['address', []])
    await wizard.refer('QUVI88')
    expect([wizard.step, wizard.referralCode]).toEqual(['code', 'QUVI88'])
  })

  it('gets one code for a double tap', async () => {
    const say = vi.spyOn(server.world, 'say')
    const wizard = create('phone')
    wizard.code.address = NEW_NUMBER
    await Promise.all([wizard.next(), wizard.next()])
    expect(say).toHaveBeenCalledOnce()
  })
})

describe('code', () => {
  async function atCode(address: string, options?: Parameters<typeof create>[1]) {
    const wizard = create('phone', options)
    wizard.code.address = address
    await wizard.next()
    return wizard
  }

  it.each([
    ['newcomer', DEMO_SIGN_IN.phone, 'code', 1],
    ['newcomer', NEW_NUMBER, 'password', 0],
    ['optional', DEMO_SIGN_IN.phone, 'password', 0],
    ['required', DEMO_SIGN_IN.phone, 'password', 0],
  ] as const)('with a password for "%s", %s is led on', async (password, address, step, finished) => {
    const wizard = await atCode(address, { password })
    wizard.code.typed = sentCode()
    await wizard.next()
    expect([wizard.step, finish.mock.calls.length]).toEqual([step, finished])
  })

  it('is checked too when it was corrected during a check', async () => {
    const wizard = await atCode(DEMO_SIGN_IN.phone)
    wizard.code.typed = '000000'
    const ended = wizard.next()
    wizard.code.typed = sentCode()
    await ended
    expect(finish).toHaveBeenCalledWith(expect.objectContaining({ verCode: sentCode() }))
  })

  it('keeps a refused code until a new one is sent', async () => {
    const wizard = await atCode(NEW_NUMBER)
    wizard.code.typed = '12345'
    await wizard.next()
    expect(toastText()).toBe('请输入验证码')
    wizard.code.typed = '000000'
    await wizard.next()
    expect([wizard.step, wizard.code.verCode, toastText()]).toEqual(['code', wizard.code.typed, '验证码错误'])
    server.failNext(API.common.sendCode, { code: 500 })
    await wizard.code.send()
    expect(wizard.code.typed).not.toBe('')
    await wizard.code.send()
    expect(wizard.code.typed).toBe('')
  })
})

describe('password', () => {
  const RULE = '请输入8-16位的英文数字组合，区分大小写'

  it.each([
    ['required', '', '请输入登录密码'],
    ['required', 'letters', RULE],
    ['newcomer', 'letters', RULE],
    ['newcomer', '', undefined],
    ['required', 'letters1', undefined],
  ] as const)('"%s": "%s"', async (password, typed, message) => {
    const wizard = create('phone', { password })
    wizard.step = 'password'
    wizard.password = typed
    await wizard.next()
    expect([toastText(), finish.mock.calls.length]).toEqual([message, message ? 0 : 1])
  })
})

import { randomInt } from 'node:crypto'
import type { Context, Hono } from 'hono'
import { SendType } from '../../src/types/signIn'
import { ok, Refusal } from '../reply'
import { findMember, signedIn, type World } from '../world'

/** A code on its way to a phone number or mailbox. */
export interface DevCode {
  to: string
  sendType: number
  code: string
  /** Its receiver has typed it in. */
  isProved?: boolean
}

type PhoneBody = { phonenumber: string; sendType: number; code: string }
type EmailBody = { email: string; sendType: number; code: string }

export function codeRoutes(app: Hono, world: World): void {
  app.post('/member/vcode/send', async (c) => {
    const { phonenumber, sendType } = await c.req.json<PhoneBody>()
    if (!/^1\d{10}$/.test(phonenumber)) throw new Refusal('手机号码格式不正确', 'This is not a phone number')
    checkPurpose(c, world, phonenumber, sendType, SendType.phone)
    return ok(c, sendCode(world, phonenumber, sendType, 6))
  })

  app.post('/member/vcode/sendEmail', async (c) => {
    const { email, sendType } = await c.req.json<EmailBody>()
    if (!/^\S+@\S+$/.test(email)) throw new Refusal('邮箱地址格式不正确', 'This is not an email address')
    checkPurpose(c, world, email, sendType, SendType.email)
    return ok(c, sendCode(world, email, sendType, 4))
  })

  // The check leaves the code valid: the request that it is for sends it once more.
  app.post('/member/vcode/valid', async (c) => {
    const { phonenumber, sendType, code } = await c.req.json<PhoneBody>()
    findCode(world, phonenumber, sendType, code).isProved = true
    return ok(c)
  })

  app.post('/member/vcode/valid/emailCode', async (c) => {
    const { email, sendType, code } = await c.req.json<EmailBody>()
    findCode(world, email, sendType, code).isProved = true
    return ok(c)
  })
}

function checkPurpose(
  c: Context,
  world: World,
  to: string,
  sendType: number,
  purposes: { register?: number; resetPassword: number; current: number; new: number; cancelAccount: number },
): void {
  const member = findMember(world, to)
  if (sendType === purposes.register && member)
    throw new Refusal('该账号已注册', 'This account exists already')
  if (sendType === purposes.resetPassword && !member)
    throw new Refusal('该账号未注册', 'There is no such account')
  if (sendType === purposes.new && member && member !== signedIn(c, world))
    throw new Refusal('该账号已绑定其他用户', 'Another member is bound to this account')
  if ([purposes.current, purposes.cancelAccount].includes(sendType) && signedIn(c, world) !== member)
    throw new Refusal('请使用本账号绑定的手机或邮箱', "Please use your account's own phone or mailbox")
}

function sendCode(world: World, to: string, sendType: number, digits: number) {
  // None begins with a zero, so that tests know wrong ones.
  const code = String(randomInt(10 ** (digits - 1), 10 ** digits))
  world.codes = world.codes.filter((sent) => sent.to !== to || sent.sendType !== sendType)
  world.codes.push({ to, sendType, code })
  world.say(`Code for ${to}: ${code}`)
  return { flag: findMember(world, to) ? 1 : 0 }
}

function findCode(world: World, to: string, sendType: number, code: string): DevCode {
  const sent = world.codes.find((one) => one.to === to && one.sendType === sendType && one.code === code)
  if (!sent) throw new Refusal('验证码错误', 'Wrong verification code')
  return sent
}

/** A code counts once, and only for what it was sent for. */
export function spendCode(world: World, to: string, sendType: number, code: string): void {
  world.codes.splice(world.codes.indexOf(findCode(world, to, sendType, code)), 1)
}

/** For requests that carry no code: the member has typed one in that was sent to this address. */
export function checkProof(world: World, to: string, sendType: number): void {
  if (!world.codes.some((sent) => sent.to === to && sent.sendType === sendType && sent.isProved))
    throw new Refusal('请先完成验证', 'Please confirm it with a code first')
}

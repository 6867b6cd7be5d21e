/*
 * Signs members in, registers them, sets passwords and removes accounts. The routes that work by
 * code pass the contact and a send type for their purpose to spendCode, and judge the other input
 * before it. signIn then records a fresh token for the member in world.sessions and returns it
 * along with the login data. Registration and password changes answer without a token, so a
 * separate sign-in has to follow them.
 */
import type { Hono } from 'hono'
import { SendType } from '../../src/types/signIn'
import { ok, Refusal } from '../reply'
import { newMember, REFERRAL_CODE, type DevMember } from '../seed/members'
import { findMember, signedIn, type World } from '../world'
import { spendCode } from './codes'

/** What confirms a phone number or mailbox, and makes a new member of its owner. */
interface CodeBody {
  verCode: string
  password?: string
  referralCode?: string
  /** The id of the member whose link was followed. */
  invitedBy?: string
}
type PhoneBody = CodeBody & { phonenumber: string }
type EmailBody = CodeBody & { email: string }

export function sessionRoutes(app: Hono, world: World): void {
  app.post('/member/user/check', async (c) => {
    const { username } = await c.req.json<{ username: string }>()
    return ok(c, findMember(world, username) ? 1 : 0)
  })

  app.post('/member/vcode/valid/referralCode', async (c) => {
    const { referralCode } = await c.req.json<{ referralCode: string }>()
    checkReferral(referralCode)
    return ok(c)
  })

  app.post('/member/user/login/pwd', async (c) => {
    const { userName, password } = await c.req.json<{ userName: string; password: string }>()
    const member = findMember(world, userName)
    // Testing for a password first matters for members who joined by code alone: they have none,
    // and a request without one would otherwise compare equal. An unknown account gets the same
    // answer.
    if (!member?.password || member.password !== password)
      throw new Refusal('账号或密码错误', 'Wrong account or password')
    return ok(c, signIn(world, member))
  })

  app.post('/member/user/login/verCode', async (c) => {
    // Taking the contact out of the body gives memberByCode an object with exactly one entry,
    // which it relies on to find the address.
    const { phonenumber, ...body } = await c.req.json<PhoneBody>()
    return ok(c, signIn(world, memberByCode(world, { phonenumber }, SendType.phone.signIn, body)))
  })

  app.post('/member/user/login/email', async (c) => {
    const { email, ...body } = await c.req.json<EmailBody>()
    return ok(c, signIn(world, memberByCode(world, { email }, SendType.email.signIn, body)))
  })

  app.post('/member/user/account/register', async (c) => {
    const { phonenumber, ...body } = await c.req.json<PhoneBody>()
    memberByCode(world, { phonenumber }, SendType.phone.register, body)
    return ok(c)
  })

  app.post('/member/user/setPwd', async (c) => {
    const { phonenumber, verCode, password } = await c.req.json<PhoneBody>()
    setPassword(world, phonenumber, SendType.phone.resetPassword, verCode, password)
    return ok(c)
  })

  app.post('/member/user/email/setPwd', async (c) => {
    const { email, verCode, password } = await c.req.json<EmailBody>()
    setPassword(world, email, SendType.email.resetPassword, verCode, password)
    return ok(c)
  })

  app.post('/member/user/cancel', async (c) => {
    const member = signedIn(c, world)
    const { verCode } = await c.req.json<CodeBody>()
    // The number comes from the member's own record, not from the body, so the code has to be one
    // for this account.
    spendCode(world, member.detail.phonenumber ?? '', SendType.phone.cancelAccount, verCode)
    removeMember(world, member)
    return ok(c)
  })

  app.post('/member/user/cancel/email', async (c) => {
    const member = signedIn(c, world)
    const { verCode } = await c.req.json<CodeBody>()
    spendCode(world, member.detail.email ?? '', SendType.email.cancelAccount, verCode)
    removeMember(world, member)
    return ok(c)
  })

  app.post('/member/user/info', (c) => {
    const { id, login } = signedIn(c, world)
    return ok(c, { ...login, memberId: id })
  })
  app.get('/member/myInfo/detail', (c) => ok(c, signedIn(c, world).detail))
  app.get('/member/myInfo/updateMemberLangAndCountry', (c) => {
    // Changes the login object itself, so later replies of signIn and of the info route carry the
    // new language.
    signedIn(c, world).login.lang = c.req.query('language')
    return ok(c)
  })
  app.get('/Jiguang/setDevice', (c) => ok(c))
  app.get('/update', (c) => ok(c, { update: false }))
}

/**
 * Each call adds a token and leaves earlier ones in the map, so a member can be signed in on
 * several devices.
 */
export function signIn(world: World, member: DevMember) {
  const token = `dev-${crypto.randomUUID()}`
  world.sessions.set(token, member.id)
  return { ...member.login, token, memberId: member.id }
}

/** The member whose phone number or mailbox the code confirms; registered now where there is none yet. */
export function memberByCode(
  world: World,
  contact: { phonenumber: string } | { email: string },
  sendType: number,
  { verCode, password, referralCode, invitedBy }: CodeBody,
): DevMember {
  const [address = ''] = Object.values(contact)
  // Everything else is judged first, so that a refusal leaves the code for the next try.
  if (password) checkPassword(password)
  if (referralCode) checkReferral(referralCode)
  // From here on the code counts as used, whether the member is found or created.
  spendCode(world, address, sendType, verCode)
  const known = findMember(world, address)
  // A known member comes back unchanged: the password and the referral in the body apply to new
  // members alone.
  if (known) return known
  const member = newMember(String(world.newId()), { ...contact, password })
  // Searched before the new member is added, so nobody can be their own inviter. Either the id or
  // the code is enough, and the first match wins. The test for a code keeps a missing one from
  // being compared. The inviter's list gets the same detail object, so later changes to it show
  // there too.
  const inviter = world.members.find(
    (one) => one.id === invitedBy || (referralCode && one.referralCode === referralCode.toUpperCase()),
  )
  inviter?.invited.unshift(member.detail)
  world.members.push(member)
  return member
}

/**
 * A missing password becomes empty text, which checkPassword refuses. The account and the password
 * are judged before the code is spent, so it survives a refusal.
 */
function setPassword(world: World, address: string, sendType: number, code: string, password = ''): void {
  const member = findMember(world, address)
  if (!member) throw new Refusal('该账号未注册', 'There is no such account')
  checkPassword(password)
  spendCode(world, address, sendType, code)
  member.password = password
}

function removeMember(world: World, member: DevMember): void {
  // Puts a new array in place, so other code has to read world.members afresh instead of holding
  // on to the old one.
  world.members = world.members.filter((one) => one !== member)
}

function checkPassword(password: string): void {
  // The two lookaheads demand a letter and a digit; the class and the count then rule out other
  // characters and lengths. Eight letters alone fail, and so do seven letters with a hyphen and a
  // digit.
  if (!/^(?=.*[A-Za-z])(?=.*\d)[A-Za-z\d]{8,16}$/.test(password))
    throw new Refusal('密码须为8-16位的英文数字组合', 'A password has 8 to 16 letters and digits')
}

function checkReferral(code: string): void {
  // Only one code is accepted, in either case. REFERRAL_CODE itself has to be in capitals for this
  // to match.
  if (code.toUpperCase() !== REFERRAL_CODE) throw new Refusal('推荐码无效', 'This referral code is not valid')
}

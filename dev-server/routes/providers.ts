import type { Hono } from 'hono'
import type { ProviderBinding } from '../../src/types/member'
import {
  AuthType,
  CheckAuthResult,
  SendType,
  type GoogleUserInfo,
  type LinkRequest,
} from '../../src/types/signIn'
import { ok, Refusal } from '../reply'
import type { DevMember } from '../seed/members'
import { findMember, signedIn, type World } from '../world'
import { memberByCode, signIn } from './session'

/** Where a member's details hold the binding. */
const BINDING = {
  [AuthType.wechat]: 'wechatAuth',
  [AuthType.appleId]: 'appleidAuth',
  [AuthType.google]: 'googleAuth',
} as const

export function providerRoutes(app: Hono, world: World): void {
  app.post('/member/auth/wechat/show', (c) => ok(c, 1))

  app.post('/member/auth/check', async (c) => {
    const { userName, authType } = await c.req.json<{ userName: string; authType: AuthType }>()
    const known = boundMember(world, authType, userName)
    return ok(c, known ? CheckAuthResult.linked : CheckAuthResult.linkWithReferral)
  })

  app.post('/member/auth/wechat', async (c) => {
    const { code, ...link } = await c.req.json<{ code: string } & Partial<LinkRequest>>()
    const member =
      boundMember(world, AuthType.wechat, code) ?? newBoundMember(AuthType.wechat, { id: code }, link)
    return ok(c, signIn(world, member))
  })

  app.post('/member/auth/google', async (c) => {
    const { openId, nickName, ...link } = await c.req.json<GoogleUserInfo & Partial<LinkRequest>>()
    const member =
      boundMember(world, AuthType.google, openId) ??
      newBoundMember(AuthType.google, { id: openId, nickName }, link)
    return ok(c, signIn(world, member))
  })

  app.post('/member/myInfoAuth/binding/wechat', async (c) => {
    const { code } = await c.req.json<{ code: string }>()
    bind(world, signedIn(c, world), AuthType.wechat, { id: code, nickName: 'WeChat' })
    return ok(c)
  })

  app.post('/member/myInfoAuth/binding/appleId', async (c) => {
    const { token } = await c.req.json<{ token: string }>()
    bind(world, signedIn(c, world), AuthType.appleId, { id: token, nickName: 'Apple' })
    return ok(c)
  })

  app.post('/member/myInfoAuth/binding/google', async (c) => {
    const { openId, nickName } = await c.req.json<GoogleUserInfo>()
    bind(world, signedIn(c, world), AuthType.google, { id: openId, nickName })
    return ok(c)
  })

  app.post('/member/myInfoAuth/delete/account', async (c) => {
    const { authType } = await c.req.json<{ authType: AuthType }>()
    delete signedIn(c, world).detail[BINDING[authType]]
    return ok(c)
  })

  /** Links the identity to a phone number (WeChat) or mailbox (Google) that nobody is registered with. */
  function newBoundMember(
    authType: typeof AuthType.wechat | typeof AuthType.google,
    identity: ProviderBinding,
    { phoneOrEmail = '', verCode = '', ...link }: Partial<LinkRequest>,
  ): DevMember {
    if (findMember(world, phoneOrEmail)) throw new Refusal('该账号已注册', 'This account exists already')
    const member =
      authType === AuthType.wechat
        ? memberByCode(world, { phonenumber: phoneOrEmail }, SendType.phone.signIn, { verCode, ...link })
        : memberByCode(world, { email: phoneOrEmail }, SendType.email.signIn, { verCode, ...link })
    bind(world, member, authType, identity)
    return member
  }
}

function boundMember(world: World, authType: AuthType, id: string): DevMember | undefined {
  return world.members.find((member) => id && member.detail[BINDING[authType]]?.id === id)
}

function bind(world: World, member: DevMember, authType: AuthType, identity: ProviderBinding): void {
  const holder = boundMember(world, authType, String(identity.id))
  if (holder && holder !== member)
    throw new Refusal('该账号已绑定其他用户', 'Another member is bound to this account')
  member.detail[BINDING[authType]] = identity
}

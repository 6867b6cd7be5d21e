import { LANMSG } from '@/app/store'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { appleSignIn, googleSignIn, wechatCode } from '@/platform/signIn'
import type { LoginMember } from '@/types/member'
import type { ReplyEnvelope } from '@/types/reply'
import type { AuthType, GoogleUserInfo, LinkRequest } from '@/types/signIn'
import { postLogin } from './member'
import { handOn } from './replies'
import { showToast } from './toast'

/** "login" hands the provider's identity to the caller, "bind" binds it to the signed-in member at once. */
type Mode = 'login' | 'bind'
type Outcome<M extends Mode, Identity> = M extends 'bind' ? ReplyEnvelope : Identity
type Callback = (reply: ReplyEnvelope) => void

const WECHAT_MISSING = -1002

export async function doWechatAuth<M extends Mode>(
  mode: M,
  callback?: (outcome: Outcome<M, string>) => void,
) {
  const code = await wechatCode().catch((failure: { code?: number }) => {
    if (failure.code === WECHAT_MISSING) showToast(LANMSG.WeChatErr1002)
  })
  if (code !== undefined) return conclude(mode, code, bindWechat, callback)
}

/** A sign-in that the member breaks off needs no word. */
export async function doAppleAuth<M extends Mode>(mode: M, callback?: (outcome: Outcome<M, string>) => void) {
  const user = await appleSignIn().catch(() => undefined)
  if (user) return conclude(mode, user.identityToken, (token, done) => bindAppleId({ token }, done), callback)
}

/** Hands over "fail" when the sign-in fails, whatever the mode: the pages explain it with a dialog. */
export async function doGoogleAuth<M extends Mode>(
  mode: M,
  callback?: (outcome: Outcome<M, GoogleUserInfo> | 'fail') => void,
) {
  const user = await googleSignIn().catch(() => undefined)
  if (!user) {
    callback?.('fail')
    return 'fail'
  }
  const { unionid: unionId, openid: openId, nickName, email } = user
  return conclude(mode, { unionId, openId, nickName, email }, bindGoogle, callback)
}

async function conclude<M extends Mode, Identity>(
  mode: M,
  identity: Identity,
  bind: (identity: Identity, callback?: Callback) => Promise<ReplyEnvelope | undefined>,
  callback?: (outcome: Outcome<M, Identity>) => void,
): Promise<Outcome<M, Identity> | undefined> {
  const outcome = mode === 'bind' ? await bind(identity) : identity
  if (outcome !== undefined) callback?.(outcome as Outcome<M, Identity>)
  return outcome as Outcome<M, Identity> | undefined
}

export function bindWechat(code: string, callback?: Callback) {
  return bindAccount(API.my.binding.wechat, { code }, callback)
}

export function bindAppleId(body: { token: string }, callback?: Callback) {
  return bindAccount(API.my.binding.appleId, body, callback)
}

export function bindGoogle(body: GoogleUserInfo, callback?: Callback) {
  return bindAccount(API.my.binding.google, body, callback)
}

function bindAccount(path: string, body: object, callback?: Callback) {
  return handOn(SERVICE.POSTREQUEST(path, body), (reply) => told(LANMSG.bindOk, reply), callback)
}

export function unbindAccount(authType: AuthType, callback?: () => void) {
  return handOn(
    SERVICE.POSTREQUEST(API.my.binding.delete, { authType }),
    (reply) => told(LANMSG.unbindOk, reply),
    () => callback?.(),
  )
}

function told(text: string, reply: ReplyEnvelope): ReplyEnvelope {
  showToast(text)
  return reply
}

/** With the identity alone for a member who is linked already, else with what links one. */
export function wechatLogin(
  body: { code: string } & Partial<LinkRequest>,
  callback?: (reply: ReplyEnvelope<LoginMember>) => void,
) {
  return postLogin(API.common.authLogin.wechat, body, callback)
}

export function googleLogin(
  body: GoogleUserInfo & Partial<LinkRequest>,
  callback?: (reply: ReplyEnvelope<LoginMember>) => void,
) {
  return postLogin(API.common.authLogin.google, body, callback)
}

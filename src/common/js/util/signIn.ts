import { LANMSG } from '@/app/store'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { appleSignIn, googleSignIn, wechatCode } from '@/platform/signIn'
import type { AuthType, GoogleUserInfo, LinkRequest } from '@/types/signIn'
import { postLogin } from './member'
import { showToast } from './toast'

const WECHAT_MISSING = -1002

/** WeChat's code for the member's identity. A sign-in that the member breaks off needs no word. */
export async function doWechatAuth(): Promise<string | undefined> {
  return wechatCode().catch((failure: { code?: number }) => {
    if (failure.code === WECHAT_MISSING) showToast(LANMSG.WeChatErr1002)
    return undefined
  })
}

/** Apple's token for the member's identity. */
export async function doAppleAuth(): Promise<string | undefined> {
  const user = await appleSignIn().catch(() => undefined)
  return user?.identityToken
}

/** Nothing when the sign-in fails, which the pages explain with a dialog. */
export async function doGoogleAuth(): Promise<GoogleUserInfo | undefined> {
  const user = await googleSignIn().catch(() => undefined)
  if (!user) return
  const { unionid: unionId, openid: openId, ...rest } = user
  return { unionId, openId, ...rest }
}

/** These bind a provider's identity to the signed-in member, and answer whether that is done. */
export function bindWechat(code: string) {
  return changeBinding(API.my.binding.wechat, { code }, LANMSG.bindOk)
}

export function bindAppleId(token: string) {
  return changeBinding(API.my.binding.appleId, { token }, LANMSG.bindOk)
}

export function bindGoogle(user: GoogleUserInfo) {
  return changeBinding(API.my.binding.google, user, LANMSG.bindOk)
}

export function unbindAccount(authType: AuthType) {
  return changeBinding(API.my.binding.delete, { authType }, LANMSG.unbindOk)
}

async function changeBinding(path: string, body: object, news: string): Promise<boolean> {
  const reply = await SERVICE.POSTREQUEST(path, body)
  if (reply?.code !== 0) return false
  showToast(news)
  return true
}

/** With the identity alone for a member who is linked already, else with what links one. */
export function wechatLogin(body: { code: string } & Partial<LinkRequest>) {
  return postLogin(API.common.authLogin.wechat, body)
}

export function googleLogin(body: GoogleUserInfo & Partial<LinkRequest>) {
  return postLogin(API.common.authLogin.google, body)
}

import { LANMSG } from '@/app/store'
import { oneAtATime } from '@/common/js/oneAtATime'
import { doGoogleAuth, doWechatAuth, googleLogin, showToast, wechatLogin } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getToken } from '@/config/session'
import { currentNavigation } from '@/platform/pages'
import { sleep } from '@/platform/sleep'
import { system } from '@/platform/system'
import { AuthType, CheckAuthResult } from '@/types/signIn'

export type Provider = 'WeChat' | 'Google'

/** The providers that this phone offers, by pages of their row. The other ways to sign in need not wait for them. */
export async function loadProviders(): Promise<Provider[][]> {
  const { os } = system()
  if (os === 'ios') return []
  const reply = await SERVICE.POSTREQUEST<number>(API.common.wechatShow, {}, { showLoading: false })
  if (!reply) return []
  const google: Provider[] = os === 'android' ? ['Google'] : []
  const pages: Provider[][] = reply.data === 1 ? [['WeChat', ...google]] : [google, ['WeChat']]
  return pages.filter((page) => page.length)
}

/** Answers "fail" when Google cannot be used here. */
export async function signInWith(provider: Provider): Promise<'fail' | undefined> {
  const { open } = currentNavigation()
  if (provider === 'WeChat') {
    const code = await doWechatAuth()
    if (code !== undefined)
      await enter(AuthType.wechat, code, {
        signIn: async () => (await wechatLogin({ code })) && showToast(LANMSG.login.WeChatTips),
        link: (query) => open('pages/common/login/authMsg', query),
      })
    return
  }
  const user = await doGoogleAuth()
  if (!user) return 'fail'
  await enter(AuthType.google, user.openId, {
    signIn: async () => (await googleLogin(user)) && showToast(LANMSG.login.GoogleTips),
    link: (query) =>
      open('pages/common/login/authEmail', {
        ...query,
        uId: user.unionId,
        nN: user.nickName,
        e: user.email,
        iT: user.idToken,
      }),
  })
}

interface Ways {
  signIn: () => Promise<unknown>
  link: (query: { u: string; t: AuthType; ca: CheckAuthResult }) => void
}

/** Signs in with an identity that is linked to a member; any other is linked first. */
const enter = oneAtATime(async (authType: AuthType, userName: string, { signIn, link }: Ways) => {
  // Coming back from the provider's app shows the sign-in page anew, which signs out: that has to be over.
  await sleep(200)
  // A provider's app can answer when the member has long signed in another way.
  if (getToken()) return
  const reply = await SERVICE.POSTREQUEST<CheckAuthResult>(API.common.checkAuth, { userName, authType })
  const result = reply?.data
  if (result === CheckAuthResult.linked) await signIn()
  else if (result === CheckAuthResult.linkWithReferral || result === CheckAuthResult.link)
    link({ u: userName, t: authType, ca: result })
})

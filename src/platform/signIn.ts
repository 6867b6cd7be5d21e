import { inShell } from './shell'
import { system } from './system'

export { wechatCode } from './wechat'

export async function appleSignIn(): Promise<{ identityToken: string }> {
  if (!inShell || system().os !== 'ios') throw { errMsg: 'appleSignIn:fail not on this system' }
  const { SocialLogin } = await import('@capgo/capacitor-social-login')
  await SocialLogin.initialize({ apple: { redirectUrl: '' } })
  const { result } = await SocialLogin.login({ provider: 'apple', options: { scopes: ['name', 'email'] } })
  return { identityToken: result.idToken ?? '' }
}

interface GoogleUser {
  unionid: string
  openid: string
  nickName: string
  email: string
  /** Google's signed word for them. */
  idToken: string
}

export async function googleSignIn(): Promise<GoogleUser> {
  const webClientId = import.meta.env.VITE_GOOGLE_CLIENT_ID
  const iOSClientId = import.meta.env.VITE_GOOGLE_IOS_CLIENT_ID
  // Without its own id Google's library would end the app on an iPhone.
  const isSetUp = webClientId && (iOSClientId || system().os !== 'ios')
  if (!inShell || !isSetUp) throw { errMsg: 'googleSignIn:fail not set up' }
  const { SocialLogin } = await import('@capgo/capacitor-social-login')
  await SocialLogin.initialize({ google: { webClientId, iOSClientId, mode: 'online' } })
  // Else an iPhone takes the account that was chosen last, whoever is here now.
  const { result } = await SocialLogin.login({ provider: 'google', options: { forcePrompt: true } })
  if (result.responseType !== 'online' || !result.profile.id)
    throw { errMsg: 'googleSignIn:fail no identity' }
  const { id, name, email } = result.profile
  const idToken = result.idToken ?? ''
  return { unionid: id, openid: id, nickName: name ?? '', email: email ?? '', idToken }
}

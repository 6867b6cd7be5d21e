/**
 * What a verification code is for. The same number goes with the request, the check and the use of one code;
 * phones and mailboxes number their purposes differently.
 */
export const SendType = {
  phone: { register: 1, signIn: 2, resetPassword: 3, current: 4, new: 5, cancelAccount: 9 },
  email: { signIn: 1, resetPassword: 2, current: 3, new: 4, cancelAccount: 9 },
} as const

/** What the request for a code answers. */
export interface SentCode {
  /** 0: nobody is registered with this phone number or mailbox yet. */
  flag?: number
}

/** What a member is reached and signs in with, as the request that binds it names the kinds. */
export const BindingType = { phone: 1, email: 2 } as const

/** The sign-in providers, as bindings name them. */
export const AuthType = { wechat: 1, appleId: 2, google: 3 } as const
export type AuthType = (typeof AuthType)[keyof typeof AuthType]

/** Whether a provider's identity is linked to a member. */
export const CheckAuthResult = { linked: 0, linkWithReferral: 1, link: 2 } as const
export type CheckAuthResult = (typeof CheckAuthResult)[keyof typeof CheckAuthResult]

export interface GoogleUserInfo {
  unionId: string
  openId: string
  nickName: string
  email: string
  /** By which the server knows that Google has named this identity: anybody can send the id of another. */
  idToken: string
}

/** The phone number or mailbox that a provider sign-in is linked with. */
export interface LinkRequest {
  phoneOrEmail: string
  verCode: string
  password?: string
  referralCode?: string
}

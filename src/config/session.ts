import { stack, type OpenPage } from '@/platform/pages/stack'
import { getStorageValue, removeStorageValue, setStorageValue } from '@/platform/storage'
import { bridge } from '@/platform/webView/bridge'
import type { LiveBindDevice, LiveFindDevice } from '@/types/liveDevice'
import type { LoginMember, MemberSale } from '@/types/member'
import type { DictItem } from '@/types/dict'
import { SIGNED_OUT, STORAGE, UNSAVED } from './storage'

/** A session that is not this phone's own. Only `page` has it; in a frame, which holds nothing else, every page. */
let handed: { token: string; page?: OpenPage } | undefined

const storedToken = () => getStorageValue(STORAGE.token) as string

/**
 * The session that this tab works with. Another tab can store somebody else's, and one that slept hears of it late: until
 * then nothing that was written here may go to that account.
 */
let own: string | undefined

export function getToken(): string {
  const { token, page } = handed ?? {}
  const isHere = !page || page === stack.value.at(-1)
  return (isHere && token) || (own ?? storedToken())
}

export function setToken(token: string): void {
  handed = undefined
  own = token
  setStorageValue(STORAGE.token, token)
}

/**
 * Takes the session that comes with the address of a page of the website, or from the app around it. It is never
 * stored: a phone protects only what the app itself keeps. In a browser it is the page's alone, and only a visitor's
 * who has none: anybody can write a link with a token, and nothing that is entered elsewhere may go to its account.
 */
export function takeToken(token?: string): void {
  if (!token) return
  if (bridge.embedded) handed = { token }
  else if (!getToken()) handed = { token, page: stack.value.at(-1) }
}

export const getUserId = () => getStorageValue(STORAGE.userId) as string | number
export const setLoginFlag = (flag: LoginMember['loginFlag']) => setStorageValue(STORAGE.loginFlag, flag)

/** 0: the real name is verified. */
export const getVerifyStatus = () => getStorageValue(STORAGE.verifyStatus) as number | ''
export const setVerifyStatus = (status: LoginMember['verifyStatus']) =>
  setStorageValue(STORAGE.verifyStatus, status)

export const getMemberSale = () => getStorageValue(STORAGE.memberSale) as MemberSale | ''
/** It is sold once, and offered until the server says that it no longer is. */
export const isGiftPackOffered = ({ buySalePack }: MemberSale = getMemberSale() || {}) =>
  String(buySalePack) !== '0'
export const getPlatforms = () => getStorageValue(STORAGE.platforms) as DictItem[] | ''

export const setLiveFindDevice = (device: LiveFindDevice) => setStorageValue(STORAGE.liveFindDevice, device)
export const getLiveFindDevice = () => getStorageValue(STORAGE.liveFindDevice) as LiveFindDevice | ''

export const setLiveBindDevice = (device: LiveBindDevice) => setStorageValue(STORAGE.liveBindDevice, device)
export const getLiveBindDevice = () => getStorageValue(STORAGE.liveBindDevice) as LiveBindDevice | ''

const memories = new Set<() => void>()

/** For what is kept in memory only and is nobody else's business. */
export function onSignOut(forget: () => void): void {
  memories.add(forget)
}

/**
 * What a session leaves on this phone. Settings, drafts of profiles and live devices stay when it ends, and so does
 * what is kept in a member's name and found by that member only: what was written but not saved, unless the member has
 * signed out, and publications without an answer.
 */
const OF_SESSION = [
  STORAGE.userId,
  STORAGE.token,
  STORAGE.userType,
  STORAGE.loginFlag,
  STORAGE.phoneNumber,
  STORAGE.verifyStatus,
  STORAGE.VipInfo,
  STORAGE.post,
  STORAGE.productPage,
  STORAGE.memberSale,
  STORAGE.orderCoinTips,
]

/**
 * Tells when another tab of the browser has signed the member out, or somebody in: what this one shows, and what was
 * typed here, is the business of the member before. What its pages still send as they close goes to that one's account.
 */
export function onOtherSession(startAnew: (isSignedIn: boolean) => void): void {
  own = storedToken()
  const look = () => {
    const stored = storedToken()
    if (stored === own) return
    if (getToken() !== handed?.token) {
      removeStorageValue(STORAGE.post)
      memories.forEach((forget) => forget())
      startAnew(stored !== '')
    }
    own = stored
  }
  addEventListener('storage', ({ key }) => {
    // Whoever has the browser next finds nothing that was typed in this tab. It stays when a session is only lost.
    if (key === SIGNED_OUT) removeStorageValue(UNSAVED)
    look()
  })
  // Before the pages hear that they are shown again.
  document.addEventListener('visibilitychange', look)
}

/** Signs the member out on this phone. */
export function clearLoginData(): void {
  handed = undefined
  own = ''
  OF_SESSION.forEach(removeStorageValue)
  memories.forEach((forget) => forget())
}

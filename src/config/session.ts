import { getStorageValue, removeStorageValue, setStorageValue } from '@/platform/storage'
import { bridge } from '@/platform/webView/bridge'
import type { LiveBindDevice, LiveFindDevice } from '@/types/liveDevice'
import type { LoginMember, MemberSale } from '@/types/member'
import type { DictItem } from '@/types/dict'
import { STORAGE } from './storage'

let handedToken = ''

export const getToken = () => handedToken || (getStorageValue(STORAGE.token) as string)

export function setToken(token: string): void {
  handedToken = ''
  setStorageValue(STORAGE.token, token)
}

/**
 * Takes the session that the app hands to a page of the website, for as long as that is open. It is never stored: a
 * phone protects only what the app itself keeps, and a link with a token, which anybody can write, must sign nobody in.
 */
export function takeToken(token = ''): void {
  if (bridge.embedded || !getToken()) handedToken = token
}

export const getUserId = () => getStorageValue(STORAGE.userId) as string | number
export const setLoginFlag = (flag: LoginMember['loginFlag']) => setStorageValue(STORAGE.loginFlag, flag)

/** 0: the real name is verified. */
export const getVerifyStatus = () => getStorageValue(STORAGE.verifyStatus) as number | ''
export const setVerifyStatus = (status: LoginMember['verifyStatus']) =>
  setStorageValue(STORAGE.verifyStatus, status)

export const getMemberSale = () => getStorageValue(STORAGE.memberSale) as MemberSale | ''
export const getPlatforms = () => getStorageValue(STORAGE.platforms) as DictItem[] | ''

export const setLiveFindDevice = (device: LiveFindDevice) => setStorageValue(STORAGE.liveFindDevice, device)
export const getLiveFindDevice = () => getStorageValue(STORAGE.liveFindDevice) as LiveFindDevice | ''
export const removeLiveFindDevice = () => removeStorageValue(STORAGE.liveFindDevice)

export const setLiveBindDevice = (device: LiveBindDevice) => setStorageValue(STORAGE.liveBindDevice, device)
export const getLiveBindDevice = () => getStorageValue(STORAGE.liveBindDevice) as LiveBindDevice | ''

/** Signs the member out on this phone; settings, drafts of profiles and live devices stay. */
export function clearLoginData(): void {
  handedToken = ''
  const { userId, token, userType, loginFlag, phoneNumber, verifyStatus, VipInfo, post, productPage } =
    STORAGE
  const session = [userId, token, userType, loginFlag, phoneNumber, verifyStatus, VipInfo, post, productPage]
  session.forEach(removeStorageValue)
}

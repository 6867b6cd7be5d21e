import { setLanguage, LANMSG } from '@/app/store'
import { setPushDevice } from '@/common/js/jgPush'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { setLoginFlag, setToken, setVerifyStatus } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { toast } from '@/platform/notice'
import { openTab } from '@/platform/pages'
import { setStorageValue } from '@/platform/storage'
import type { LoginMember, MemberDetail } from '@/types/member'
import type { ReplyEnvelope } from '@/types/reply'
import type { VipInfo } from '@/types/vip'

/** Signs in with a name and password, or with a code; the callback runs only after a success. */
export function postLogin(
  path: string,
  body: object,
  callback?: (reply: ReplyEnvelope<LoginMember>) => void,
  showError = true,
) {
  return SERVICE.POSTREQUEST<LoginMember>(
    path,
    body,
    (reply) => {
      if (reply.code === 0) doLoginSuccess(reply.data ?? {}, () => callback?.(reply))
    },
    true,
    showError,
  )
}

/**
 * Stores the session of a member and, in full form, greets the member, loads the member's records and switches to
 * the home tab. The order matters: the greeting speaks the member's language, the requests carry the new token.
 */
export function doLoginSuccess(member: LoginMember, callback?: () => void, full = true): void {
  if (member.lang) setLanguage(member.lang)
  if (full) toast(LANMSG.loginOk)
  if (member.token) setToken(member.token)
  if (full) void loadMemberDetail()
  setStorageValue(STORAGE.userId, member.memberId)
  setStorageValue(STORAGE.userType, member.userType)
  setLoginFlag(member.loginFlag)
  setStorageValue(STORAGE.phoneNumber, member.phonenumber)
  setVerifyStatus(member.verifyStatus)
  if (full) {
    void loadVipInfo()
    void setPushDevice()
    openTab('pages/home/index')
  }
  callback?.()
}

export async function loadVipInfo(callback?: (vip: VipInfo) => void): Promise<void> {
  const reply = await SERVICE.GETREQUEST<VipInfo>(API.common.getVipInfo, {}, undefined, false)
  if (reply?.code === 0) callback?.(reply.data ?? {})
}

/**
 * Calls back for every answered request, with an empty record when the server refused. Answers whether the details
 * came.
 */
export async function loadMemberDetail(callback?: (detail: MemberDetail) => void): Promise<boolean> {
  const reply = await SERVICE.GETREQUEST<MemberDetail>(API.my.detail, {}, undefined, false)
  if (!reply) return false
  const detail = reply.data ?? {}
  if (reply.code === 0) {
    const { buySalePack, nextViewTime, viewTips, orderCoinTips } = detail
    setStorageValue(STORAGE.memberSale, { buySalePack, nextViewTime, viewTips })
    setStorageValue(STORAGE.orderCoinTips, orderCoinTips)
  }
  callback?.(detail)
  return reply.code === 0
}

/** Tells whether the member has authorized the use of the own portrait. */
export async function checkAuthImage(callback: (authorized: boolean) => void): Promise<void> {
  await loadMemberDetail(({ authImg, verifyVideoUrl }) => callback(Boolean(authImg && verifyVideoUrl)))
}

/** Whether somebody is registered with this phone number or e-mail address; undefined when no answer came. */
export async function checkMember(username: string): Promise<boolean | undefined> {
  const reply = await SERVICE.POSTREQUEST<number>(API.common.checkMember, { username })
  return reply && reply.data === 1
}

import { setLanguage, LANMSG } from '@/app/store'
import { setPushDevice } from '@/common/js/jgPush'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { clearLoginData, getUserId, setLoginFlag, setToken, setVerifyStatus } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { systemText } from '@/platform/locale'
import { toast } from '@/platform/notice'
import { openTab, renewCovered } from '@/platform/pages'
import { outlivesReload, setStorageValue } from '@/platform/storage'
import { system } from '@/platform/system'
import type { LoginMember, MemberDetail } from '@/types/member'
import type { ReplyEnvelope } from '@/types/reply'
import { FaceResult } from '@/types/verify'
import type { VipInfo } from '@/types/vip'
import { dataOf } from './replies'

/** Signs in with a name and password, or with a code. Answers whether the member is signed in; undefined when nobody told. */
export async function postLogin(path: string, body: object): Promise<boolean | undefined> {
  const reply = await SERVICE.POSTREQUEST<LoginMember>(path, body)
  if (reply?.code === 0) doLoginSuccess(reply.data ?? {})
  return reply && reply.code === 0
}

/**
 * Stores the session of a member and, in full form, greets the member, loads the member's records and switches to
 * the home tab. The order matters: the greeting speaks the member's language, the requests carry the new token.
 */
export function doLoginSuccess(member: LoginMember, { full = true } = {}): void {
  if (member.lang) setLanguage(member.lang)
  if (full) toast(LANMSG.loginOk)
  if (member.token) setToken(member.token)
  if (full && !outlivesReload(STORAGE.token)) toast(systemText('signInNotKept'))
  if (full) void loadMemberDetail()
  setStorageValue(STORAGE.userId, member.memberId)
  setStorageValue(STORAGE.userType, member.userType)
  setLoginFlag(member.loginFlag)
  setStorageValue(STORAGE.phoneNumber, member.phonenumber)
  setVerifyStatus(member.verifyStatus)
  if (full) {
    void askVipInfo({ showLoading: false })
    void setPushDevice()
    if (system().appStore)
      void import('@/common/js/payment/receipts').then(({ sendReceipts }) => sendReceipts())
    openTab('pages/home/index')
  }
}

/** Whose session this is, which the phone does not have yet. */
export const askMemberOf = (token: string, options?: CallOptions) =>
  SERVICE.POSTREQUEST<LoginMember>(API.common.memberInfo, {}, { showLoading: false, ...options, token })

/** Signs the phone in without a word, wherever it is. Nothing stays of another member before. */
export function changeMember(member: LoginMember): void {
  if (String(member.memberId) !== String(getUserId())) {
    renewCovered()
    clearLoginData()
  }
  doLoginSuccess(member, { full: false })
}

/** For pages that show the membership. */
export const askVipInfo = (options: CallOptions) =>
  SERVICE.GETREQUEST<VipInfo>(API.common.getVipInfo, {}, options)

/** For pages that show who the member is. An empty record tells nothing: what is known stays, as after a refusal. */
export async function askMemberDetail(
  options: CallOptions,
): Promise<ReplyEnvelope<MemberDetail> | undefined> {
  const reply = await SERVICE.GETREQUEST<MemberDetail>(API.my.detail, {}, options)
  if (reply?.code !== 0) return reply
  const { data = {} } = reply
  if (!Object.keys(data).length) return { ...reply, data: undefined }
  const { buySalePack, nextViewTime, viewTips, orderCoinTips } = data
  setStorageValue(STORAGE.memberSale, { buySalePack, nextViewTime, viewTips })
  setStorageValue(STORAGE.orderCoinTips, orderCoinTips)
  return reply
}

export const loadMemberDetail = (options?: CallOptions): Promise<MemberDetail | undefined> =>
  dataOf(askMemberDetail({ showLoading: false, ...options }), (data) => data)

/** How the check of the member's face went; `FaceResult` has the answers. Who has passed is verified from now on. */
export async function askFaceResult(
  options: CallOptions,
): Promise<ReplyEnvelope<number | string> | undefined> {
  const reply = await SERVICE.GETREQUEST<number | string>(API.common.face.query, {}, options)
  if (reply?.code === 0 && Number(reply.data) === FaceResult.passed) setVerifyStatus(0)
  return reply
}

/** Whether the member has authorized the use of the own portrait; undefined when nobody told. */
export async function checkAuthImage(): Promise<boolean | undefined> {
  const detail = await loadMemberDetail()
  return detail && Boolean(detail.authImg && detail.verifyVideoUrl)
}

/**
 * Whether somebody is registered with this phone number or e-mail address; undefined when no answer came. A refusal is a no,
 * too: servers can refuse a name that they do not know.
 */
export async function checkMember(username: string): Promise<boolean | undefined> {
  const reply = await SERVICE.POSTREQUEST<number | string>(API.common.checkMember, { username })
  return reply && Number(reply.data) === 1
}

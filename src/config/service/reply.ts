import { store } from '@/app/store'
import { toast } from '@/platform/notice'
import { relaunch, stack } from '@/platform/pages'
import { bridge } from '@/platform/webView/bridge'
import type { ReplyEnvelope } from '@/types/reply'
import { getToken } from '../session'

/** What can stand in for a message: an envelope, or the reason why no reply came. */
export type MessageInfo = Partial<ReplyEnvelope> & { errMsg?: string; error?: string }

const SESSION_LOST: Record<number, string> = { 401: '请重新登录', [-108]: '' }
/** Face and voiceprint checks: the pages answer these with dialogs of their own. */
const SILENT_CODES = [6020, 6021]
const RELAUNCH_DELAY = 1500
const SIGN_IN = 'pages/common/login/index'

export function SETREQUESTHEADER(): Record<string, string> {
  const token = getToken()
  return { 'content-type': 'application/json', ...(token && { Authorization: token }) }
}

/** A copy, so that a caller can go on changing its own record; an absent body is sent as "{}". */
export function SETREQUESTDATA(data?: object): Record<string, unknown> {
  return { ...data }
}

export function SHOWMESSAGEINFO(info: MessageInfo = {}): void {
  console.debug('service: failed', info.code ?? '', info.errMsg ?? info.error ?? info.msg ?? '')
  const isChinese = store.getCurLan === 'zh-CN'
  const { msg, msgEn, errMsg, error } = info
  if (errMsg && /statusCode:-1|timeout/.test(errMsg))
    toast(isChinese ? '网络不佳，请重试！' : 'The network is not working properly, please try again!')
  else toast((isChinese ? msg : msgEn || msg) || errMsg || error || '')
}

/** Decides what a reply's code means, and hands it on for every code but a lost session. */
export function REQUESTSUCCESS<T>(body: unknown, showError = true): ReplyEnvelope<T> | undefined {
  const envelope = (typeof body === 'object' && body ? body : {}) as ReplyEnvelope<T>
  const { code } = envelope
  // A body without a code answers nothing that could be relied on.
  if (typeof code !== 'number') return
  if (code in SESSION_LOST) {
    toast(SESSION_LOST[code] ?? '')
    // A late answer to the session that has ended must not take away what a member types to sign in again.
    if (stack().some(({ route }) => route === SIGN_IN)) return
    // A frame shares its session with the app around it, which signs in again.
    const restart = bridge.embedded ? bridge.relaunch : relaunch
    setTimeout(() => restart(SIGN_IN), RELAUNCH_DELAY)
    return
  }
  if (code !== 0 && !SILENT_CODES.includes(code) && showError) SHOWMESSAGEINFO(envelope)
  return envelope
}

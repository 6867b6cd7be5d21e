import { store } from '@/app/store'
import { parsed } from '@/platform/http'
import { loading, toast } from '@/platform/notice'
import { relaunch, stack } from '@/platform/pages'
import { Check, REFUSED, type ReplyEnvelope } from '@/types/reply'
import { getToken } from '../session'

/** What can stand in for a message: an envelope, or the reason why no reply came. */
export type MessageInfo = Partial<ReplyEnvelope> & { errMsg?: string; error?: string }

const SESSION_LOST: Record<number, string> = { 401: '请重新登录', [-108]: '' }
const SILENT_CODES: number[] = [Check.face, Check.voiceprint]
const RELAUNCH_DELAY = 1500
const SIGN_IN = 'pages/common/login/index'

export function SETREQUESTHEADER(token = getToken()): Record<string, string> {
  return { 'content-type': 'application/json', ...(token && { Authorization: token }) }
}

/** A copy, so that a caller can go on changing its own record; an absent body is sent as "{}". */
export function SETREQUESTDATA(data?: object): Record<string, unknown> {
  return { ...data }
}

/** What the server says, in the member's language. */
export const messageOf = ({ msg = '', msgEn }: MessageInfo) =>
  store.getCurLan === 'zh-CN' ? msg : msgEn || msg

export function SHOWMESSAGEINFO(info: MessageInfo = {}): void {
  console.debug('service: failed', info.code ?? '', info.errMsg ?? info.error ?? info.msg ?? '')
  const isChinese = store.getCurLan === 'zh-CN'
  const { errMsg, error } = info
  if (errMsg && /statusCode:-1|timeout/.test(errMsg))
    toast(isChinese ? '网络不佳，请重试！' : 'The network is not working properly, please try again!')
  else toast(messageOf(info) || errMsg || error || '')
}

export interface CallOptions {
  /** Off for what loads in place or in the background. */
  showLoading?: boolean
  /** Off where the caller explains a refusal itself. */
  showError?: boolean
  /** Off for what is asked again anyhow when no answer comes. */
  showNoAnswer?: boolean
  /** Whether it may change what the server has. Pages that load meanwhile wait for it. Any but a GET does, unless told. */
  isChange?: boolean
  /** For what goes on to a machine, which may want each field that the server has written. */
  keepsNulls?: boolean
  /** Of a session that this phone does not have yet, to ask in its name; when it has ended, the phone's own goes on. */
  token?: string
  /** For callers that have to tell this refusal from no answer: both resolve with nothing. */
  onSessionLost?: () => void
}

export const NO_ANSWER: MessageInfo = { errMsg: 'request:fail statusCode:-1' }

/**
 * For what must happen once: without a network nothing leaves the phone, so nothing need be left open. The member is told where
 * that is so.
 */
export function isOnline(): boolean {
  if (!navigator.onLine) SHOWMESSAGEINFO(NO_ANSWER)
  return navigator.onLine
}

/** The one that the server has refused, until the sign-in page opens. */
let endedSession: string | undefined

export const hasSessionEnded = () => endedSession === getToken()

/**
 * Waits for the answer to a request that was sent just now. Resolves with the envelope, whatever its code, or with
 * nothing when the session was lost or no answer came, and the member has been told. An answer for a session that has
 * ended meanwhile is dropped without a word: the next one must not feel it.
 */
export async function answerOf<T>(
  asking: Promise<unknown>,
  options: CallOptions = {},
  noAnswer = NO_ANSWER,
): Promise<ReplyEnvelope<T> | undefined> {
  const { showLoading = true, showError = true, showNoAnswer = true, onSessionLost } = options
  const token = getToken()
  const body = await (showLoading ? loading.during(asking) : asking).catch((failure: unknown) =>
    console.debug('service: no answer', failure),
  )
  if (getToken() !== token) return
  const written = typeof body === 'string' ? parsed(body) : body
  const reply = options.keepsNulls ? written : withoutNulls(written)
  if (!isEnvelope<T>(reply)) {
    if (showNoAnswer) SHOWMESSAGEINFO(noAnswer)
    return
  }
  if (reply.code === 0 && reply.success === false) reply.code = REFUSED
  if (reply.code in SESSION_LOST && !options.token) {
    onSessionLost?.()
    endedSession = token
    toast(SESSION_LOST[reply.code] ?? '')
    setTimeout(leadToSignIn, RELAUNCH_DELAY, token)
    return
  }
  if (reply.code !== 0 && !SILENT_CODES.includes(reply.code) && showError) SHOWMESSAGEINFO(reply)
  return reply
}

/** The server writes null where a record has no value. For the app that is one that is missing, with a default of its own. */
function withoutNulls(value: unknown): unknown {
  if (typeof value !== 'object' || !value) return value ?? undefined
  const fields = value as Record<string, unknown>
  for (const key in fields) {
    fields[key] = withoutNulls(fields[key])
    // A place in a list stays.
    if (fields[key] === undefined && !Array.isArray(value)) delete fields[key]
  }
  return value
}

/** The page of a gateway that gave up, or of a hotspot that wants a sign-in, is none. */
function isEnvelope<T>(reply: unknown): reply is ReplyEnvelope<T> {
  return typeof reply === 'object' && reply !== null && 'code' in reply && typeof reply.code === 'number'
}

/** For a session that is over; a member who is signing in or has signed in anew is left alone. */
export function leadToSignIn(token: string): void {
  endedSession = undefined
  if (getToken() !== token || stack().some(({ route }) => route === SIGN_IN)) return
  relaunch(SIGN_IN)
}

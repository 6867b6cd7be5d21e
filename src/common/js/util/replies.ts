import { SERVICE } from '@/config/service'
import { SHOWMESSAGEINFO } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'

/**
 * Hands a successful reply on in the form that its callers want. The promise settles when the call has ended, with
 * what the callback received, or with nothing after a refusal or a lost request (the member has been told).
 */
export async function handOn<T, Result>(
  call: Promise<ReplyEnvelope<T> | undefined>,
  take: (reply: ReplyEnvelope<T>) => Result,
  callback?: (result: Result) => void,
): Promise<Result | undefined> {
  const reply = await call
  if (reply?.code !== 0) return
  const result = take(reply)
  callback?.(result)
  return result
}

export const envelope = <T>(reply: ReplyEnvelope<T>) => reply
export const list = <T>({ data }: ReplyEnvelope<T[]>): T[] => data ?? []
/** For records whose fields are all optional. */
export const record = <T extends object>({ data }: ReplyEnvelope<T>): Partial<T> => data ?? {}

/** Refused face, voiceprint and image checks, which the pages answer with dialogs of their own. */
const CHECKS = [6020, 6021, 6053, 6054]

/** Resolves with the reply of a success or of a refused check; any other refusal is shown and ends there. */
export async function checkedSave(path: string, body: object): Promise<ReplyEnvelope | undefined> {
  const reply = await SERVICE.POSTREQUEST(path, body, undefined, true, false)
  if (!reply || reply.code === 0 || CHECKS.includes(reply.code)) return reply
  SHOWMESSAGEINFO(reply)
}

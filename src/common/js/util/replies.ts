import { SERVICE } from '@/config/service'
import { SHOWMESSAGEINFO, type CallOptions } from '@/config/service/reply'
import { Check, type ReplyEnvelope } from '@/types/reply'

/**
 * The data of a successful reply, in the form that its callers want; nothing after a refusal or a lost request, of which
 * the member has been told.
 */
export async function dataOf<T, Result>(
  call: Promise<ReplyEnvelope<T> | undefined>,
  take: (data: T | undefined) => Result,
): Promise<Result | undefined> {
  const reply = await call
  return reply?.code === 0 ? take(reply.data) : undefined
}

export const list = <T>(rows: T[] | undefined): T[] => rows ?? []
/** For records whose fields are all optional. */
export const record = <T extends object>(data: T | undefined): Partial<T> => data ?? {}

/** The last one has no dialog: pages go on as after a success. */
const CHECKS: number[] = [...Object.values(Check), 6054]

/** Resolves with the reply of a success or of a refused check; any other refusal is shown and ends there. */
export async function checkedSave(path: string, body: object): Promise<ReplyEnvelope | undefined> {
  const reply = await SERVICE.POSTREQUEST(path, body, { showError: false })
  if (!reply || reply.code === 0 || CHECKS.includes(reply.code)) return reply
  SHOWMESSAGEINFO(reply)
}

/** Resolves with the reply. Any refusal is shown, also those that other pages answer with a dialog. */
export async function shownSave(
  path: string,
  body: object,
  options?: CallOptions,
): Promise<ReplyEnvelope | undefined> {
  const reply = await SERVICE.POSTREQUEST(path, body, { ...options, showError: false })
  if (reply && reply.code !== 0) SHOWMESSAGEINFO(reply)
  return reply
}

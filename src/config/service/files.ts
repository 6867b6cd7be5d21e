import { releaseFile } from '@/platform/files'
import { systemText } from '@/platform/locale'
import { loading } from '@/platform/notice'
import { currentAsk, unlessLeft, untilLeft } from '@/platform/pages'
import { tellRefusal } from '@/platform/permissions'
import { pickImage, pickVideo, type PickedFile } from '@/platform/pickers'
import { upload } from '@/platform/transfer'
import type { ReplyEnvelope } from '@/types/reply'
import { getToken } from '../session'
import { followChange } from './changes'
import { answerOf, type CallOptions } from './reply'

/** Where a picked file goes: with a multipart form to an absolute address. */
export interface FileTarget {
  url: string
  /** The form's name for the file. */
  field: string
  form?: Record<string, string | number>
}

/** Explains a refused permission and answers whether it was one; a cancelled pick needs no word. */
export function showRefusal(failure: unknown): boolean {
  const { errMsg = '' } = failure as { errMsg?: string }
  const refused = errMsg.endsWith(':fail No Permission')
  if (refused) tellRefusal()
  return refused
}

/** What the member picked; nothing for a cancelled pick, and for one that failed, which has been explained. */
export async function picked<T>(pick: Promise<T>): Promise<T | undefined> {
  try {
    return await pick
  } catch (failure) {
    showRefusal(failure)
  }
}

/**
 * Stores a file that the member has picked. After each failure, for which `store` gives nothing, the member is asked
 * whether to try again: nobody has to pick it anew. `store` hands the options on to the request service. Where a film
 * `isOnlyHere`, and its page does not keep it, the question says that it would be lost.
 */
export async function untilStored<T>(
  store: (options: CallOptions) => Promise<T | undefined>,
  { signal, isOnlyHere }: { signal?: AbortSignal; isOnlyHere?: boolean } = {},
): Promise<T | undefined> {
  const left = untilLeft(signal)
  const ask = currentAsk(left)
  const session = getToken()
  let isOver = false
  const question = isOnlyHere
    ? { title: '上传失败', content: systemText('filmLost') }
    : { content: '上传失败' }
  const options = { showNoAnswer: false, onSessionLost: () => (isOver = true) }
  for (;;) {
    const stored = await unlessLeft(store(options), left)
    // What one member has sent must not be saved for the next.
    if (getToken() !== session) return
    if (stored || isOver || left.aborted) return stored
    if (!(await ask({ ...question, confirmText: systemText('retry') }))) return
  }
}

/** Lets the member pick a picture and sends it. Resolves with nothing when none was picked, or it was not stored. */
export function CHOOSEIMAGEREQUEST<T>(target: FileTarget) {
  return sendPicked<T>(pickImage({ from: ['album', 'camera'] }), target)
}

export function CHOOSEVIDEOREQUEST<T>(target: FileTarget) {
  return sendPicked<T>(pickVideo({ from: ['album', 'camera'] }), target)
}

async function sendPicked<T>(pick: Promise<PickedFile>, target: FileTarget) {
  const file = await picked(pick)
  if (!file) return
  const stored = untilStored(async (options) => {
    const reply = await CHOOSEMEDIASUCCESS<T>(file.path, target, options)
    return reply?.code === 0 ? reply : undefined
  }, file)
  return stored.finally(() => releaseFile(file.path))
}

export function CHOOSEMEDIASUCCESS<T>(
  file: string,
  { url, field, form = {} }: FileTarget,
  options?: CallOptions,
): Promise<ReplyEnvelope<T> | undefined> {
  const token = getToken()
  const fields = Object.entries(form).map(([name, value]): [string, string] => [name, String(value)])
  const headers: Record<string, string> = token ? { Authorization: token } : {}
  const sending = loading.following((onProgress) =>
    upload({ url, file, field, form: fields, headers, onProgress }),
  )
  return followChange(
    answerOf<T>(
      sending.then(({ text }) => text),
      { ...options, showLoading: false },
      { msg: '上传失败' },
    ),
  )
}

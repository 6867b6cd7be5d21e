import { whileAtStake } from '@/common/js/questions'
import { loadImageInfo } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { picked, untilStored } from '@/config/service/files'
import type { CallOptions } from '@/config/service/reply'
import { getUserId } from '@/config/session'
import type { CameraSide, MediaKind } from '@/platform/camera'
import { fileInfo, fileName, releaseFile } from '@/platform/files'
import { loading, toast } from '@/platform/notice'
import { untilLeft } from '@/platform/pages'
import { pickImage, pickVideo, type MediaSource, type PickedFile, type PickedVideo } from '@/platform/pickers'
import { upload as sendForm, type Upload } from '@/platform/transfer'
import type { UploadedFile, UploadSign } from '@/types/upload'

interface ChoiceOptions {
  sources?: MediaSource[]
  camera?: CameraSide
  /** "audio/*" lets the member pick a sound in place of a video. */
  accept?: string
  /** Keeps only the middle of a picture, as a square whose sides have at most so many pixels. */
  square?: number
  /** Gives up the pick and the upload. */
  signal?: AbortSignal
}

/** Lets the member pick a file, for pages that check or play it before they store it. Nothing when none was picked. */
export function chooseMedia(kind: 'video', options?: ChoiceOptions): Promise<PickedVideo | undefined>
export function chooseMedia(kind: MediaKind, options?: ChoiceOptions): Promise<PickedFile | undefined>
export function chooseMedia(
  kind: MediaKind,
  { sources: from = ['album', 'camera'], camera, accept, square, signal }: ChoiceOptions = {},
): Promise<PickedFile | undefined> {
  return picked<PickedFile>(
    kind === 'image' ? pickImage({ from, square, signal }) : pickVideo({ from, camera, accept, signal }),
  )
}

/** Lets the member pick a file and stores it. Nothing when the member cancelled or has been told of a failure. */
export async function chooseAndUpload(
  kind: MediaKind,
  options?: ChoiceOptions,
): Promise<UploadedFile | undefined> {
  // The member can leave while the phone still reads the file.
  const signal = untilLeft(options?.signal)
  const pick = await chooseMedia(kind, { ...options, signal })
  return pick && uploadPick(pick, kind, signal)
}

/** Stores a picked file that its page does not keep. */
export async function uploadPick(
  pick: PickedFile,
  kind: MediaKind,
  givenUp?: AbortSignal,
): Promise<UploadedFile | undefined> {
  const { path, isOnlyHere } = pick
  try {
    const storing = uploadMedia(pick, kind, givenUp, isOnlyHere)
    const stored = await whileAtStake(storing, { isOnlyHere, signal: givenUp })
    return stored && { ...stored, isOnlyHere }
  } finally {
    releaseFile(path)
  }
}

/** A file on this phone: one that was picked, or was recorded here and has no name of its own. */
interface OwnFile {
  path: string
  name?: string
}

const sent = new WeakMap<OwnFile, UploadedFile>()

/**
 * Stores a file, while the waiting indicator tells how far it is. Of a picture the size is read too. It ends without a word
 * when the member leaves the page. The same record is sent once, however often what it is for has to be saved.
 */
export async function uploadMedia(
  file: OwnFile,
  kind: MediaKind,
  givenUp?: AbortSignal,
  isOnlyHere?: boolean,
): Promise<UploadedFile | undefined> {
  const earlier = sent.get(file)
  if (earlier) return earlier
  const signal = untilLeft(givenUp)
  const { path } = file
  const name = fileName(file.name || path)
  const object = objectName(path, name)
  const url = await untilStored(
    (options) =>
      loading.following((onProgress) => store(path, object, { onProgress, signal }, options), signal),
    { signal, isOnlyHere },
  )
  if (!url) return
  const size = kind === 'image' ? await loadImageInfo(path) : {}
  if (!size) return void toast('上传失败')
  const stored = { url, name, ...size }
  sent.set(file, stored)
  return stored
}

type Following = Pick<Upload, 'onProgress' | 'signal'>

/** Gives the public address of the stored file. */
async function store(
  path: string,
  name: Promise<string>,
  following: Following,
  options: CallOptions,
): Promise<string | undefined> {
  const { cosSignUpload } = API.common
  const query = { fileName: await name }
  if (following.signal?.aborted) return
  const asking = { ...options, showLoading: false }
  const sign = await SERVICE.GETREQUEST<UploadSign>(cosSignUpload, query, asking)
  if (sign?.code !== 0 || !sign.data || following.signal?.aborted) return
  return cosPostUpload(sign.data, path, following)
}

/** The same content gets the same name, so the store keeps it once. */
async function objectName(path: string, name: string): Promise<string> {
  const extension = /\.[^.]*$/.exec(name)?.[0] ?? ''
  const { digest } = await fileInfo(path).catch(() => ({ digest: `${getUserId()}${Date.now()}` }))
  return digest + extension
}

/** Sends the form that the server signed, and gives the file's public address; nothing where that failed. */
async function cosPostUpload(
  sign: UploadSign,
  file: string,
  following: Following,
): Promise<string | undefined> {
  const { cosHost, cosKey, filePrefix } = sign
  const status = await sendForm({
    // The development server names itself with its scheme.
    url: cosHost.includes('://') ? cosHost : `https://${cosHost}`,
    file,
    field: 'file',
    form: [
      ['key', cosKey],
      ['policy', sign.policy],
      ['success_action_status', '200'],
      ['q-sign-algorithm', sign.qSignAlgorithm],
      ['q-ak', sign.qAk],
      ['q-key-time', sign.qKeyTime],
      ['q-signature', sign.qSignature],
    ],
    ...following,
  }).then(
    (reply) => reply.status,
    () => 0,
  )
  if (status !== 200 && status !== 204) return
  return filePrefix + encodeRfc3986(cosKey).replace(/%2F/g, '/')
}

/** `encodeURIComponent` leaves a few characters that the store signs in their encoded form. */
export function encodeRfc3986(text: string): string {
  return encodeURIComponent(text).replace(
    /[!'()*]/g,
    (character) => `%${character.charCodeAt(0).toString(16).toUpperCase()}`,
  )
}

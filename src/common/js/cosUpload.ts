import { loadImageInfo } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { showRefusal } from '@/config/service/files'
import { getUserId } from '@/config/session'
import { fileInfo, fileName, releaseFile } from '@/platform/files'
import { loading, toast } from '@/platform/notice'
import {
  pickImage,
  pickVideo,
  type MediaSource,
  type PickedImage,
  type PickedVideo,
} from '@/platform/pickers'
import { upload as sendForm } from '@/platform/transfer'
import type { UploadedFile, UploadSign } from '@/types/upload'

export { loadImageInfo as loadImageSize }

/** What the member picks: 1 a video, 2 a picture. */
interface Picks {
  1: PickedVideo
  2: { tempFiles: PickedImage[] }
}

/** A pick, or what a recorder gives. */
type Media = { tempFilePath: string; name?: string } | { tempFiles: { path: string; name?: string }[] }

type Camera = 'back' | 'front'

/**
 * Lets the member pick a file and stores it; with `upload` off the pick itself is handed over, for pages that check or
 * play it first. The promise settles when all has ended, with what the callback received, or with nothing when the
 * member cancelled or has been told of a failure.
 */
export function chooseAndUpload(
  kind?: keyof Picks,
  callback?: (file: UploadedFile) => void,
  sources?: MediaSource[],
  upload?: true,
  camera?: Camera,
): Promise<UploadedFile | undefined>
export function chooseAndUpload<Kind extends keyof Picks>(
  kind: Kind,
  callback: ((pick: Picks[Kind]) => void) | undefined,
  sources: MediaSource[] | undefined,
  upload: false,
  camera?: Camera,
): Promise<Picks[Kind] | undefined>
export async function chooseAndUpload(
  kind: keyof Picks = 1,
  callback?: (result: never) => void,
  sources: MediaSource[] = ['album', 'camera'],
  upload = true,
  camera: Camera = 'back',
): Promise<unknown> {
  const pick = await pickMedia(kind, sources, camera)
  if (!pick) return
  const result = upload ? await uploadMedia(pick, undefined, kind) : pick
  if (upload) releaseFile(pickedFile(pick)?.path ?? '')
  if (result) callback?.(result as never)
  return result
}

async function pickMedia(kind: keyof Picks, from: MediaSource[], camera: Camera) {
  try {
    return kind === 2
      ? await pickImage({ from, compressed: true })
      : await pickVideo({ from, camera, compressed: false })
  } catch (failure) {
    showRefusal(failure)
  }
}

function pickedFile(media: Media): { path: string; name?: string } | undefined {
  return 'tempFiles' in media ? media.tempFiles[0] : { path: media.tempFilePath, name: media.name }
}

/** Stores a local file. For a picture (kind 2) the size is read too. */
export async function uploadMedia(
  media: Media | undefined,
  callback?: (file: UploadedFile) => void,
  kind?: keyof Picks,
): Promise<UploadedFile | undefined> {
  const picked = media && pickedFile(media)
  if (!picked) return
  const name = fileName(picked.name || picked.path)
  const sign = await SERVICE.GETREQUEST<UploadSign>(API.common.cosSignUpload, {
    fileName: await objectName(picked.path, name),
  })
  if (sign?.code !== 0) return
  if (!sign.data) return showFailure()
  const url = await cosPostUpload({ ...sign.data, filePath: picked.path })
  if (!url) return
  const size = kind === 2 ? await loadImageInfo(picked.path) : {}
  if (!size) return showFailure()
  const file = { url, name, ...size }
  callback?.(file)
  return file
}

/** The same content gets the same name, so the store keeps it once. */
async function objectName(path: string, name: string): Promise<string> {
  const extension = /\.[^.]*$/.exec(name)?.[0] ?? ''
  const { digest } = await fileInfo(path).catch(() => ({ digest: `${getUserId()}${Date.now()}` }))
  return digest + extension
}

/** Sends the form that the server signed, and hands over the file's public address. A failure is shown and ends here. */
export async function cosPostUpload(
  sign: UploadSign & { filePath: string },
  callback?: (url: string) => void,
): Promise<string | undefined> {
  const { cosHost, cosKey, filePrefix, filePath } = sign
  loading.show()
  const status = await sendForm({
    // The development server names itself with its scheme.
    url: cosHost.includes('://') ? cosHost : `https://${cosHost}`,
    file: filePath,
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
  }).then(
    (reply) => reply.status,
    () => 0,
  )
  loading.hide()
  if (status !== 200 && status !== 204) return showFailure()
  const url = filePrefix + encodeRfc3986(cosKey).replaceAll('%2F', '/')
  callback?.(url)
  return url
}

function showFailure(): undefined {
  toast('上传失败')
}

/** `encodeURIComponent` leaves a few characters that the store signs in their encoded form. */
export function encodeRfc3986(text: string): string {
  return encodeURIComponent(text).replace(
    /[!'()*]/g,
    (character) => `%${character.charCodeAt(0).toString(16).toUpperCase()}`,
  )
}

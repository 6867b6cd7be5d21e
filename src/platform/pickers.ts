import type { CameraSide, MediaKind } from './camera'
import { ignoreDoubleTap } from './doubleTap'
import { localFile, releaseFile } from './files'
import { systemText } from './locale'
import { imageInfo, videoInfo, type VideoInfo } from './media'
import { loading, toast } from './notice'
import { unlessLeft, untilLeft } from './pages'
import { cameraAllowed } from './permissions'
import { loadPart } from './runtime'
import { inShell } from './shell'
import { system } from './system'

export type MediaSource = 'album' | 'camera'

/** A file that the member picked or recorded, under its address here and its own name. */
export interface PickedFile {
  path: string
  name: string
  /** It may have been recorded just now: then nobody else has it, not even the phone's album. */
  isOnlyHere?: boolean
}

export interface PickedVideo extends PickedFile, Required<VideoInfo> {}

/** A phone hands a file input's wish for the camera to its camera app; the browser of a computer has none. */
const hasCameraApp = inShell || 'capture' in HTMLInputElement.prototype || !navigator.mediaDevices

interface Choice {
  from: MediaSource[]
  /** Gives it up, as leaving the page does: a file that comes later is none. */
  signal?: AbortSignal
}

interface ImagePick extends Choice {
  /** Keeps the middle only, as a square whose sides have at most so many pixels. */
  square?: number
}

/**
 * One picture. Rejects with "chooseImage:fail No Permission" or, for a cancelled pick and for a picture that nobody could
 * see, "chooseImage:fail cancel". The member has read then what to choose.
 */
export async function pickImage({ from, square, signal }: ImagePick): Promise<PickedFile> {
  const left = untilLeft(signal)
  const { file: picked } = await pickFile('image', from, left)
  const file = await (square ? cutSquare(picked, square) : shrink(picked))
  const { path } = await opened('image', file, left, (path) => imageInfo(path).catch(() => undefined))
  return { path, name: file.name }
}

interface VideoPick extends Choice {
  camera?: CameraSide
  /** Kinds of files in place of videos, such as "audio/*" for a sound. */
  accept?: string
}

/**
 * One video, as it was recorded. Rejects like `pickImage`, beginning with "chooseVideo". What only this phone can't play passes.
 */
export async function pickVideo({ from, camera, accept, signal }: VideoPick): Promise<PickedVideo> {
  const left = untilLeft(signal)
  const { file, source } = await pickFile('video', from, left, camera, accept)
  const { path, info } = await opened('video', file, left, videoInfo)
  const { duration = 0, width = 0, height = 0 } = info
  const isOnlyHere = source !== 'album'
  return { path, name: file.name, isOnlyHere, duration, width, height }
}

const failure = (kind: MediaKind, reason: string) => ({
  errMsg: `${kind === 'image' ? 'chooseImage' : 'chooseVideo'}:fail ${reason}`,
})

/** Gives a file its address here, and what `read` finds out about it. */
async function opened<Info>(
  kind: MediaKind,
  file: File,
  left: AbortSignal,
  read: (path: string) => Promise<Info>,
): Promise<{ path: string; info: NonNullable<Info> }> {
  const path = localFile(file, file.name)
  const info = file.size ? await loading.during(read(path), '', left) : undefined
  if (info && !left.aborted) return { path, info }
  releaseFile(path)
  if (!left.aborted) toast(systemText(kind === 'image' ? 'pictureUnreadable' : 'fileEmpty'))
  throw failure(kind, 'cancel')
}

/** Browsers of phones don't tell the source where they have offered both. */
async function pickFile(
  kind: MediaKind,
  from: MediaSource[],
  left: AbortSignal,
  side: CameraSide = 'back',
  accept = `${kind}/*`,
): Promise<{ file: File; source?: MediaSource }> {
  const choose = async (sources: MediaSource[]) => {
    const { chooseSource } = await loadPart(import('./sourceSheet'))
    const source = left.aborted ? undefined : await chooseSource(sources, left)
    if (!source) throw failure(kind, 'cancel')
    return source
  }

  let source = from.length === 1 ? from[0] : undefined
  // Browsers of phones offer both sources themselves, the web view of Android and computers only the album.
  if (!source && (inShell ? system().os === 'android' : !hasCameraApp)) source = await choose(from)
  if (source === 'camera' && inShell && !(await cameraAllowed())) throw failure(kind, 'No Permission')

  if (source === 'camera' && !hasCameraApp) {
    const files = Promise.all([import('./camera'), import('./CameraView.vue')])
    const [{ openCamera, showCamera }, { default: view }] = await loadPart(files)
    const stream = await loading.during(openCamera(kind, side))
    if (stream === 'refused') throw failure(kind, 'No Permission')
    if (stream) {
      const file = await showCamera<File>(view, { stream, kind, mirrored: side === 'front' }, left)
      if (!file) throw failure(kind, 'cancel')
      return { file, source }
    }
  }

  // A file input opens only right after a tap, and a permission prompt or a request may have used that up.
  if (!isTapFresh()) source = await choose(source ? [source] : from)
  const file = await openFileInput(accept, left, source === 'camera' ? side : undefined)
  if (!file) throw failure(kind, 'cancel')
  return { file, source }
}

let lastTap = 0
addEventListener('click', () => (lastTap = Date.now()), true)

/** Older iPhones don't tell. */
function isTapFresh(): boolean {
  return navigator.userActivation?.isActive ?? Date.now() - lastTap < 500
}

async function openFileInput(
  accept: string,
  left: AbortSignal,
  camera?: CameraSide,
): Promise<File | undefined> {
  if (left.aborted) return
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  input.hidden = true
  if (camera) input.setAttribute('capture', camera === 'front' ? 'user' : 'environment')
  document.body.append(input)
  const picking = new Promise<File | undefined>((resolve) => {
    input.onchange = () => resolve(input.files?.[0])
    // Older phones tell nothing of a cancelled pick, which ends with its page then. A touch is no sign of one: the phone may
    // only be slow to open its picker.
    input.oncancel = () => resolve(undefined)
  })
  input.click()
  ignoreDoubleTap()
  return unlessLeft(picking, left).finally(() => input.remove())
}

const LONGEST_SIDE = 2048

/** A photo straight from a camera is many times larger than any use of it here. */
async function shrink(file: File): Promise<File> {
  if (file.type !== 'image/jpeg') return file
  const smaller = await drawAnew(file, ({ width, height }) => {
    const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
    return { part: [0, 0, width, height], size: [Math.round(width * scale), Math.round(height * scale)] }
  })
  return smaller.size < file.size ? smaller : file
}

function cutSquare(file: File, longest: number): Promise<File> {
  return drawAnew(file, ({ width, height }) => {
    const side = Math.min(width, height)
    const size = Math.min(side, longest)
    return { part: [(width - side) / 2, (height - side) / 2, side, side], size: [size, size] }
  })
}

interface Cut {
  part: [x: number, y: number, width: number, height: number]
  size: [width: number, height: number]
}

/** A part of a picture in another size. One that the browser cannot read stays as it is. */
async function drawAnew(file: File, cutOf: (picture: ImageBitmap) => Cut): Promise<File> {
  let bitmap: ImageBitmap
  try {
    bitmap = await createImageBitmap(file)
  } catch {
    return file
  }
  const { part, size } = cutOf(bitmap)
  const canvas = document.createElement('canvas')
  ;[canvas.width, canvas.height] = size
  canvas.getContext('2d')?.drawImage(bitmap, ...part, 0, 0, ...size)
  const drawn = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, file.type, 0.8))
  return drawn ? new File([drawn], file.name, { type: drawn.type }) : file
}

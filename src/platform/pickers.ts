import type { CameraSide, MediaKind } from './camera'
import { localFile } from './files'
import { videoInfo, type VideoInfo } from './media'
import { loading } from './notice'
import { cameraAllowed } from './permissions'
import { loadPart } from './runtime'
import { inShell } from './shell'
import { system } from './system'

export type MediaSource = 'album' | 'camera'

/** A file that the member picked or recorded, under its address here and its own name. */
export interface PickedFile {
  path: string
  name: string
  size: number
}

export interface PickedVideo extends PickedFile, Required<VideoInfo> {}

/** A phone hands a file input's wish for the camera to its camera app; the browser of a computer has none. */
const hasCameraApp = inShell || 'capture' in HTMLInputElement.prototype || !navigator.mediaDevices

interface ImagePick {
  from: MediaSource[]
  compressed: boolean
  /** Keeps the middle only, as a square whose sides have at most so many pixels. */
  square?: number
}

/** One picture. Rejects with "chooseImage:fail No Permission" or, for a cancelled pick, "chooseImage:fail cancel". */
export async function pickImage({ from, compressed, square }: ImagePick): Promise<PickedFile> {
  const picked = await pickFile('image', from)
  const file = square ? await cutSquare(picked, square) : compressed ? await shrink(picked) : picked
  return { path: localFile(file, file.name), name: file.name, size: file.size }
}

interface VideoPick {
  from: MediaSource[]
  camera?: CameraSide
  /** Kinds of files in place of videos, such as "audio/*" for a sound. */
  accept?: string
}

/** One video, as it was recorded. Rejects like `pickImage`, beginning with "chooseVideo". */
export async function pickVideo({ from, camera, accept }: VideoPick): Promise<PickedVideo> {
  const file = await pickFile('video', from, camera, accept)
  const path = localFile(file, file.name)
  const { duration = 0, width = 0, height = 0 } = await loading.during(videoInfo(path))
  return { path, name: file.name, size: file.size, duration, width, height }
}

async function pickFile(
  kind: MediaKind,
  from: MediaSource[],
  side: CameraSide = 'back',
  accept = `${kind}/*`,
): Promise<File> {
  const failure = (reason: string) => ({
    errMsg: `${kind === 'image' ? 'chooseImage' : 'chooseVideo'}:fail ${reason}`,
  })
  const choose = async (sources: MediaSource[]) => {
    const { chooseSource } = await loadPart(import('./sourceSheet'))
    const source = await chooseSource(sources)
    if (!source) throw failure('cancel')
    return source
  }

  let source = from.length === 1 ? from[0] : undefined
  // Browsers of phones offer both sources themselves, the web view of Android and computers only the album.
  if (!source && (inShell ? system().os === 'android' : !hasCameraApp)) source = await choose(from)
  if (source === 'camera' && inShell && !(await cameraAllowed())) throw failure('No Permission')

  if (source === 'camera' && !hasCameraApp) {
    const files = Promise.all([import('./camera'), import('./CameraView.vue')])
    const [{ openCamera, showCamera }, { default: view }] = await loadPart(files)
    const stream = await loading.during(openCamera(kind, side))
    if (stream === 'refused') throw failure('No Permission')
    if (stream) {
      const file = await showCamera<File>(view, { stream, kind, mirrored: side === 'front' })
      if (!file) throw failure('cancel')
      return file
    }
  }

  // A file input opens only right after a tap, and a permission prompt or a request may have used that up.
  if (!isTapFresh()) source = await choose(source ? [source] : from)
  const file = await openFileInput(accept, source === 'camera' ? side : undefined)
  if (!file) throw failure('cancel')
  return file
}

let lastTap = 0
addEventListener('click', () => (lastTap = Date.now()), true)

/** Older iPhones don't tell. */
function isTapFresh(): boolean {
  return navigator.userActivation?.isActive ?? Date.now() - lastTap < 500
}

const OPENING = 1500
const CLOSING = 1000

function openFileInput(accept: string, camera?: CameraSide): Promise<File | undefined> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  input.hidden = true
  if (camera) input.setAttribute('capture', camera === 'front' ? 'user' : 'environment')
  document.body.append(input)
  return new Promise<File | undefined>((resolve) => {
    input.onchange = () => resolve(input.files?.[0])
    input.oncancel = () => resolve(undefined)
    // Older phones tell nothing of a cancelled pick. Who touches the page again has left the picker, or never saw one.
    const onTouch = () => setTimeout(resolve, CLOSING, undefined)
    setTimeout(() => addEventListener('pointerdown', onTouch, { once: true }), OPENING)
    input.click()
  }).finally(() => input.remove())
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

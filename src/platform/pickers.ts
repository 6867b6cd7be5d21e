import { localFile } from './files'
import { videoInfo } from './media'
import { cameraAllowed } from './permissions'
import { inShell } from './shell'
import { system } from './system'

export type MediaSource = 'album' | 'camera'

export interface PickedImage {
  path: string
  name: string
  size: number
}

export interface PickedVideo {
  tempFilePath: string
  name: string
  /** Seconds. */
  duration: number
  width: number
  height: number
  size: number
}

/** One picture. Rejects with "chooseImage:fail No Permission" or, for a cancelled pick, "chooseImage:fail cancel". */
export async function pickImage(pick: {
  from: MediaSource[]
  compressed: boolean
}): Promise<{ tempFiles: PickedImage[] }> {
  const picked = await pickFile('chooseImage', 'image/*', pick.from)
  const file = pick.compressed ? await shrink(picked) : picked
  return { tempFiles: [{ path: localFile(file, file.name), name: file.name, size: file.size }] }
}

/** One video, as it was recorded. Rejects like `pickImage`, beginning with "chooseVideo". */
export async function pickVideo(pick: {
  from: MediaSource[]
  camera: 'back' | 'front'
  compressed: false
}): Promise<PickedVideo> {
  const file = await pickFile('chooseVideo', 'video/*', pick.from, pick.camera)
  const tempFilePath = localFile(file, file.name)
  const { duration = 0, width = 0, height = 0 } = await videoInfo(tempFilePath)
  return { tempFilePath, name: file.name, duration, width, height, size: file.size }
}

async function pickFile(action: string, accept: string, from: MediaSource[], camera = 'back'): Promise<File> {
  const choose = async (sources: MediaSource[]) => {
    const { chooseSource } = await import('./sourceSheet')
    const source = await chooseSource(sources)
    if (!source) throw { errMsg: `${action}:fail cancel` }
    return source
  }

  let source = from.length === 1 ? from[0] : undefined
  // Browsers and iPhones offer both sources themselves, the web view of Android only the album.
  if (!source && inShell && system().os === 'android') source = await choose(from)
  if (source === 'camera' && inShell && !(await cameraAllowed()))
    throw { errMsg: `${action}:fail No Permission` }
  // A file input opens only right after a tap, and a permission prompt or a request may have used that up.
  if (navigator.userActivation?.isActive === false) source = await choose(source ? [source] : from)

  const file = await openFileInput(accept, source === 'camera' ? camera : undefined)
  if (!file) throw { errMsg: `${action}:fail cancel` }
  return file
}

function openFileInput(accept: string, camera?: string): Promise<File | undefined> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  input.hidden = true
  if (camera) input.setAttribute('capture', camera === 'front' ? 'user' : 'environment')
  document.body.append(input)
  return new Promise<File | undefined>((resolve) => {
    input.onchange = () => resolve(input.files?.[0])
    input.oncancel = () => resolve(undefined)
    input.click()
  }).finally(() => input.remove())
}

const LONGEST_SIDE = 2048

/** A photo straight from a camera is many times larger than any use of it here. */
async function shrink(file: File): Promise<File> {
  if (file.type !== 'image/jpeg') return file
  let bitmap: ImageBitmap
  try {
    bitmap = await createImageBitmap(file)
  } catch {
    return file
  }
  const scale = Math.min(1, LONGEST_SIDE / Math.max(bitmap.width, bitmap.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(bitmap.width * scale)
  canvas.height = Math.round(bitmap.height * scale)
  canvas.getContext('2d')?.drawImage(bitmap, 0, 0, canvas.width, canvas.height)
  const smaller = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.8))
  return smaller && smaller.size < file.size ? new File([smaller], file.name, { type: smaller.type }) : file
}

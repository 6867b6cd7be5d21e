import { dataUrl, fileName, fileOf } from './files'
import { phoneUri } from './phoneFiles'
import { inShell } from './shell'

const ALBUM = 'Quvimora'

/**
 * Saves a local file to the phone's photo album; a browser downloads it. A refused permission rejects with
 * "saveToAlbum:fail No Permission".
 */
export async function saveToAlbum(path: string, kind: 'video' | 'image'): Promise<void> {
  if (!inShell) return offerFile(path)
  const { Media } = await import('@capacitor-community/media')
  const file = { path: path.startsWith('blob:') ? await dataUrl(await fileOf(path)) : phoneUri(path) }
  try {
    const target = { ...file, albumIdentifier: await androidAlbum() }
    await (kind === 'video' ? Media.saveVideo(target) : Media.savePhoto(target))
  } catch (error) {
    const { code, message } = error as { code?: string; message?: string }
    throw { errMsg: `saveToAlbum:fail ${code === 'accessDenied' ? 'No Permission' : message}` }
  }
}

/** Android keeps an app's pictures in an album of its own; an iPhone adds them to all others. */
async function androidAlbum(): Promise<string | undefined> {
  const { Capacitor } = await import('@capacitor/core')
  if (Capacitor.getPlatform() !== 'android') return undefined
  const { Media } = await import('@capacitor-community/media')
  await Media.createAlbum({ name: ALBUM }).catch(() => 'there already')
  const { path } = await Media.getAlbumsPath()
  return `${path}/${ALBUM}`
}

function offerFile(path: string): void {
  const link = document.createElement('a')
  link.href = path
  link.download = fileName(path)
  link.click()
}

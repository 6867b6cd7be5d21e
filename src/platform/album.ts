import { fileName, fileOf } from './files'
import { ask } from './permissions'
import { phoneUri, writeToPhone } from './phoneFiles'
import { inShell } from './shell'
import { system } from './system'

/**
 * Saves a local file to the phone's photo album; a browser downloads it. A refused permission rejects with
 * "saveToAlbum:fail No Permission".
 */
export async function saveToAlbum(path: string, kind: 'video' | 'image'): Promise<void> {
  if (!inShell) return offerFile(path)
  const file = path.startsWith('blob:')
    ? await writeToPhone(await fileOf(path), fileName(path))
    : phoneUri(path)
  try {
    await (system().os === 'android' ? saveOnAndroid(file, kind) : saveOnIphone(file, kind))
  } catch (error) {
    const { code, message } = error as { code?: string; message?: string }
    throw { errMsg: `saveToAlbum:fail ${code === DENIED ? 'No Permission' : message}` }
  }
}

/** As an iPhone calls it. */
const DENIED = 'accessDenied'

async function saveOnIphone(path: string, kind: 'video' | 'image'): Promise<void> {
  const { Media } = await import('@capacitor-community/media')
  await (kind === 'video' ? Media.saveVideo({ path }) : Media.savePhoto({ path }))
}

/** Up to Android 9 the member is asked first. */
async function saveOnAndroid(path: string, kind: 'video' | 'image'): Promise<void> {
  const { Album } = await import('./androidAlbum')
  let { album } = await Album.checkPermissions()
  if (album !== 'granted') {
    const request = () => Album.requestPermissions()
    ;({ album } = await ask(['android.permission.WRITE_EXTERNAL_STORAGE'], request))
  }
  if (album !== 'granted') throw { code: DENIED }
  await Album.save({ path, kind })
}

function offerFile(path: string): void {
  const link = document.createElement('a')
  link.href = path
  link.download = fileName(path)
  link.click()
}

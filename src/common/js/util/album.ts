import { showRefusal } from '@/config/service/files'
import { SHOWMESSAGEINFO } from '@/config/service/reply'
import { saveToAlbum as saveToPhone } from '@/platform/album'
import { isLocal, releaseFile } from '@/platform/files'
import { systemText } from '@/platform/locale'
import { download } from '@/platform/transfer'
import { getMediaType } from './conveniences'
import { getCopy } from './mediaCache'

/** A browser may still read a file when it has already been told to save it. */
const RELEASED_AFTER = 60_000

/**
 * Saves a picture or video to the phone's album, a remote one after its download, whose progress comes in whole
 * percentages. Answers whether it is saved; the member has been told why not.
 */
export async function saveToAlbum(
  source: string,
  { onProgress }: { onProgress?: (percent: number) => void } = {},
): Promise<boolean> {
  const kind = isVideo(source) ? 'video' : 'image'
  let passing = ''
  try {
    const kept = isLocal(source) ? source : await getCopy(source, kind, onProgress)
    if (!kept) passing = await downloaded(source, onProgress)
    await saveToPhone(kept ?? passing, kind)
    return true
  } catch (failure) {
    const text = systemText('saveFailed')
    if (!showRefusal(failure)) SHOWMESSAGEINFO({ msg: text, msgEn: text, ...(failure as object) })
    return false
  } finally {
    if (passing) setTimeout(releaseFile, RELEASED_AFTER, passing)
  }
}

async function downloaded(url: string, onProgress?: (percent: number) => void): Promise<string> {
  const { ok, path } = await download({ url, onProgress })
  if (ok) return path
  releaseFile(path)
  throw { errMsg: 'download:fail refused' }
}

function isVideo(path: string): boolean {
  const extension = /\.[^./]*$/.exec(path.replace(/\?.*/, ''))?.[0]
  return extension !== undefined && getMediaType(extension) === 'VIDEO'
}

import { showRefusal } from '@/config/service/files'
import { SHOWMESSAGEINFO } from '@/config/service/reply'
import { saveToAlbum as saveToPhone } from '@/platform/album'
import { systemText } from '@/platform/locale'
import { getMediaType } from './conveniences'
import { fetchMedia } from './fetchedMedia'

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
  try {
    const { path, release } = await fetchMedia(source, kind, onProgress)
    await saveToPhone(path, kind).finally(() => setTimeout(release, RELEASED_AFTER))
    return true
  } catch (failure) {
    const text = systemText('saveFailed')
    if (!showRefusal(failure)) SHOWMESSAGEINFO({ msg: text, msgEn: text, ...(failure as object) })
    return false
  }
}

function isVideo(path: string): boolean {
  const extension = /\.[^./]*$/.exec(path.replace(/\?.*/, ''))?.[0]
  return extension !== undefined && getMediaType(extension) === 'VIDEO'
}

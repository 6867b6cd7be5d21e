import type { MediaKind } from '@/platform/fileCache'
import { isLocal, releaseFile } from '@/platform/files'
import { download } from '@/platform/transfer'
import { getCopy, releaseCopy } from './mediaCache'

/**
 * A picture or video as a file on this phone, which is there until `release`. Whole percentages tell how far a remote one
 * is. Rejects where it cannot be had: on the website that takes a host that allows it.
 */
export async function fetchMedia(
  source: string,
  kind: MediaKind,
  onProgress?: (percent: number) => void,
): Promise<{ path: string; release: () => void }> {
  if (isLocal(source)) return { path: source, release: () => {} }
  const kept = await getCopy(source, kind, onProgress)
  if (kept) return { path: kept, release: () => releaseCopy(kept) }
  const { ok, path } = await download({ url: source, onProgress })
  const release = () => releaseFile(path)
  if (ok) return { path, release }
  release()
  throw { errMsg: 'download:fail refused' }
}

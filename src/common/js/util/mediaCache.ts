import { FileCache, type MediaKind } from '@/platform/fileCache'
import { md5 } from '@/platform/files'

// Marked so that pages without remote media need not load it.
const cache = /* @__PURE__ */ new FileCache()

/** The name of a remote file's local copy; it keeps the file's extension. '' when it has none. */
export async function getCacheFileName(address: string): Promise<string> {
  if (!address) return ''
  const digest = await md5(address).catch(() => '')
  return digest && `${digest}-${address.slice(address.lastIndexOf('/') + 1)}`
}

/** The address to show for a remote file: that of its local copy, or the remote one as long as there is none. */
export async function getCachedFileUrl(address: string, kind: MediaKind = 'video'): Promise<string> {
  const name = await getCacheFileName(address)
  return name ? cache.checkFileToGetUrl(address, name, kind) : address
}

export const getCachedVideoUrl = (address: string) => getCachedFileUrl(address, 'video')
export const getCachedImageUrl = (address: string) => getCachedFileUrl(address, 'image')

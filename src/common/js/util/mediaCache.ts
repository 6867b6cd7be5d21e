import { onScopeDispose, shallowRef } from 'vue'
import { md5 } from '@/platform/digest'
import { FileCache, type MediaKind } from '@/platform/fileCache'

// Marked so that pages without remote media need not load it.
const cache = /* @__PURE__ */ new FileCache()

/** The name of a remote file's local copy; it keeps the file's extension. '' when there is no file. */
export function getCacheFileName(address: string): string {
  return address && `${md5(address)}-${address.slice(address.lastIndexOf('/') + 1)}`
}

/** The address to show for a remote file: that of its local copy, or the remote one as long as there is none. */
async function getCachedFileUrl(address: string, kind: MediaKind): Promise<string> {
  return address && cache.checkFileToGetUrl(address, getCacheFileName(address), kind)
}

/** The local copy of a remote file; in a browser only one that is there already. */
export const getCopy = (address: string, kind: MediaKind, onProgress?: (percent: number) => void) =>
  cache.getCopy(address, getCacheFileName(address), kind, onProgress)

export const getCachedVideoUrl = (address: string) => getCachedFileUrl(address, 'video')
export const getCachedImageUrl = (address: string) => getCachedFileUrl(address, 'image')

/** For whoever shows an address no longer that one of the above has given: until then a browser holds its copy in memory. */
export const releaseCopy = (address: string) => cache.release(address)

/**
 * What a component shows of remote media, found by one of the above. The copies are released once it shows others, or has
 * ended.
 */
export function useCopies(find: (address: string) => Promise<string>) {
  const found = shallowRef<string[]>([])
  let asked: string[] = []

  function change(next: string[]) {
    const before = found.value
    found.value = next
    before.forEach(releaseCopy)
  }

  /** Answers false when something else, or nothing, is to be shown by then. */
  async function show(...addresses: string[]): Promise<boolean> {
    asked = addresses
    const copies = await Promise.all(addresses.map(find))
    const isWanted = asked === addresses
    if (isWanted) change(copies)
    else copies.forEach(releaseCopy)
    return isWanted
  }

  function clear() {
    asked = []
    change([])
  }
  onScopeDispose(clear)

  return { found, show, clear }
}

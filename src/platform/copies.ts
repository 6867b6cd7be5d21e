import { fileName, localFile, releaseFile } from './files'

/** Where local copies of remote media lie: by kind, and under `temp` what a download left. */
export type CopyFolder = 'video' | 'image' | 'temp'

export interface Copies {
  /** The address of a copy, which stays in memory until `release` has been called as often as this. */
  find(folder: CopyFolder, name: string): Promise<string | undefined>
  release(address: string): void
  /**
   * Answers how many bytes more there are. Whole percentages come from the phone app alone: a browser's saves do without.
   */
  add(folder: CopyFolder, name: string, url: string, onProgress?: (percent: number) => void): Promise<number>
  /** The oldest first. */
  list(folder: CopyFolder): Promise<{ size: number; remove(): Promise<unknown> }[]>
}

/** One address for each copy that is shown, however often: every address holds its file in memory. */
const shown = new Map<string, { address: string; times: number }>()

/** Opened once: every picture of a list looks for its copy. */
const folders = new Map<CopyFolder, Promise<Cache>>()

function open(folder: CopyFolder): Promise<Cache> {
  const opened = folders.get(folder) ?? caches.open(folder)
  folders.set(folder, opened)
  return opened
}

export const browserCopies: Copies = {
  async find(folder, name) {
    const file = shown.has(name) ? undefined : await (await (await open(folder)).match(`/${name}`))?.blob()
    // Somebody else can have found it meanwhile.
    const copy = shown.get(name) ?? (file && { address: localFile(file, name), times: 0 })
    if (!copy) return undefined
    copy.times += 1
    shown.set(name, copy)
    return copy.address
  },
  release(address) {
    const name = fileName(address)
    const copy = shown.get(name)
    if (copy?.address !== address) return
    copy.times -= 1
    if (copy.times > 0) return
    shown.delete(name)
    releaseFile(address)
  },
  async add(folder, name, url) {
    // The page has just shown the file, so most often this is no second transfer.
    const reply = await fetch(url, { cache: 'force-cache', priority: 'low' })
    if (!reply.ok) return 0
    const file = await reply.blob()
    const headers = { 'content-type': file.type, 'content-length': String(file.size) }
    await (await open(folder)).put(`/${name}`, new Response(file, { headers }))
    return file.size
  },
  async list(folder) {
    const cache = await open(folder)
    const files = []
    // One after the other: a look at thousands at once would hold up whoever scrolls.
    for (const key of await cache.keys()) {
      const size = Number((await cache.match(key))?.headers.get('content-length'))
      files.push({ size, remove: () => cache.delete(key) })
    }
    return files
  },
}

import { localFile, releaseFile } from './files'

/** Where local copies of remote media lie: by kind, and under `temp` what a download left. */
export type CopyFolder = 'video' | 'image' | 'temp'

export interface Copies {
  find(folder: CopyFolder, name: string): Promise<string | undefined>
  /** Whole percentages come from the phone app alone: a browser's saves do without. */
  add(folder: CopyFolder, name: string, url: string, onProgress?: (percent: number) => void): Promise<void>
  /** The oldest first. */
  list(folder: CopyFolder): Promise<{ size: number; remove(): Promise<unknown> }[]>
}

/** One address for each copy that was asked for, however often: every address holds its file in memory. */
const addresses = new Map<string, string>()

/** Opened once: every picture of a list looks for its copy. */
const folders = new Map<CopyFolder, Promise<Cache>>()

function open(folder: CopyFolder): Promise<Cache> {
  const opened = folders.get(folder) ?? caches.open(folder)
  folders.set(folder, opened)
  return opened
}

export const browserCopies: Copies = {
  async find(folder, name) {
    const known = addresses.get(name)
    if (known) return known
    const reply = await (await open(folder)).match(`/${name}`)
    if (!reply) return undefined
    const address = localFile(await reply.blob(), name)
    addresses.set(name, address)
    return address
  },
  async add(folder, name, url) {
    // The page has just shown the file, so most often this is no second transfer.
    const reply = await fetch(url, { cache: 'force-cache', priority: 'low' })
    if (!reply.ok) return
    const file = await reply.blob()
    const headers = { 'content-type': file.type, 'content-length': String(file.size) }
    await (await open(folder)).put(`/${name}`, new Response(file, { headers }))
  },
  async list(folder) {
    const cache = await open(folder)
    const keys = await cache.keys()
    return Promise.all(
      keys.map(async (key) => ({
        size: Number((await cache.match(key))?.headers.get('content-length')),
        remove: () => {
          const name = key.url.slice(key.url.lastIndexOf('/') + 1)
          releaseFile(addresses.get(name) ?? '')
          addresses.delete(name)
          return cache.delete(key)
        },
      })),
    )
  },
}

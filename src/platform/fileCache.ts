import { browserCopies, type Copies, type CopyFolder } from './copies'
import { phoneCopies } from './phoneFiles'
import { inShell } from './shell'
import { sleep } from './sleep'
import { getStorageValue, setStorageValue } from './storage'

export type MediaKind = 'video' | 'image'
type Percents = (percent: number) => void

const FOLDERS: CopyFolder[] = ['video', 'image', 'temp']
const MEGABYTE = 1024 * 1024
const LIMITS = { video: 500 * MEGABYTE, image: 200 * MEGABYTE }
const ALL_COPIES = LIMITS.video + LIMITS.image
/** What stays of it once it is reached, so that there is room for many more before the next look at all copies. */
const KEPT = 0.8

/** Absent where a browser keeps no copies, as on a page without https. */
const copies: Copies | undefined = inShell ? phoneCopies : 'caches' in globalThis ? browserCopies : undefined

const asked = new Set<string>()
let queue: Promise<unknown> = Promise.resolve()

/** Local copies of remote pictures and videos, so that what was seen once starts at once and costs no traffic again. */
export class FileCache {
  /** The address to show: the copy's, else the remote one, while a copy is fetched for the next time. */
  async checkFileToGetUrl(url: string, cacheName: string, kind: MediaKind = 'video'): Promise<string> {
    if (!copies) return url
    const name = nameOfCopy(cacheName)
    const copy = await copies.find(kind, name).catch(() => undefined)
    if (copy) return copy
    copyLater(copies, kind, name, url)
    return url
  }

  /**
   * The copy itself, to hand on. The phone app first fetches one that is missing, or it would load the same file once
   * to save it and once to keep it; a browser remembers by itself what it has just loaded.
   */
  async getCopy(
    url: string,
    cacheName: string,
    kind: MediaKind,
    onProgress?: Percents,
  ): Promise<string | undefined> {
    if (!copies) return
    const name = nameOfCopy(cacheName)
    if (inShell) await addCopy(copies, kind, name, url, onProgress)
    return copies.find(kind, name).catch(() => undefined)
  }

  /** For whoever shows an address no longer that this has answered. */
  release(address: string): void {
    copies?.release(address)
  }

  /** Bytes of a folder; without a name, of all under the root but the excluded ones. */
  async getFolderSize(folder: string, root?: string, excluded?: string[]): Promise<number> {
    const files = await listFolders(folder, root, excluded)
    await measureRoom()
    return sizeOf(files)
  }

  async clearDirectory(folder: string, root?: string, excluded?: string[]): Promise<boolean> {
    try {
      await Promise.all((await listFolders(folder, root, excluded)).map((file) => file.remove()))
      await listFolders(folder, root, excluded)
      await measureRoom()
      return true
    } catch {
      return false
    }
  }

  formatBytes(bytes: number): string {
    const units = ['B', 'KB', 'MB', 'GB']
    const unit = Math.min(units.length - 1, Math.floor(Math.log2(Math.max(bytes, 1)) / 10))
    return `${Number((bytes / 1024 ** unit).toFixed(1))} ${units[unit]}`
  }

  /** No system tells a web view the size of the phone; this is the share that the app may use. */
  getFileSystemSize(): number {
    return room().size
  }

  getFileSystemFreeSize(): number {
    return room().free
  }
}

const ROOM = 'fileRoom'

/** As last measured, if need be by an earlier run of the app: pages ask for it without waiting. */
function room(): { size: number; free: number } {
  return (getStorageValue(ROOM) || { size: ALL_COPIES, free: ALL_COPIES }) as { size: number; free: number }
}

async function measureRoom(): Promise<void> {
  const estimate = await navigator.storage?.estimate?.().catch(() => undefined)
  // Older iPhones tell nothing; there the room is what copies may take.
  const { quota: size = ALL_COPIES, usage = 0 } = estimate ?? {}
  // The phone app keeps its copies outside of what the web view counts.
  const copied = inShell || size === ALL_COPIES ? Object.values(sums()).reduce((sum, one) => sum + one, 0) : 0
  setStorageValue(ROOM, { size, free: Math.max(0, size - usage - copied) })
}

const SUMS = 'copiedBytes'

/** The bytes in each folder as far as they are known: after weeks it takes long to look at all copies. */
const sums = () => (getStorageValue(SUMS) || {}) as Partial<Record<CopyFolder, number>>
const keepSum = (folder: CopyFolder, sum: number) => setStorageValue(SUMS, { ...sums(), [folder]: sum })

async function list(folder: CopyFolder) {
  const files = (await copies?.list(folder)) ?? []
  keepSum(folder, sizeOf(files))
  return files
}

async function listFolders(folder: string, root = '', excluded: string[] = []) {
  const names = FOLDERS.filter((name) => (root && !folder ? !excluded.includes(name) : name === folder))
  return (await Promise.all(names.map(list))).flat()
}

const sizeOf = (files: { size: number }[]) => files.reduce((sum, { size }) => sum + size, 0)

const nameOfCopy = (cacheName: string) => cacheName.replace(/\?.*/, '').replace(/[^\w.-]/g, '_')

/** The line belongs to the page's own pictures first, and to a video for as long as it plays. */
async function pause(): Promise<void> {
  do await sleep(1000)
  while ([...document.querySelectorAll('video')].some(({ paused }) => !paused))
}

/** One at a time and with pauses. */
function copyLater(copies: Copies, kind: MediaKind, name: string, url: string): void {
  if (asked.has(name)) return
  asked.add(name)
  queue = queue
    .then(pause)
    .then(() => addCopy(copies, kind, name, url))
    .catch((error: unknown) => console.debug('No copy of', url, error))
}

async function addCopy(
  copies: Copies,
  kind: MediaKind,
  ...file: [name: string, url: string, onProgress?: Percents]
) {
  const added = await copies.add(kind, ...file)
  const known = sums()[kind]
  if (known === undefined || known + added > LIMITS[kind]) await dropOldest(kind)
  else keepSum(kind, known + added)
  await measureRoom()
}

/** The newest stays, however large it is: the member may be about to save it. */
async function dropOldest(kind: MediaKind): Promise<void> {
  const files = await list(kind)
  let size = sizeOf(files)
  if (size <= LIMITS[kind]) return
  for (const file of files.slice(0, -1)) {
    if (size <= LIMITS[kind] * KEPT) break
    // Another copy that came at the same time may have taken its place already.
    await file.remove().catch((error: unknown) => console.debug('No old copy to remove', error))
    size -= file.size
  }
  keepSum(kind, size)
}

import type { Copies, CopyFolder } from './copies'
import { dataUrl, plainName } from './files'
import { networkTimeout, transportFailure } from './http'

/**
 * The phone app's files lie where the system may clear them when the phone fills up: copies of media by kind, and
 * under `temp` what was downloaded for one use.
 */
const ROOT = 'media'

let opened: ReturnType<typeof openFolders> | undefined

async function openFolders() {
  const { Capacitor } = await import('@capacitor/core')
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const place = (path: string) => ({ directory: Directory.Cache, path: `${ROOT}/${path}` })
  await Filesystem.rmdir({ ...place('temp'), recursive: true }).catch(() => 'nothing left over')
  for (const folder of ['video', 'image', 'temp']) {
    await Filesystem.mkdir({ ...place(folder), recursive: true }).catch(() => 'there already')
  }
  return { Filesystem, place, addressOf: (uri: string) => Capacitor.convertFileSrc(uri) }
}

/** The system's own name of a file that the shell serves to the app's pages. */
export function phoneUri(path: string): string {
  return path.replace(/^.*\/_capacitor_file_/, 'file://')
}

/** Downloads past the web view, which reaches only the hosts that allow it. */
export async function downloadToPhone(
  url: string,
  name: string,
  onProgress?: (percent: number) => void,
): Promise<{ ok: boolean; path: string }> {
  const progress = await hearProgress(url, onProgress)
  try {
    const file = await fetchFile(url, name)
    if (!file) return { ok: false, path: '' }
    onProgress?.(100)
    const { Filesystem, addressOf } = await (opened ??= openFolders())
    return { ok: true, path: addressOf((await Filesystem.getUri(file)).uri) }
  } finally {
    await progress?.remove()
  }
}

async function newFile(name: string) {
  const { Filesystem, place } = await (opened ??= openFolders())
  return { Filesystem, file: place(`temp/${crypto.randomUUID()}-${plainName(name)}`) }
}

/** Nothing when the server refuses it. */
async function fetchFile(url: string, name: string) {
  const { Filesystem, file } = await newFile(name)
  const timeouts = { connectTimeout: networkTimeout, readTimeout: networkTimeout }
  try {
    // Out of date, says the plugin. What it names instead asks for all photos and files on Android 10 and older.
    await Filesystem.downloadFile({ ...file, ...timeouts, url, progress: true })
    return file
  } catch (error) {
    // What had come before it broke off lies there on Android.
    await Filesystem.deleteFile(file).catch(() => 'nothing had')
    // Both systems tell a refusal by the file's address, and anything else by its reason.
    if (!/^Error downloading file: https?:/.test((error as Error).message)) throw transportFailure(error)
  }
}

/**
 * A picture that was shown need not be loaded again: the web view still has it. Nothing where the picture's host does not
 * let the app's pages read it.
 */
async function takeShown(url: string, name: string) {
  const reply = await fetch(url, { cache: 'force-cache', priority: 'low' }).catch(() => undefined)
  return reply?.ok ? writeFile(await reply.blob(), name) : undefined
}

async function writeFile(content: Blob, name: string) {
  const { Filesystem, file } = await newFile(name)
  const [, data = ''] = (await dataUrl(content)).split(',')
  await Filesystem.writeFile({ ...file, data })
  return file
}

/** Gives what the page has in memory a name among the system's files. */
export async function writeToPhone(content: Blob, name: string): Promise<string> {
  const file = await writeFile(content, name)
  const { Filesystem } = await (opened ??= openFolders())
  return (await Filesystem.getUri(file)).uri
}

/** Of a download that anybody has begun. */
async function hearProgress(url: string, onProgress?: (percent: number) => void) {
  if (!onProgress) return
  const { Filesystem } = await (opened ??= openFolders())
  return Filesystem.addListener('progress', ({ url: source, bytes, contentLength }) => {
    if (source === url && contentLength > 0)
      onProgress(Math.min(99, Math.floor((bytes / contentLength) * 100)))
  })
}

/** Copies that are being fetched: who wants one of them as well waits for it. */
const underWay = new Map<string, Promise<number>>()

export const phoneCopies: Copies = {
  async find(folder, name) {
    const { Filesystem, place, addressOf } = await (opened ??= openFolders())
    return Filesystem.stat(place(`${folder}/${name}`)).then(
      ({ uri }) => addressOf(uri),
      () => undefined,
    )
  },
  release() {
    // The system holds the files, not the page.
  },
  async add(folder, name, url, onProgress) {
    const progress = await hearProgress(url, onProgress)
    const copy = underWay.get(name) ?? fetchCopy(folder, name, url).finally(() => underWay.delete(name))
    underWay.set(name, copy)
    return copy.finally(() => progress?.remove())
  },
  async list(folder) {
    const { Filesystem, place } = await (opened ??= openFolders())
    const { files } = await Filesystem.readdir(place(folder))
    return files
      .sort((a, b) => a.mtime - b.mtime)
      .map(({ size, name }) => ({ size, remove: () => Filesystem.deleteFile(place(`${folder}/${name}`)) }))
  },
}

/** Answers how many bytes more there are. */
async function fetchCopy(folder: CopyFolder, name: string, url: string): Promise<number> {
  if (await phoneCopies.find(folder, name)) return 0
  // A video is too large to be handed over.
  const file = (folder === 'image' && (await takeShown(url, name))) || (await fetchFile(url, name))
  if (!file) return 0
  const { Filesystem, place } = await (opened ??= openFolders())
  const { size } = await Filesystem.stat(file)
  const { directory, path: to } = place(`${folder}/${name}`)
  // Moved when complete: a copy that broke off half way must never be found.
  await Filesystem.rename({ directory, from: file.path, to })
  return size
}

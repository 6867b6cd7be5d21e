import type { Copies } from './copies'
import { transportFailure } from './http'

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
): Promise<{ status: number; path: string }> {
  const { FileTransfer } = await import('@capacitor/file-transfer')
  const { Filesystem, place, addressOf } = await (opened ??= openFolders())
  const { uri } = await Filesystem.getUri(
    place(`temp/${crypto.randomUUID()}-${name.replace(/[^\w.-]/g, '_')}`),
  )
  const progress = await FileTransfer.addListener('progress', ({ url: source, bytes, contentLength }) => {
    if (source === url && contentLength > 0)
      onProgress?.(Math.min(99, Math.floor((bytes / contentLength) * 100)))
  })
  try {
    await FileTransfer.downloadFile({ url, path: uri, progress: onProgress !== undefined })
    onProgress?.(100)
    return { status: 200, path: addressOf(uri) }
  } catch (error) {
    const status = (error as { data?: { httpStatus?: number } }).data?.httpStatus
    if (!status) throw transportFailure(error)
    return { status, path: '' }
  } finally {
    await progress.remove()
  }
}

export const phoneCopies: Copies = {
  async find(folder, name) {
    const { Filesystem, place, addressOf } = await (opened ??= openFolders())
    return Filesystem.stat(place(`${folder}/${name}`)).then(
      ({ uri }) => addressOf(uri),
      () => undefined,
    )
  },
  async add(folder, name, url) {
    const { status, path } = await downloadToPhone(url, name)
    if (status !== 200) return
    const { Filesystem, place } = await (opened ??= openFolders())
    const { directory: toDirectory, path: to } = place(`${folder}/${name}`)
    // Moved when complete: a copy that broke off half way must never be found.
    await Filesystem.rename({ from: phoneUri(path), to, toDirectory })
  },
  async list(folder) {
    const { Filesystem, place } = await (opened ??= openFolders())
    const { files } = await Filesystem.readdir(place(folder))
    return files
      .sort((a, b) => a.mtime - b.mtime)
      .map(({ size, uri }) => ({ size, remove: () => Filesystem.deleteFile({ path: uri }) }))
  },
}

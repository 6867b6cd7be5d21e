import { digestOf } from './digest'

/** The files that the app made or was given in this run, by their address. */
const files = new Map<string, Blob>()

/** Where the phone shell serves the files of the phone to the app's pages. */
const SHELL_FILES = '/_capacitor_file_/'

/** Gives a file an address for `src` and for the services here. It ends in the file's name, which pages read off it. */
export function localFile(file: Blob, name: string): string {
  const path = `${URL.createObjectURL(file)}#/${name}`
  files.set(path, file)
  return path
}

export function isLocal(path: string): boolean {
  return files.has(path) || path.includes(SHELL_FILES)
}

export async function fileOf(path: string): Promise<Blob> {
  const file = files.get(path)
  if (file) return file
  if (!isLocal(path)) throw { errMsg: `No such file: ${path}` }
  return (await fetch(path)).blob()
}

/** The content itself as an address, for plugins that cannot read files of the page. */
export function dataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject({ errMsg: 'dataUrl:fail file' })
    reader.readAsDataURL(file)
  })
}

export function bytesOf(base64: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0))
}

export function fileName(path: string): string {
  return path.slice(path.lastIndexOf('/') + 1)
}

/** A name that every file system and every device can take. */
export const plainName = (name: string) => name.replace(/[^\w.-]/g, '_')

/** Frees the memory of a file; whoever made the address does so when no page shows it any more. */
export function releaseFile(path: string): void {
  if (files.delete(path)) URL.revokeObjectURL(path.slice(0, path.lastIndexOf('#')))
}

/** The digest is the MD5 of the content in 32 lower-case hexadecimal digits. */
export async function fileInfo(path: string): Promise<{ size: number; digest: string }> {
  const file = await fileOf(path)
  return { size: file.size, digest: await digestInBackground(file) }
}

/** A long video takes seconds, in which the page must not stand still. */
async function digestInBackground(file: Blob): Promise<string> {
  if (typeof Worker === 'undefined') return digestOf(file)
  const worker = new Worker(new URL('./digest.worker.ts', import.meta.url), { type: 'module' })
  try {
    return await new Promise((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<{ digest?: string }>) =>
        data.digest ? resolve(data.digest) : reject({ errMsg: 'The file cannot be read' })
      worker.onerror = reject
      worker.postMessage(file)
    })
  } finally {
    worker.terminate()
  }
}

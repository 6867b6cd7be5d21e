import { networkTimeout } from '@/app/config'
import { fileName, fileOf, localFile } from './files'
import { exchange, hasHost, transportFailure } from './http'
import { downloadToPhone } from './phoneFiles'
import { inShell } from './shell'

export interface Upload {
  url: string
  /** The address of a local file. */
  file: string
  /** The form's name for the file, which follows the other fields. */
  field: string
  form: [name: string, value: string][]
  headers?: Record<string, string>
  timeout?: number
}

/** Any HTTP status is an answer; a transport failure rejects as in `request`. */
export async function upload({
  url,
  file,
  field,
  form,
  headers,
  timeout = networkTimeout,
}: Upload): Promise<{ status: number; text: string }> {
  if (!hasHost(url)) throw transportFailure('No host')
  const content = await fileOf(file)
  const body = new FormData()
  for (const [name, value] of form) body.append(name, value)
  body.append(field, content, fileName(file))
  // A browser doesn't tell how far a request is, so a long video is given the time it needs at 100 kB a second.
  return exchange(url, { method: 'POST', headers, body }, timeout + Math.round(content.size / 100))
}

export interface Download {
  url: string
  /** Receives whole percentages, at last 100. */
  onProgress?: (percent: number) => void
}

/** The file is the caller's to release. */
export async function download({ url, onProgress }: Download): Promise<{ status: number; path: string }> {
  if (!hasHost(url)) throw transportFailure('No host')
  if (inShell) return downloadToPhone(url, nameIn(url), onProgress)
  const silence = new AbortController()
  const giveUp = () => silence.abort()
  let timer = setTimeout(giveUp, networkTimeout)
  try {
    const reply = await fetch(url, { signal: silence.signal })
    const size = Number(reply.headers.get('content-length'))
    const chunks: Uint8Array<ArrayBuffer>[] = []
    let received = 0
    let reported = 0
    const reader = reply.body?.getReader()
    for (let part = await reader?.read(); part && !part.done; part = await reader?.read()) {
      clearTimeout(timer)
      timer = setTimeout(giveUp, networkTimeout)
      chunks.push(part.value)
      received += part.value.length
      const percent = size ? Math.min(99, Math.floor((received / size) * 100)) : 0
      if (reply.ok && percent > reported) onProgress?.((reported = percent))
    }
    if (reply.ok) onProgress?.(100)
    const file = new Blob(chunks, { type: reply.headers.get('content-type') ?? '' })
    return { status: reply.status, path: localFile(file, nameIn(url)) }
  } catch (error) {
    throw transportFailure(error)
  } finally {
    clearTimeout(timer)
  }
}

function nameIn(url: string): string {
  return fileName(url.replace(/[?#].*/, ''))
}

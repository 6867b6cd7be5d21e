import { fileName, fileOf, localFile } from './files'
import { hasHost, networkTimeout, transportFailure } from './http'
import { downloadToPhone } from './phoneFiles'
import { inShell } from './shell'
import { untilInFront, watchSilence } from './silence'

export interface Upload {
  url: string
  /** The address of a local file. */
  file: string
  /** The form's name for the file, which follows the other fields. */
  field: string
  form: [name: string, value: string][]
  headers?: Record<string, string>
  /** Receives whole percentages; what is left of the last one is the answer. */
  onProgress?: (percent: number) => void
  /** Breaks it off. */
  signal?: AbortSignal
}

/**
 * Any HTTP status is an answer; a transport failure rejects as in `request`. What has broken off while the app was in the
 * background is sent anew when the member is back.
 */
export async function upload({
  url,
  file,
  field,
  form,
  headers = {},
  onProgress,
  signal,
}: Upload): Promise<{ status: number; text: string }> {
  if (!hasHost(url)) throw transportFailure('No host')
  const content = await fileOf(file)
  const body = new FormData()
  for (const [name, value] of form) body.append(name, value)
  body.append(field, content, fileName(file))

  for (;;) {
    // `fetch` tells nothing of what it has sent.
    const request = new XMLHttpRequest()
    const abort = () => request.abort()
    let isSilent = false
    const silence = watchSilence(() => {
      isSilent = true
      abort()
    })
    request.upload.onprogress = ({ loaded, total }) => {
      silence.heard()
      onProgress?.(Math.min(99, Math.floor((loaded / total) * 100)))
    }
    signal?.addEventListener('abort', abort)
    await new Promise<void>((resolve) => {
      request.onloadend = () => resolve()
      request.open('POST', url)
      for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
      request.send(body)
    })
    silence.end()
    signal?.removeEventListener('abort', abort)
    if (request.status) return { status: request.status, text: request.responseText }
    if (silence.wasHidden) await untilInFront()
    if (!silence.wasHidden || signal?.aborted)
      throw transportFailure(isSilent ? new DOMException('', 'AbortError') : 'No answer')
  }
}

export interface Download {
  url: string
  /** Receives whole percentages, at last 100. */
  onProgress?: (percent: number) => void
}

/** `ok` unless the server refuses the file. It is the caller's to release. */
export async function download({ url, onProgress }: Download): Promise<{ ok: boolean; path: string }> {
  if (!hasHost(url)) throw transportFailure('No host')
  if (inShell) return downloadToPhone(url, nameIn(url), onProgress)
  const silence = new AbortController()
  const giveUp = () => silence.abort()
  let timer = setTimeout(giveUp, networkTimeout)
  try {
    // Of a picture that it has shown a browser may have kept an answer that lets no page read it.
    const reply = await fetch(url, { signal: silence.signal, cache: 'no-cache' })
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
    return { ok: reply.ok, path: localFile(file, nameIn(url)) }
  } catch (error) {
    throw transportFailure(error)
  } finally {
    clearTimeout(timer)
  }
}

export function nameIn(url: string): string {
  return fileName(url.replace(/[?#].*/, ''))
}

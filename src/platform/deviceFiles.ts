import { bytesOf, dataUrl, fileName, fileOf, localFile, plainName, releaseFile } from './files'
import { shellRequest, type HttpFailure } from './http'
import { inShell } from './shell'
import { download, nameIn, upload, type Upload } from './transfer'

// Devices on the local network speak plain http, which the phone app's secure pages may neither show nor send to.

/**
 * A device's picture or sound under an address that can be shown or played, which whoever asked releases with `releaseFile`.
 * Nothing when the device has no such file; fails like `request` when it does not answer.
 */
export async function deviceMedia(url: string): Promise<string | undefined> {
  if (!inShell) {
    const { ok, path } = await download({ url }).catch((failure: HttpFailure) => unreadable(url, failure))
    if (ok) return path
    releaseFile(path)
    return
  }
  const { status, data, headers } = await shellRequest({ url, responseType: 'blob' })
  if (status >= 400 || typeof data !== 'string') return
  const type = Object.entries(headers).find(([name]) => name.toLowerCase() === 'content-type')?.[1]
  return localFile(new Blob([bytesOf(data)], { type }), nameIn(url))
}

/** Browsers show and play also what a device lets no page read. */
async function unreadable(url: string, failure: HttpFailure) {
  const isSilent = failure.errMsg.includes('timeout')
  const reply = isSilent ? undefined : await fetch(url, { mode: 'no-cors' }).catch(() => undefined)
  if (!reply) throw failure
  return { ok: true, path: url }
}

export type DeviceUpload = Pick<Upload, 'url' | 'file' | 'field' | 'form'>

/** Any HTTP status is an answer; without one it fails like `request`. */
export async function sendToDevice({ url, file, field, form }: DeviceUpload): Promise<{ status: number }> {
  if (!inShell) return upload({ url, file, field, form })
  const content = await fileOf(file)
  const [, value = ''] = (await dataUrl(content)).split(',')
  return shellRequest({
    url,
    method: 'POST',
    headers: { 'Content-Type': 'multipart/form-data' },
    dataType: 'formData',
    data: [
      ...form.map(([key, text]) => ({ key, value: text, type: 'string' })),
      {
        key: field,
        value,
        type: 'base64File',
        fileName: plainName(fileName(file)),
        contentType: content.type || 'application/octet-stream',
      },
    ],
  })
}

import { LANMSG } from '@/app/store'
import { deviceMedia, sendToDevice, type DeviceUpload } from '@/platform/deviceFiles'
import { deviceRequest, type HttpFailure, type HttpRequest } from '@/platform/http'
import { systemText } from '@/platform/locale'
import { loading, toast } from '@/platform/notice'
import { inShell } from '@/platform/shell'

export interface DeviceOptions {
  /** Off where a silent device is nothing unusual. */
  showErrMsg?: boolean
  timeout?: number
  /** A device that fails gives no answer: where what its reply leaves out means something. */
  mustWork?: boolean
}

/** Nothing when no answer came; the member is told, unless that is nothing unusual. */
async function answered<T>(
  url: string,
  asking: Promise<T>,
  { showErrMsg = true }: DeviceOptions = {},
): Promise<T | undefined> {
  try {
    return await asking
  } catch (error) {
    const { errMsg } = error as HttpFailure
    console.debug('service: device failed', errMsg)
    if (showErrMsg) tell(errMsg, url)
  }
}

/**
 * Asks a live device on the local network, which answers without envelope and sees no token of the member. Resolves with
 * its reply, an empty one where it had no content, or with nothing when none came.
 */
async function ask<T>(how: HttpRequest, options: DeviceOptions): Promise<T | undefined> {
  const reply = await answered(how.url, deviceRequest(how), options)
  if (!reply || (options.mustWork && reply.status >= 400)) return
  return (reply.data || {}) as T
}

function tell(reason: string, url: string): void {
  if (reason.includes('timeout')) return toast('网络不佳，请重试！')
  // Many browsers let a secure page ask nothing that speaks plain http. That takes a while to read.
  const isSecurePage = !inShell && location.protocol === 'https:'
  if (isSecurePage && url.startsWith('http:')) return toast(systemText('deviceBlocked'), { ms: 4000 })
  toast(reason.includes('statusCode:-1') ? '连接失败，请确保手机与设备在同一个网络中' : reason)
}

export function GETREQUESTDEVICE<T>(
  url: string,
  query: Record<string, unknown> = {},
  options: DeviceOptions = {},
): Promise<T | undefined> {
  return ask({ url, query, timeout: options.timeout }, options)
}

export function POSTREQUESTDEVICE<T>(
  url: string,
  json: object = {},
  options: DeviceOptions = {},
): Promise<T | undefined> {
  return ask({ url, method: 'POST', json, timeout: options.timeout }, options)
}

/**
 * Has a device do something of which only the HTTP status tells whether it is done. Answers that, or nothing when no answer
 * came; the member is told when it is not known to be done.
 */
export async function orderDevice(url: string, { showErrMsg = true } = {}): Promise<boolean | undefined> {
  const reply = await answered(url, deviceRequest({ url, method: 'POST', json: {} }), { showErrMsg })
  if (!reply) return
  const isDone = reply.status < 400
  if (!isDone && showErrMsg) toast(LANMSG.connectFail)
  return isDone
}

/** Sends a file of the phone to a device. The member waits, and is told when the device has not taken it. */
export async function uploadToDevice(file: DeviceUpload): Promise<boolean> {
  const reply = await answered(file.url, loading.during(sendToDevice(file)))
  if (reply && reply.status !== 200) toast('上传失败')
  return reply?.status === 200
}

/** No cache takes what lies at this address for what lay there before: it may have been made anew. */
export const asItIsNow = (url: string) => `${url}${url.includes('?') ? '&' : '?'}t=${Date.now()}`

/** A picture or sound of a device as a file here, which whoever asked releases; '' where there is none. */
export const fetchFromDevice = (url: string, options?: DeviceOptions) =>
  answered(
    url,
    deviceMedia(asItIsNow(url)).then((file) => file ?? ''),
    options,
  )

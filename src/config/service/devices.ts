import { deviceRequest, type HttpFailure, type HttpRequest } from '@/platform/http'
import { toast } from '@/platform/notice'

/** A live device on the local network answers without envelope; it sees no token of the member. */
type OnOk<T> = (reply: T) => void
type OnFail = (failure: HttpFailure) => void

async function ask<T>(how: HttpRequest, onOk?: OnOk<T>, onFail?: OnFail, showErrMsg = true): Promise<void> {
  let data: unknown
  try {
    ;({ data } = await deviceRequest(how))
  } catch (error) {
    const failure = error as HttpFailure
    console.debug('service: device failed', failure.errMsg)
    onFail?.(failure)
    if (showErrMsg) toast(failureText(failure.errMsg))
    return
  }
  onOk?.(data as T)
}

function failureText(reason: string): string {
  if (reason.includes('timeout')) return '网络不佳，请重试！'
  if (reason.includes('statusCode:-1')) return '连接失败，请确保手机与设备在同一个网络中'
  return reason
}

export function GETREQUESTDEVICE<T>(
  url: string,
  query: Record<string, unknown> = {},
  onOk?: OnOk<T>,
  onFail?: OnFail,
  showErrMsg = true,
  timeout = 60_000,
): Promise<void> {
  return ask({ url, query, timeout }, onOk, onFail, showErrMsg)
}

export function POSTREQUESTDEVICE<T>(
  url: string,
  json: object = {},
  onOk?: OnOk<T>,
  onFail?: OnFail,
): Promise<void> {
  return ask({ url, method: 'POST', json }, onOk, onFail)
}

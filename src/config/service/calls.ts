import { request, type HttpReply, type HttpRequest } from '@/platform/http'
import { loading } from '@/platform/notice'
import type { ReplyEnvelope } from '@/types/reply'
import { HOST } from '../host'
import { REQUESTSUCCESS, SETREQUESTDATA, SETREQUESTHEADER, SHOWMESSAGEINFO, type MessageInfo } from './reply'

type Callback<T> = (reply: ReplyEnvelope<T>) => void

interface Call<T> {
  path: string
  how: Pick<HttpRequest, 'method' | 'timeout' | 'as'>
  data: object | undefined
  callback: Callback<T> | undefined
  showLoading: boolean | undefined
  showError: boolean | undefined
}

async function call<T>({ path, how, data, callback, showLoading = true, showError = true }: Call<T>) {
  if (showLoading) loading.show()
  const body = SETREQUESTDATA(data)
  let reply: HttpReply
  try {
    reply = await request({
      ...how,
      url: HOST.api + path,
      headers: SETREQUESTHEADER(),
      ...(how.method === 'GET' ? { query: body } : { json: body }),
    })
  } catch (failure) {
    if (showLoading) loading.hide()
    SHOWMESSAGEINFO(failure as MessageInfo)
    return
  }
  if (showLoading) loading.hide()
  // The page of a gateway that gave up waiting tells nothing about the request: no reply has come.
  if (reply.status >= 400 && typeof reply.data === 'string' && reply.data) {
    SHOWMESSAGEINFO({ errMsg: 'request:fail statusCode:-1' })
    return
  }
  let envelope: ReplyEnvelope<T> | undefined
  REQUESTSUCCESS(reply.data, () => (envelope = reply.data as ReplyEnvelope<T>), showError)
  if (envelope) callback?.(envelope)
  // A body without a code answers nothing that could be relied on.
  return typeof envelope?.code === 'number' ? envelope : undefined
}

export function method(how: Call<unknown>['how']) {
  /**
   * Resolves when the call has ended: with the envelope, whatever its code, or with nothing when the session
   * was lost or no reply came (the member has been told). The callback runs only in the first case.
   */
  return <T = unknown>(
    path: string,
    data?: object,
    callback?: Callback<T>,
    showLoading?: boolean,
    showError?: boolean,
  ): Promise<ReplyEnvelope<T> | undefined> => call<T>({ path, how, data, callback, showLoading, showError })
}

import { request, type HttpReply, type HttpRequest } from '@/platform/http'
import { loading } from '@/platform/notice'
import type { ReplyEnvelope } from '@/types/reply'
import { HOST } from '../host'
import { REQUESTSUCCESS, SETREQUESTDATA, SETREQUESTHEADER, SHOWMESSAGEINFO, type MessageInfo } from './reply'

export interface CallOptions {
  /** Off for what loads in place or in the background. */
  showLoading?: boolean
  /** Off where the caller explains a refusal itself. */
  showError?: boolean
}

/**
 * Resolves when the call has ended: with the envelope, whatever its code, or with nothing when the session was lost or
 * no reply came. The member has been told then.
 */
async function call<T>(
  how: Pick<HttpRequest, 'method' | 'timeout' | 'as'>,
  path: string,
  data: object | undefined,
  { showLoading = true, showError = true }: CallOptions,
): Promise<ReplyEnvelope<T> | undefined> {
  const body = SETREQUESTDATA(data)
  const asking = request({
    ...how,
    url: HOST.api + path,
    headers: SETREQUESTHEADER(),
    ...(how.method === 'GET' ? { query: body } : { json: body }),
  })
  let reply: HttpReply
  try {
    reply = await (showLoading ? loading.during(asking) : asking)
  } catch (failure) {
    SHOWMESSAGEINFO(failure as MessageInfo)
    return
  }
  // The page of a gateway that gave up waiting tells nothing about the request: no reply has come.
  if (reply.status >= 400 && typeof reply.data === 'string' && reply.data) {
    SHOWMESSAGEINFO({ errMsg: 'request:fail statusCode:-1' })
    return
  }
  return REQUESTSUCCESS<T>(reply.data, showError)
}

export function method(how: Parameters<typeof call>[0]) {
  return <T = unknown>(path: string, data?: object, options: CallOptions = {}) =>
    call<T>(how, path, data, options)
}

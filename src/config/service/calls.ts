import { request, type HttpRequest } from '@/platform/http'
import { HOST } from '../host'
import { followChange } from './changes'
import { answerOf, SETREQUESTDATA, SETREQUESTHEADER, type CallOptions } from './reply'

/** A way to ask the API server; `answerOf` tells what the calls resolve with. */
function method(how: Pick<HttpRequest, 'method' | 'timeout' | 'as'>) {
  return <T = unknown>(path: string, data?: object, options?: CallOptions) => {
    const body = SETREQUESTDATA(data)
    const asking = request({
      ...how,
      url: HOST.api + path,
      headers: SETREQUESTHEADER(options?.token),
      ...(how.method === 'GET' ? { query: body } : { json: body }),
    })
    const answer = answerOf<T>(
      // A gateway that gives up waiting tells nothing, whatever it says: the server behind it may have done what was asked.
      asking.then(({ status, data }) => (status === 502 || status === 504 ? undefined : data)),
      options,
    )
    return (options?.isChange ?? how.method !== 'GET') ? followChange(answer) : answer
  }
}

export const GETREQUEST = method({ method: 'GET' })
export const POSTREQUEST = method({ method: 'POST' })
export const PUTREQUEST = method({ method: 'PUT' })
export const DELETEREQUEST = method({ method: 'DELETE' })
export const GETBLOBREQUEST = method({ method: 'GET', as: 'text' })
/** For calls that the server answers only when a long task has ended. */
export const POSTTIMEREQUEST = method({ method: 'POST', timeout: 12_000_000 })

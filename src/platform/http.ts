import type { HttpOptions, HttpResponse } from '@capacitor/core'
import { inShell } from './shell'
import { bridge } from './webView/bridge'

/** Requests, uploads and downloads give up after this time (ms) unless they set their own. */
export const networkTimeout = 60_000

export interface HttpRequest {
  url: string
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'
  headers?: Record<string, string>
  query?: Record<string, unknown>
  json?: unknown
  /** `text` leaves a JSON body unparsed. */
  as?: 'json' | 'text'
  timeout?: number
}

/** Any HTTP status is an answer. `data` is the parsed JSON, the text of a body that is none, or '' for an empty one. */
export interface HttpReply {
  status: number
  data: unknown
}

/** Why no answer came: `errMsg` holds "statusCode:-1" for a failed connection, "timeout" for a time-out. */
export interface HttpFailure {
  errMsg: string
}

export async function request(call: HttpRequest): Promise<HttpReply> {
  const { url, method = 'GET', headers, query, json, as = 'json', timeout = networkTimeout } = call
  if (!hasHost(url)) throw failure('request:fail statusCode:-1')
  const [, , host = ''] = url.split('/')
  if (admitsPages.get(host) === false) return deviceRequest(call)
  const body = json === undefined ? undefined : JSON.stringify(json)
  try {
    const reply = await exchange(withQuery(url, query), { method, headers, body }, timeout)
    admitsPages.set(host, true)
    return { status: reply.status, data: as === 'json' ? parsed(reply.text) : reply.text }
  } catch (error) {
    if (!inShell || admitsPages.get(host) || !(await refusesPages(url, method))) throw error
    admitsPages.set(host, false)
    return deviceRequest(call)
  }
}

/** No call of a web view gets through to a server that knows nothing of the phone app's pages. */
const admitsPages = new Map<string, boolean>()

/**
 * Asks as a web view does before it sends a call, but hears the answer. From 502 on that is a gateway's: the server behind it
 * may have taken the call.
 */
async function refusesPages(url: string, method: string): Promise<boolean> {
  const headers = { Origin: location.origin, 'Access-Control-Request-Method': method }
  const reply = await shellRequest({ url, method: 'OPTIONS', headers }, 5000).catch(() => undefined)
  if (!reply || reply.status >= 502) return false
  const admitted = new Headers(reply.headers).get('access-control-allow-origin')
  return admitted !== '*' && admitted !== location.origin
}

/** In bytes. Browsers refuse to send more at a time for a page that may end, even while it has not. */
const MOST_KEPT_ALIVE = 65_536

/** So many bytes are on their way like this. */
let keptAlive = 0

/** Covered by another app, or in a frame of this one, which closes it with its page. */
const mayEnd = () => document.hidden || bridge.embedded

/** Sends a request and reads its reply, both within `timeout`. */
async function exchange(
  url: string,
  request: RequestInit & { body?: string },
  timeout: number,
): Promise<{ status: number; text: string }> {
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), timeout)
  // What is saved when a page ends has to arrive all the same.
  const size = new Blob([request.body ?? '']).size
  const keepalive = mayEnd() && keptAlive + size <= MOST_KEPT_ALIVE
  if (keepalive) keptAlive += size
  try {
    const reply = await fetch(url, { ...request, signal: limit.signal, keepalive })
    return { status: reply.status, text: await reply.text() }
  } catch (error) {
    throw transportFailure(error)
  } finally {
    if (keepalive) keptAlive -= size
    clearTimeout(timer)
  }
}

/**
 * Asks a device on the local network. Such devices speak plain http and know nothing of browsers' rules, so the
 * phone app asks them past its web view; the website can reach only those that allow it. For servers this is the last
 * resort: when the network drops a connection, Android notices only after the whole time, for each that it keeps.
 */
export async function deviceRequest(call: HttpRequest): Promise<HttpReply> {
  const { url, method = 'GET', query, json, timeout } = call
  const headers = { ...(json !== undefined && { 'content-type': 'application/json' }), ...call.headers }
  if (!inShell) return request({ ...call, headers })
  // As text: an iPhone never answers a call that holds a reactive record.
  const body = json !== undefined && { data: JSON.stringify(json) }
  const { status, data } = await shellRequest(
    { url: withQuery(url, query), method, headers, ...body },
    timeout,
  )
  return { status, data: typeof data === 'string' ? parsed(data) : data }
}

/** The phone app's way past its web view. Fails like `request`. */
export async function shellRequest(options: HttpOptions, timeout = networkTimeout): Promise<HttpResponse> {
  if (!hasHost(options.url)) throw failure('request:fail statusCode:-1')
  const { CapacitorHttp } = await import('@capacitor/core')
  try {
    return await CapacitorHttp.request({ ...options, connectTimeout: timeout, readTimeout: timeout })
  } catch (error) {
    // iPhones give the reason in the app's language.
    const isTimeout = error instanceof Error && /time.?out|timed out|超时/i.test(error.message)
    throw failure(isTimeout ? 'request:fail timeout' : 'request:fail statusCode:-1')
  }
}

/** Without a host the browser would ask the app's own site. */
export function hasHost(url: string): boolean {
  return /^https?:\/\/[^/?#:]/.test(url)
}

function failure(errMsg: string): HttpFailure {
  return { errMsg }
}

/** What `fetch` could not do, in the words that callers know. A request is broken off only when its time is up. */
export function transportFailure(error: unknown): HttpFailure {
  const isTimeout = (error as Error).name === 'AbortError'
  return failure(isTimeout ? 'request:fail timeout' : 'request:fail statusCode:-1')
}

function withQuery(url: string, query: Record<string, unknown> = {}): string {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
  return pairs.length ? `${url}${url.includes('?') ? '&' : '?'}${pairs.join('&')}` : url
}

export function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

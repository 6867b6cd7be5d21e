import type { DevServer } from '../dev-server/app'

/** The development server that answers the test now; each test has a fresh one. */
export let server: DevServer

/** The member as whom tests are signed in, unless they say otherwise. */
export const demo = () => server.world.members[0]!

/** One of a member's learning matrices. */
export const learningTask = (id: number, member = demo()) =>
  member.learningTasks.find((task) => task.id === id)!

/** While true every request ends as on a phone without network. */
let isOffline = false

export function setOffline(offline: boolean): void {
  isOffline = offline
}

/** Where the server does what is asked of it next, and the phone never hears of it. */
let lostPath: string | undefined

export function loseAnswer(path: string): void {
  lostPath = path
}

/**
 * Keeps the next answer to this path back until the returned function is called, or the next request to it from the
 * server.
 */
export function holdNext(path: string, what: 'answer' | 'request' = 'answer'): () => void {
  const { fetch } = server
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  server.fetch = async (request) => {
    if (new URL(request.url).pathname !== path) return fetch(request)
    server.fetch = fetch
    const answer = what === 'answer' && (await fetch(request))
    await released
    return answer || fetch(request)
  }
  return release
}

/** From now on the server answers in other words. */
function reword(change: (text: string) => string): void {
  const { fetch } = server
  server.fetch = async (request) => {
    const reply = await fetch(request)
    if (!reply.headers.get('content-type')?.includes('json')) return reply
    return new Response(change(await reply.text()), reply)
  }
}

/** From now on the server signs the addresses of files anew with each answer. */
export function signFiles(): void {
  let answers = 0
  reword((text) => {
    answers += 1
    return text.replace(/(https?:[^"?]+\.(?:mp[34]|webp))(\?\d+)?"/g, `$1?${answers}"`)
  })
}

/** From now on the server writes all numbers but ids as texts. */
export function writeNumbersAsTexts(): void {
  const isKept = (key: string) => /^(code|total)$|id$/i.test(key)
  reword((text) =>
    JSON.stringify(JSON.parse(text), (key, value: unknown) =>
      typeof value === 'number' && !isKept(key) ? String(value) : value,
    ),
  )
}

export function connect(next: DevServer): void {
  server = next
  isOffline = false
  lostPath = undefined
  globalThis.WebSocket = socketsOf(next)
  globalThis.XMLHttpRequest = uploadsTo(next)
  globalThis.fetch = (input, init) => answer(next, new Request(input, init))
}

async function answer(api: DevServer, request: Request): Promise<Response> {
  // No such name is ever found.
  const isNowhere = new URL(request.url).hostname.endsWith('.invalid')
  if (isOffline || isNowhere) throw new TypeError('Failed to fetch')
  const aborted = new Promise<never>((_, reject) =>
    request.signal.addEventListener('abort', () => reject(request.signal.reason as Error)),
  )
  const reply = await Promise.race([api.fetch(request), aborted])
  if (new URL(request.url).pathname === lostPath) {
    lostPath = undefined
    throw new TypeError('Failed to fetch')
  }
  // What an earlier test left under way ends here, or its pages would go on in this one.
  return server === api ? reply : new Promise<never>(() => {})
}

const PIECES = 4

/** The browser's older requests, as far as the app sends files with them. They tell what the server has taken in. */
function uploadsTo(api: DevServer): typeof XMLHttpRequest {
  class TestUpload {
    readonly upload: { onprogress?: (event: { loaded: number; total: number }) => void } = {}
    onloadend?: () => void
    status = 0
    responseText = ''
    private readonly headers: Record<string, string> = {}
    private readonly end = new AbortController()
    private address = ''

    open(_method: 'POST', address: string) {
      this.address = address
    }

    setRequestHeader(name: string, value: string) {
      this.headers[name] = value
    }

    async send(form: FormData) {
      const whole = new Request(this.address, { method: 'POST', body: form })
      const headers = { ...this.headers, 'content-type': whole.headers.get('content-type') ?? '' }
      const body = this.inPieces(new Uint8Array(await whole.arrayBuffer()))
      const init = { method: 'POST', headers, body, duplex: 'half', signal: this.end.signal }
      try {
        const reply = await answer(api, new Request(this.address, init))
        this.responseText = await reply.text()
        this.status = reply.status
      } catch {
        this.status = 0
      }
      this.onloadend?.()
    }

    private inPieces(content: Uint8Array) {
      let loaded = 0
      const pull = (stream: ReadableStreamDefaultController) => {
        if (loaded === content.length) return stream.close()
        const piece = content.subarray(loaded, loaded + Math.ceil(content.length / PIECES))
        stream.enqueue(piece)
        loaded += piece.length
        this.upload.onprogress?.({ loaded, total: content.length })
      }
      return new ReadableStream({ pull }, { highWaterMark: 0 })
    }

    abort() {
      this.end.abort()
    }
  }
  return TestUpload as unknown as typeof XMLHttpRequest
}

/** The browser's websockets, as far as the app uses them, with the development server at their other end. */
function socketsOf(api: DevServer): typeof WebSocket {
  class TestSocket {
    static readonly OPEN = 1
    readyState = 0
    onopen?: () => void
    onmessage?: (event: { data: string }) => void
    onclose?: () => void
    private readonly end: ReturnType<DevServer['connect']>

    constructor(address: string) {
      this.end = api.connect(new URL(address).pathname, {
        send: (data) => this.onmessage?.({ data }),
        close: () => this.close(),
      })
      setTimeout(() => {
        this.readyState = isOffline ? 3 : 1
        if (isOffline) this.onclose?.()
        else this.onopen?.()
      })
    }

    send(text: string) {
      this.end.receive(text)
    }

    close() {
      this.readyState = 3
      this.end.leave()
      this.onclose?.()
    }
  }
  return TestSocket as unknown as typeof WebSocket
}

import type { DevServer } from '../dev-server/app'

/** The development server that answers the test now; each test has a fresh one. */
export let server: DevServer

/** While true every request ends as on a phone without network. */
let isOffline = false

export function setOffline(offline: boolean): void {
  isOffline = offline
}

export function connect(next: DevServer): void {
  server = next
  isOffline = false
  globalThis.WebSocket = socketsOf(next)
  globalThis.fetch = async (input, init) => {
    if (isOffline) throw new TypeError('Failed to fetch')
    const request = new Request(input, init)
    const aborted = new Promise<never>((_, reject) =>
      request.signal.addEventListener('abort', () => reject(request.signal.reason as Error)),
    )
    const reply = await Promise.race([next.fetch(request), aborted])
    // What an earlier test left under way ends here, or its pages would go on in this one.
    return server === next ? reply : new Promise<never>(() => {})
  }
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

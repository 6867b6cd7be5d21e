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

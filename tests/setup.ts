import browserConsole from 'node:console'
import { afterAll, afterEach, beforeEach, vi } from 'vitest'
import { createServer } from '../dev-server/app'
import { connect } from './server'

// The tests' browser does not tell that the member has just tapped.
Object.defineProperty(navigator, 'userActivation', { value: { isActive: true }, configurable: true })

// What the tests' browser says, as that it loads no frames, is shown where a test fails, like all that the app says.
Object.assign(browserConsole, { error: console.error, warn: console.warn })

// What a test waits for takes its time on a busy computer; the limit only ends what never comes.
const { waitFor, waitUntil } = vi
vi.waitFor = (check, options) => waitFor(check, options ?? { timeout: 20_000 })
vi.waitUntil = (check, options) => waitUntil(check, options ?? { timeout: 20_000 })

/** Node's own are shared by all test files; these end with their test, which may leave something under way. */
function createLocks() {
  const newest = new Map<string, Promise<unknown>>()
  return {
    query: () => Promise.resolve({}),
    request(name: string, run: () => Promise<unknown>) {
      const mine = Promise.resolve(newest.get(name)).then(run, run)
      newest.set(name, mine)
      return mine
    },
  }
}

/** The tests' browser loads no pictures. Here it can read all but those from iPhones, and each measures 640 by 320. */
const loadingImage = () =>
  class extends Image {
    override naturalWidth = 640
    override naturalHeight = 320
    override set src(address: string) {
      super.src = address
      queueMicrotask(() =>
        address.endsWith('.heic') ? this.onerror?.('heic') : this.onload?.(new Event('load')),
      )
    }
  }

beforeEach(() => {
  vi.stubGlobal('Image', loadingImage())
  Object.defineProperty(navigator, 'locks', { value: createLocks(), configurable: true })
  localStorage.clear()
  sessionStorage.clear()
  connect(createServer({ base: 'http://localhost:8787' }))
})

// What a test has replaced ends with it. Files that one worker runs share the environment and much of the document.
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
  vi.restoreAllMocks()
  vi.resetAllMocks()
})

// What a file leaves loading would take the replaced modules away from the next file of its worker.
afterAll(() => vi.dynamicImportSettled())

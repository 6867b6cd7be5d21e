import browserConsole from 'node:console'
import { afterAll, afterEach, beforeEach, vi } from 'vitest'
import { createServer } from '../dev-server/app'
import { connect } from './server'

// Test files share this object: they would also share its locks, and wait for each other.
Object.defineProperties(navigator, {
  // The tests' browser does not tell that the member has just tapped.
  userActivation: { value: { isActive: true }, configurable: true },
  locks: { value: undefined, configurable: true },
})

// What the tests' browser says, as that it loads no frames, is shown where a test fails, like all that the app says.
Object.assign(browserConsole, { error: console.error, warn: console.warn })

beforeEach(() => {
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

import { afterAll, afterEach, beforeEach, vi } from 'vitest'
import { createServer } from '../dev-server/app'
import { connect } from './server'

// Test files share this object: they would also share its locks, and wait for each other.
Object.defineProperties(navigator, {
  // The tests' browser does not tell that the member has just tapped.
  userActivation: { value: { isActive: true }, configurable: true },
  locks: { value: undefined, configurable: true },
})

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  connect(createServer({ base: 'http://localhost:8787' }))
})

afterEach(() => {
  vi.useRealTimers()
})

// What a file leaves loading would take the replaced modules away from the next file of its worker.
afterAll(() => vi.dynamicImportSettled())

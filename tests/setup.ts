import { afterEach, beforeEach, vi } from 'vitest'
import { createServer } from '../dev-server/app'
import { connect } from './server'

// The tests' browser does not tell that the member has just tapped.
Object.defineProperty(navigator, 'userActivation', { value: { isActive: true } })

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  connect(createServer({ base: 'http://localhost:8787' }))
})

afterEach(() => {
  vi.useRealTimers()
})

import { afterEach, beforeEach, vi } from 'vitest'
import { createServer } from '../dev-server/app'
import { connect } from './server'

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  connect(createServer({ base: 'http://localhost:8787' }))
})

afterEach(() => {
  vi.useRealTimers()
})

import { afterEach, beforeEach, vi } from 'vitest'
import { createServer } from '../dev-server/app'
import { connect } from './server'

beforeEach(() => {
  connect(createServer({ base: 'http://localhost:8787' }))
})

afterEach(() => {
  vi.useRealTimers()
  localStorage.clear()
})

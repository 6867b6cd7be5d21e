import { afterEach, beforeEach, expect, it, vi } from 'vitest'

beforeEach(() => {
  localStorage.clear()
  vi.resetModules()
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

it('gives back what was stored, with its kind, and the empty text for nothing', async () => {
  const { readValue, removeValue, writeValue } = await import('./storage')
  for (const value of [1, '1', 0, '', false, null, [1, '2'], { a: { b: 'c' } }]) {
    writeValue('key', value)
    expect(readValue('key')).toStrictEqual(value)
  }
  writeValue('key', undefined)
  expect(readValue('key')).toBe('')
  writeValue('key', 1)
  removeValue('key')
  expect(readValue('key')).toBe('')
})

it('keeps a copy that later changes do not reach', async () => {
  const { readValue, writeValue } = await import('./storage')
  const draft = { goods: ['a'] }
  writeValue('draft', draft)
  draft.goods.push('b')
  ;(readValue('draft') as typeof draft).goods.push('c')
  expect(readValue('draft')).toEqual({ goods: ['a'] })
})

it('keeps values for this run when local storage refuses them', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const refuse = () => {
    throw new DOMException('full', 'QuotaExceededError')
  }
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse, removeItem: refuse })
  const { readValue, removeValue, writeValue } = await import('./storage')
  expect(readValue('key')).toBe('')
  writeValue('key', { a: 1 })
  expect(readValue('key')).toEqual({ a: 1 })
  removeValue('key')
  expect(readValue('key')).toBe('')
})

// Outside a phone the plugins keep their data in local storage, under prefixes of their own.
it('keeps values in the phone’s stores, the protected ones in the encrypted store only', async () => {
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  const start = async () => {
    vi.resetModules()
    vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
    const storage = await import('./storage')
    await storage.restoreStorage(['token'])
    return storage
  }
  const first = await start()
  first.writeValue('token', 'secret')
  first.writeValue('userId', 7)
  await vi.waitFor(() => expect(localStorage.length).toBe(2))
  expect(localStorage.getItem('token')).toBeNull()
  expect(localStorage.getItem('CapacitorStorage.token')).toBeNull()

  const second = await start()
  expect([second.readValue('token'), second.readValue('userId')]).toEqual(['secret', 7])

  // Deleted and installed again: only the encrypted store outlives that.
  localStorage.removeItem('CapacitorStorage.userId')
  expect((await start()).readValue('token')).toBe('')
})

import { beforeEach, expect, it, vi } from 'vitest'
import { STORAGE } from '@/config/storage'

beforeEach(() => {
  localStorage.clear()
  vi.resetModules()
})

it('gives back what was stored, with its kind, and the empty text for nothing', async () => {
  const { getStorageValue, removeStorageValue, setStorageValue } = await import('./storage')
  for (const value of [1, '1', 0, '', false, null, [1, '2'], { a: { b: 'c' } }]) {
    setStorageValue('key', value)
    expect(getStorageValue('key')).toStrictEqual(value)
  }
  setStorageValue('key', undefined)
  expect(getStorageValue('key')).toBe('')
  setStorageValue('key', 1)
  removeStorageValue('key')
  expect(getStorageValue('key')).toBe('')
})

it('keeps a copy that later changes do not reach', async () => {
  const { getStorageValue, setStorageValue } = await import('./storage')
  const draft = { goods: ['a'] }
  setStorageValue('draft', draft)
  draft.goods.push('b')
  ;(getStorageValue('draft') as typeof draft).goods.push('c')
  expect(getStorageValue('draft')).toEqual({ goods: ['a'] })
})

it('keeps values for this run when local storage refuses them', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const refuse = () => {
    throw new DOMException('full', 'QuotaExceededError')
  }
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse, removeItem: refuse })
  const { getStorageValue, removeStorageValue, setStorageValue } = await import('./storage')
  expect(getStorageValue('key')).toBe('')
  setStorageValue('key', { a: 1 })
  expect(getStorageValue('key')).toEqual({ a: 1 })
  removeStorageValue('key')
  expect(getStorageValue('key')).toBe('')
})

it('keeps a draft for the tab it was made in', async () => {
  const { getStorageValue, removeStorageValue, setStorageValue } = await import('./storage')
  setStorageValue(STORAGE.post, { productId: 2 })

  vi.stubGlobal('sessionStorage', { getItem: () => null, removeItem: () => {} })
  expect(getStorageValue(STORAGE.post)).toBe('')
  removeStorageValue(STORAGE.post)
  vi.unstubAllGlobals()
  expect(getStorageValue(STORAGE.post)).toEqual({ productId: 2 })
  expect(localStorage.length).toBe(0)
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
  first.setStorageValue('token', 'secret')
  first.setStorageValue('userId', 7)
  await vi.waitFor(() => expect(localStorage.length).toBe(2))
  expect(localStorage.getItem('token')).toBeNull()
  expect(localStorage.getItem('CapacitorStorage.token')).toBeNull()

  const second = await start()
  expect([second.getStorageValue('token'), second.getStorageValue('userId')]).toEqual(['secret', 7])

  // Deleted and installed again: only the encrypted store outlives that. The shell can have kept a receipt since.
  localStorage.removeItem('CapacitorStorage.userId')
  localStorage.setItem('CapacitorStorage.appleReceipts', '{}')
  expect((await start()).getStorageValue('token')).toBe('')
})

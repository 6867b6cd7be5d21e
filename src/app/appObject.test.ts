import { expect, it } from 'vitest'
import { getToken, setToken } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { loading, notices } from '@/platform/notice'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { App } from './appObject'
import { store } from './store'

it('drops the drafts of an earlier run, but not those of the run that a reload goes on with', () => {
  const drafts = () => [STORAGE.post, STORAGE.thirdProfile].map(getStorageValue)
  setToken('token')
  setStorageValue(STORAGE.post, { productId: 1 })
  setStorageValue(STORAGE.thirdProfile, { 1: {} })
  history.replaceState({}, '')
  App.onLaunch()
  expect(drafts()).toEqual([{ productId: 1 }, { 1: {} }])
  history.replaceState(null, '')
  App.onLaunch()
  expect(drafts()).toEqual(['', ''])
  expect(getToken()).toBe('token')
})

it('hides the loading indicator and remembers the state when the connection changes', () => {
  App.onLaunch()
  void loading.during(new Promise(() => {}))
  expect(notices.loading).toBeDefined()
  dispatchEvent(new Event('offline'))
  expect(notices.loading).toBeUndefined()
  expect(store.getConnected).toBe(false)
  dispatchEvent(new Event('online'))
  expect(store.getConnected).toBe(true)
})

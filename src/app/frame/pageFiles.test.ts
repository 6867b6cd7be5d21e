import { afterEach, expect, test, vi } from 'vitest'
import { loadedPage, loadTabs } from './pageFiles'

afterEach(() => vi.unstubAllGlobals())

test('the other tabs are there before they are tapped, but not where the phone is to save data', async () => {
  const isThere = () => loadedPage('pages/my/index') !== undefined
  vi.stubGlobal('navigator', { connection: { saveData: true } })
  await loadTabs()
  expect(isThere()).toBe(false)
  vi.unstubAllGlobals()
  await loadTabs()
  expect(isThere()).toBe(true)
})

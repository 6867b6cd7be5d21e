/*
 * Checks that routes and page files match one to one, and when the tabs' files are loaded ahead.
 */
import { expect, test, vi } from 'vitest'
import { pages } from '@/app/pages'
import { loadedPage, loadTable, loadTabs } from './pageFiles'

test('every route has its page, and every page its route', async () => {
  const files = pages.map(({ path }) => `/src/${path}.vue`)
  expect(Object.keys(await loadTable()).sort()).toEqual(files.sort())
})

test('the other tabs are there before they are tapped, but not where the phone is to save data', async () => {
  const isThere = () => loadedPage('pages/my/index') !== undefined
  vi.stubGlobal('navigator', { connection: { saveData: true } })
  await loadTabs()
  // The saving case must come first: a page once loaded stays in the module's map.
  expect(isThere()).toBe(false)
  vi.unstubAllGlobals()
  await loadTabs()
  expect(isThere()).toBe(true)
})

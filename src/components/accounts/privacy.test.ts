/*
 * Pins down when an entry is ready and what becomes of it when an account's options arrive. The
 * functions change the entry in place, so a test builds one, passes it on and reads it again.
 * `takeOptions` treats an entry without `privacy` as new and fills in defaults; a second call on
 * the same entry leaves them out.
 */
import { expect, test } from 'vitest'
import type { AccountPrivacyOptions, PrivacyEntry } from '@/types/privacy'
import { isReady, scopesOf, setDisclosure, takeOptions } from './privacy'

const entry = (fields: Partial<PrivacyEntry> = {}): PrivacyEntry => ({
  id: 1,
  accountId: 1,
  platform: 'tiktok',
  ...fields,
})
const levels = (...values: string[]) => values.map((value) => ({ value, name: value }))
const options: AccountPrivacyOptions = { allowComment: 1, privateLevel: levels('ALL', 'SELF_ONLY') }

// YouTube asks for a channel and ignores the scope. Only TikTok wants a brand once something is
// disclosed, so the last row is ready without one.
test.each([
  [{}, false],
  [{ visibleScope: 'ALL' }, true],
  [{ visibleScope: 'ALL', disclose: 1 }, false],
  [{ visibleScope: 'ALL', disclose: 1, brandOrganicToggle: 1 }, true],
  [{ platform: 'Youtube', visibleScope: 'ALL' }, false],
  [{ platform: 'Youtube', channelId: 'c' }, true],
  [{ platform: 'instagram' }, false],
  [{ platform: 'instagram', visibleScope: 'ALL', disclose: 1 }, true],
])('an account with %j is ready: %s', (fields, ready) => {
  expect(isReady(entry(fields))).toBe(ready)
})

test('defaults count once; what the member chose stays when the options come again', () => {
  const account = entry({ allowComment: 0 })
  takeOptions(account, options)
  expect(account).toMatchObject({ allowComment: 1, disclose: 0, visibleScope: undefined })
  Object.assign(account, { allowComment: 0, visibleScope: 'ALL', disclose: 1, brandContentToggle: 1 })
  takeOptions(account, options)
  expect(account).toMatchObject({ allowComment: 0, visibleScope: 'ALL', disclose: 1, brandContentToggle: 1 })
  // 'ALL' is not offered any more, and TikTok gets no substitute for it.
  takeOptions(account, { privateLevel: levels('SELF_ONLY') })
  expect(account.visibleScope).toBeUndefined()
})

test('a publication that was set up before keeps its disclosure', () => {
  const account = entry({ brandOrganicToggle: 1 })
  // The entry's own 1 is laid over the server's 0, and `disclose` follows from the result.
  takeOptions(account, { ...options, brandOrganicToggle: 0 })
  expect(account).toMatchObject({ disclose: 1, brandOrganicToggle: 1, brandContentToggle: 0 })
})

// Instagram falls back to the first level on offer, here 'ALL'; TikTok is left without a scope.
test.each([
  ['instagram', undefined, 'ALL'],
  ['instagram', 'SELF_ONLY', 'SELF_ONLY'],
  ['instagram', 'GONE', 'ALL'],
  ['tiktok', 'GONE', undefined],
])('on %s the scope %s becomes %s', (platform, visibleScope, expected) => {
  const account = entry({ platform, visibleScope })
  takeOptions(account, options)
  expect(account.visibleScope).toBe(expected)
})

test('what a partner pays for is not for the member alone, and no disclosure names no brand', () => {
  const account = entry({ privacy: options, brandContentToggle: 1, brandOrganicToggle: 1 })
  expect(scopesOf(account).map(({ disabled }) => disabled)).toEqual([false, true])
  // Clears both toggles, and with `brandContentToggle` goes the reason why 'SELF_ONLY' was
  // disabled.
  setDisclosure(account, 0)
  expect(account).toMatchObject({ disclose: 0, brandContentToggle: 0, brandOrganicToggle: 0 })
  expect(scopesOf(account).some(({ disabled }) => disabled)).toBe(false)
})

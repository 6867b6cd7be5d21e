/*
 * Plays a native Android phone, with its plugins replaced, to show that the back key leaves the
 * app until the member agrees and is released afterwards.
 */
import { screen } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { expect, it, vi } from 'vitest'
import { waitFor } from '@tests/app'

const phone = vi.hoisted(() => {
  // Stands in the hoisted block so that it is in place before any import below is evaluated.
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  const backKey = new Set<() => void>()
  return {
    backKey,
    exitApp: vi.fn(),
    async addListener(_: string, listener: () => void) {
      backKey.add(listener)
      return { remove: () => Promise.resolve(backKey.delete(listener)) }
    },
  }
})
vi.mock('@capacitor/app', () => ({ App: phone }))
vi.mock('@capacitor/splash-screen', () => ({ SplashScreen: { hide: () => Promise.resolve() } }))
vi.mock('@capgo/capacitor-updater', () => ({ CapacitorUpdater: { notifyAppReady: () => Promise.resolve() } }))

import { askPrivacyConsent } from './privacy'

it('leaves the app by the back key for as long as the member has not consented', async () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android')
  const asking = askPrivacyConsent()
  // The listener is added only in the course of the call; a size of 0 is falsy and makes
  // `waitUntil` try again.
  const [pressBack] = await vi.waitUntil(() => phone.backKey.size && [...phone.backKey])
  pressBack?.()
  await vi.waitFor(() => expect(phone.exitApp).toBeCalledTimes(1))
  await userEvent.click(await waitFor(() => screen.getByText('Agree')))
  await asking
  expect(phone.backKey.size).toBe(0)
})

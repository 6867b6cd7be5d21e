/*
 * Checks what `readWifi` answers on a phone, with the plugin mocked, and in a browser. Modules are
 * imported only after the surroundings are stubbed, because the reset makes them load anew and
 * read those surroundings again.
 */
import { beforeEach, expect, it, vi } from 'vitest'

const plugin = vi.hoisted(() => ({
  checkPermissions: vi.fn(),
  requestPermissions: vi.fn(),
  getWifiInfo: vi.fn(),
}))
vi.mock('@capgo/capacitor-wifi', () => ({ CapacitorWifi: plugin }))

beforeEach(() => {
  vi.resetModules()
})

const BSSID = 'a4:2b:b0:11:22:33'
const HOME = { ssid: 'Home', ip: '192.168.1.4' }

// Each row gives the answer to the permission request, what the plugin then reports, and the
// reading. A failed call and Android's placeholder address both end as 12005.
it.each([
  ['its network', 'granted', () => Promise.resolve({ ...HOME, bssid: BSSID }), { bssid: BSSID }],
  ['that the member refuses', 'denied', undefined, { problem: 'refused' }],
  ['that it has none', 'granted', () => Promise.reject(new Error('No IP address found')), { problem: 12005 }],
  [
    'that Android hides it while the phone locates nothing',
    'granted',
    () => Promise.resolve({ ...HOME, bssid: '02:00:00:00:00:00' }),
    { problem: 12005 },
  ],
])('a phone tells %s', async (_, location, info, reading) => {
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  // Anything but "granted" makes `readWifi` ask, so the row's `location` decides.
  plugin.checkPermissions.mockResolvedValue({ location: 'prompt' })
  plugin.requestPermissions.mockResolvedValue({ location })
  // A refusal returns before the network is read, so that row has no `info`.
  if (info) plugin.getWifiInfo.mockImplementation(info)
  const { readWifi } = await import('./wifi')
  expect(await readWifi()).toEqual(reading)
})

it('a browser tells none, unless its server is the one for development', async () => {
  const played = await import('./wifi')
  expect(await played.readWifi()).toHaveProperty('bssid')
  // Without this second reset the next import would return the module already loaded, and the
  // stubbed address would change nothing.
  vi.resetModules()
  vi.stubEnv('VITE_API', 'https://quvimora.example/api')
  const { openWifiSettings, readWifi } = await import('./wifi')
  expect(await readWifi()).toEqual({ problem: 12001 })
  expect(await openWifiSettings()).toBe(false)
})

import { expect, it, vi } from 'vitest'

const phone = vi.hoisted(() => ({
  getStatus: () => Promise.resolve({ connected: true, connectionType: 'wifi' }),
  report: undefined as ((connected: boolean, connectionType: string) => void) | undefined,
  addListener(_: string, listener: (status: object) => void) {
    phone.report = (connected, connectionType) => listener({ connected, connectionType })
  },
}))
vi.mock('@capacitor/network', () => ({ Network: phone }))
vi.hoisted(() => vi.stubGlobal('Capacitor', { isNativePlatform: () => true }))
const { onNetwork } = await import('./network')

it('tells of no report of the phone that brings nothing new', async () => {
  const told = vi.fn()
  onNetwork(({ isConnected }) => told(isConnected))
  const report = await vi.waitUntil(() => phone.report)
  report(true, 'wifi')
  expect(told).not.toBeCalled()
  for (let times = 0; times < 2; times++) {
    report(false, 'none')
    report(false, 'none')
    report(true, 'wifi')
    report(true, 'wifi')
  }
  report(true, 'cellular')
  expect(told.mock.calls.flat()).toEqual([false, true, false, true, true])
})

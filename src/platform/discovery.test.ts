import { expect, it, vi } from 'vitest'

type Listener = (service: object) => void

/** Looks in the network as the Android app does: a search ends the one before. */
const phone = vi.hoisted(() => {
  const listeners = new Set<Listener>()
  return {
    listeners,
    search: '',
    announce: (service: object) => listeners.forEach((listener) => listener(service)),
    addListener: (_: string, listener: Listener) => {
      listeners.add(listener)
      return Promise.resolve({ remove: () => Promise.resolve(listeners.delete(listener)) })
    },
    start({ type }: { type: string }) {
      phone.search = type
      return Promise.resolve()
    },
    stop() {
      phone.search = ''
      return Promise.resolve()
    },
  }
})
vi.mock('./serviceFinder', () => ({ ServiceFinder: phone }))

it('tells of services until it is stopped, and a search that begins meanwhile goes on', async () => {
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Mozilla/5.0 (Linux; Android 14; K)')
  const { discover } = await import('./discovery')
  const server = { name: 'AILiveServer_1', ip: '192.168.1.9' }
  const [first, second] = [vi.fn(), vi.fn()]

  const stopFirst = discover('_http._tcp.', first)
  await vi.waitFor(() => expect(phone.search).toBe('_http._tcp.'))
  phone.announce(server)
  expect(first).toBeCalledWith(server)

  stopFirst()
  const stopSecond = discover('_http._tcp.', second)
  await vi.waitFor(() => {
    phone.announce(server)
    expect(second).toBeCalledWith(server)
  })
  expect(first).toBeCalledTimes(1)
  expect(phone.search).toBe('_http._tcp.')

  stopSecond()
  await vi.waitFor(() => expect(phone.search).toBe(''))
  expect(phone.listeners.size).toBe(0)
})

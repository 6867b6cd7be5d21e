import { beforeEach, expect, it, vi } from 'vitest'

type Listener = (event: object) => void
const phone = vi.hoisted(() => ({
  listeners: new Map<string, Listener>(),
  addListener: (name: string, listener: Listener) =>
    Promise.resolve(void phone.listeners.set(name, listener)),
  permission: 'granted',
  startJPush: vi.fn(),
  requestPermissions: vi.fn(),
  getRegistrationID: vi.fn(),
}))
vi.mock('@capacitor/app', () => ({ App: { addListener: phone.addListener } }))
vi.mock('capacitor-plugin-jpush', () => ({
  JPush: { ...phone, checkPermissions: () => Promise.resolve({ permission: phone.permission }) },
}))

beforeEach(() => {
  vi.resetModules()
  vi.useFakeTimers()
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  vi.stubEnv('VITE_JPUSH_APP_KEY', 'key')
  phone.listeners.clear()
  phone.permission = 'granted'
  for (const call of [phone.startJPush, phone.requestPermissions]) call.mockResolvedValue({})
})

it('tells of an opened notification, whether the app ran or was started by it', async () => {
  const { push } = await import('./push')
  const told = vi.fn()
  push.onRemote(({ notificationEventType, extras }) => told(notificationEventType, extras))
  await vi.waitFor(() => expect(phone.startJPush).toBeCalled())

  const extras = { jumpType: '2', jumpJson: '{"orderNoList":["A","B"]}' }
  const url = `notification:${encodeURIComponent(JSON.stringify(extras))}`
  phone.listeners.get('appUrlOpen')?.({ url })
  phone.listeners.get('notificationOpened')?.({
    rawData: { extra: { jumpType: 12, jumpJson: '35', aps: {} } },
  })
  phone.listeners.get('appUrlOpen')?.({ url: 'wx1://oauth?code=1' })
  expect(told.mock.calls).toEqual([
    ['notificationOpened', { jumpType: 2, jumpJson: { orderNoList: ['A', 'B'] } }],
    ['notificationOpened', { jumpType: 12, jumpJson: '35' }],
  ])
})

it('asks for the permission when the member signs in, not before, and waits for the phone’s id', async () => {
  phone.permission = 'prompt'
  const { push } = await import('./push')
  push.onRemote(() => {})
  await vi.waitFor(() => expect(phone.listeners.size).toBe(2))
  await vi.advanceTimersByTimeAsync(0)
  expect(phone.startJPush).not.toBeCalled()

  phone.getRegistrationID
    .mockResolvedValueOnce({ registrationId: '' })
    .mockResolvedValue({ registrationId: 'r1' })
  const registration = push.registration()
  await vi.advanceTimersByTimeAsync(1000)
  expect(await registration).toEqual({ registerID: 'r1' })
  expect(phone.requestPermissions).toBeCalledTimes(1)
  expect(phone.startJPush).toBeCalledTimes(1)
})

it('stays silent without a key', async () => {
  vi.stubEnv('VITE_JPUSH_APP_KEY', '')
  const { push } = await import('./push')
  const registered = vi.fn()
  push.onRemote(registered)
  void push.registration().then(registered)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(registered).not.toBeCalled()
  expect(phone.listeners.size).toBe(0)
})

import { beforeEach, expect, it, vi } from 'vitest'
import { push, type PushEvent } from '@/platform/push'
import { beSignedIn, openPage, routes } from '@tests/app'
import { initLocalPushListener, initPushListener, setPushDevice } from './jgPush'

const START = 'pages/common/questons/index'
const OPENED: PushEvent = {
  notificationEventType: 'notificationOpened',
  messageID: 'n1',
  extras: { jumpType: 5 },
}
const ARRIVED: PushEvent = { ...OPENED, notificationEventType: 'notificationArrived' }

/** How the push service of a phone, which a browser lacks, tells of notifications. */
let tellRemote: (event: PushEvent) => void
let tellLocal: (event: PushEvent) => void

beforeEach(async () => {
  vi.spyOn(push, 'onRemote').mockImplementation((listener) => (tellRemote = listener))
  vi.spyOn(push, 'onLocal').mockImplementation((listener) => (tellLocal = listener))
  initPushListener()
  initLocalPushListener()
  await openPage(START)
})

it('an opened notification leads a signed-in member to its page', () => {
  tellRemote(OPENED)
  expect(routes()).toEqual([START])
  beSignedIn()
  tellRemote(ARRIVED)
  expect(routes()).toEqual([START])
  tellRemote(OPENED)
  expect(routes()).toEqual([START, 'pages/send/list/index'])
})

it('a local notification is removed when it is opened', () => {
  beSignedIn()
  const removeLocal = vi.spyOn(push, 'removeLocal')
  tellLocal(ARRIVED)
  expect(removeLocal).not.toBeCalled()
  tellLocal(OPENED)
  expect(removeLocal).toBeCalledWith('n1')
  expect(routes()).toEqual([START, 'pages/send/list/index'])
})

it('the server learns how to reach this phone', async () => {
  vi.spyOn(push, 'registration').mockResolvedValue({ registerID: 'r1' })
  const fetch = vi.spyOn(globalThis, 'fetch')
  beSignedIn()
  await setPushDevice()
  expect(fetch.mock.calls[0]?.[0]).toMatch(/\/Jiguang\/setDevice\?registrationId=r1$/)
})

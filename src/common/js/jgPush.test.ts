import { beforeEach, expect, it, vi } from 'vitest'
import { open } from '@/platform/pages'
import { push, type PushEvent } from '@/platform/push'
import { beSignedIn, failVideos, openPage, pickFile, routes, see, tap } from '@tests/app'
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

it('one that leads to a tab closes a recording only when the member says so', async () => {
  const toTab = () => tellRemote({ ...OPENED, extras: { jumpType: 4 } })
  failVideos()
  beSignedIn()
  open('pages/common/face/index')
  await tap('进入录制')
  await pickFile('the sentence', 'me.mp4')
  await see('重新录制')
  tellRemote(OPENED)
  toTab()
  await see(/录制的内容还没有保存/)
  await tap('取消')
  expect(routes()).toEqual([START, 'pages/common/face/index'])
  await see('重新录制')
  toTab()
  await tap('直接退出')
  expect(routes()).toEqual(['pages/send/index'])

  open('pages/common/face/index')
  toTab()
  expect(routes()).toEqual(['pages/send/index'])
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

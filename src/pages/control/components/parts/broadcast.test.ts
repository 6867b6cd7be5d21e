import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { askPc } from '@/components/live/pcSuite'
import { getUserId, setLiveFindDevice } from '@/config/session'
import { relaunch } from '@/platform/pages'
import {
  beSignedIn,
  bodiesAt,
  forgetToast,
  openPage,
  page,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { take } from '@tests/component'
import { aiServer, bindLiveDevices, otherPc, pc } from '@tests/liveDevices'
import { demo, holdNext, loseAnswer, server, setOffline } from '@tests/server'
import { useBroadcast } from './broadcast'

const { device, control } = API.live

const on = { begin: vi.fn(), end: vi.fn() }
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const session = () => demo().liveSessions[1]!

/** On the page that shows the second session, whose program is ready. */
async function onPage() {
  await openPage('pages/common/questons/index')
  return take(() => useBroadcast(session().liveSessionNo, on))
}

/** The PC may have heard of it, and begin late. */
async function afterFailedStart() {
  const live = await onPage()
  setOffline(true)
  await live.start()
  setOffline(false)
  await wait(4100)
  return live
}

const leave = () => relaunch('pages/common/policy/index')

beforeEach(() => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  beSignedIn()
  bindLiveDevices()
  pc().cameraType = 3
})

it('tells the server every five seconds that the live goes on, until it has ended', async () => {
  const told = bodiesAt(control.syncSessionStatus)
  const live = await onPage()
  await live.start()
  expect(on.begin).toBeCalledTimes(1)
  await wait(5100)
  setOffline(true)
  await wait(5000)
  expect(toastText()).toContain('网络不佳')
  expect([live.isStartPlay.value, live.isUnclear.value]).toEqual([true, true])
  setOffline(false)
  await wait(5000)
  expect(live.isUnclear.value).toBe(false)
  expect(told).toEqual(Array(3).fill({ liveSessionNo: session().liveSessionNo, liveStatus: 1 }))

  await live.end()
  expect(toastText()).toBe('操作成功')
  expect([live.isStartPlay.value, pc().onAir]).toEqual([false, undefined])
  expect(on.end).toBeCalledTimes(1)
  await wait(20_000)
  expect(told).toHaveLength(3)
})

it.each([
  [{ code: 1, data: 'no camera', msg: 'refused' }, 'no camera'],
  [{ code: -2, msg: 'still at it' }, 'still at it'],
  [{ code: 7 }, '连接失败'],
])('says why a start was refused: %o', async (data, reason) => {
  const live = await onPage()
  server.failNext(device.pcStartLive, { data })
  await live.start()
  expect(toastText()).toBe(reason)
  expect([live.isStartPlay.value, live.whyNotStarted.value]).toEqual([false, reason])
  expect(on.begin).not.toBeCalled()
  await live.start()
  expect([live.isStartPlay.value, live.whyNotStarted.value]).toEqual([true, ''])
})

it('knows after a reload of a start that was under way', async () => {
  const before = await onPage()
  loseAnswer(device.pcStartLive)
  await before.start()
  const live = take(() => useBroadcast(session().liveSessionNo, on))
  // Who leaves before the session has come ends it too.
  expect(live.isUnclear.value).toBe(true)
  live.take({ liveSessionNo: session().liveSessionNo, liveStatus: '0' })
  expect([live.isUnclear.value, live.isStartPlay.value]).toEqual([true, false])
  await wait(4100)
  expect([live.isUnclear.value, live.isStartPlay.value]).toEqual([false, true])
})

it('does not say after a reload that a live goes on whose end the server has yet to hear of', async () => {
  const before = await onPage()
  await before.start()
  await wait(5100)
  aiServer().isLive = false
  const told = bodiesAt(control.syncSessionStatus)
  const live = take(() => useBroadcast(session().liveSessionNo, on))
  live.take({ liveSessionNo: session().liveSessionNo, liveStatus: '1' })
  await wait(10_000)
  expect([live.isStartPlay.value, live.isUnclear.value, told]).toEqual([true, true, []])
})

it('finds a live on air whose start is refused because an earlier one has worked late', async () => {
  const live = await onPage()
  server.failNext(device.pcStartLive, { data: { code: 1, data: 'already on air' } })
  session().liveStatus = '1'
  await live.start()
  await waitFor(() => expect(live.isStartPlay.value).toBe(true))
  expect(toastText()).toBe('already on air')
})

it('asks what became of a start whose answer was lost, until somebody knows', async () => {
  const live = await onPage()
  loseAnswer(device.pcStartLive)
  await live.start()
  expect([live.isUnclear.value, live.isStartPlay.value]).toEqual([true, false])
  setOffline(true)
  await wait(10_000)
  expect(live.isUnclear.value).toBe(true)
  setOffline(false)
  await wait(2100)
  expect([live.isUnclear.value, live.isStartPlay.value]).toEqual([false, true])
  expect(on.begin).toBeCalledTimes(1)
})

it('shows a live on air that the PC has begun after its start was taken for failed', async () => {
  const live = await afterFailedStart()
  expect([live.isStartPlay.value, live.whyNotStarted.value]).toEqual([false, '连接失败'])
  // The API server may hear of it only from this page.
  aiServer().isLive = true
  await wait(6200)
  expect([live.isStartPlay.value, live.whyNotStarted.value]).toEqual([true, ''])
  const started = bodiesAt(device.pcStartLive)
  await live.start()
  expect(started).toEqual([])
  expect(on.begin).toBeCalledTimes(1)
})

it('still finds a start that works late when the PC has refused another', async () => {
  const live = await afterFailedStart()
  server.failNext(device.pcStartLive, { data: { code: 1, data: 'busy' } })
  await live.start()
  await wait(2100)
  expect([live.isStartPlay.value, live.whyNotStarted.value]).toEqual([false, 'busy'])
  aiServer().isLive = true
  await wait(6200)
  expect(live.isStartPlay.value).toBe(true)
})

it('ends a start that may work late for who leaves while the PC refuses another', async () => {
  const live = await afterFailedStart()
  const ended = bodiesAt(device.pcStopLive)
  server.failNext(device.pcStartLive, { data: { code: 1, data: 'busy' } })
  const release = holdNext(device.pcStartLive)
  void live.start()
  leave()
  release()
  await waitFor(() => expect(ended).toHaveLength(1))
})

it.each([
  ['start', false],
  ['end', true],
] as const)('says that a %s which never arrived has failed', async (what, isStill) => {
  const live = await onPage()
  if (isStill) await live.start()
  setOffline(true)
  await live[what]()
  setOffline(false)
  expect(live.isUnclear.value).toBe(true)
  await wait(4100)
  expect(toastText()).toBe('连接失败')
  expect([live.isUnclear.value, live.isStartPlay.value]).toEqual([false, isStill])
  expect(live.whyNotStarted.value).toBe(isStill ? '' : '连接失败')
})

it('takes a machine that fails without a word for one that refuses', async () => {
  const live = await onPage()
  await live.start()
  server.failNext(device.pcStopLive, { status: 503 })
  await live.end()
  expect([toastText(), live.isStartPlay.value]).toEqual(['连接失败', true])
})

it('is on air while the AI live server says so, whatever the session has', async () => {
  const live = await onPage()
  await live.start()
  loseAnswer(device.pcStopLive)
  await live.end()
  aiServer().isLive = true
  await wait(4100)
  expect(live.isStartPlay.value).toBe(true)
  expect(on.end).not.toBeCalled()
})

it.each(['late', 'lost'])('ends a live whose page was left before its %s start', async (answer) => {
  const live = await onPage()
  const ended = bodiesAt(device.pcStopLive)
  const release = holdNext(device.pcStartLive)
  if (answer === 'lost') loseAnswer(device.pcStartLive)
  void live.start()
  await waitFor(() => expect(pc().onAir).toBeDefined())
  live.leave()
  leave()
  expect(ended).toEqual([])
  release()
  await waitFor(() => expect(pc().onAir).toBeUndefined())
  expect(ended).toEqual([{ memberId: demo().id, liveSessionNo: session().liveSessionNo, actionType: 1 }])
})

it('notices that somebody else has ended the live, and tells the server no more of it', async () => {
  const live = await onPage()
  await live.start()
  await wait(5100)
  const told = bodiesAt(control.syncSessionStatus)
  session().liveStatus = '2'
  aiServer().isLive = false
  await wait(5000)
  expect([live.isStartPlay.value, live.isEndedElsewhere.value]).toEqual([false, true])
  expect(on.end).toBeCalledTimes(1)
  await wait(10_000)
  expect(told).toEqual([])
})

/** What an API server is told that takes every word that a live goes on, and changes nothing. */
function heedlesslyTold() {
  const { fetch } = server
  server.fetch = async (request) =>
    request.url.endsWith(control.syncSessionStatus) ? Response.json({ code: 0 }) : fetch(request)
  return bodiesAt(control.syncSessionStatus)
}

/** Another phone has begun the next session on the same AI live server. */
function beginNext() {
  demo().liveSessions[0]!.liveStatus = '1'
  aiServer().isLive = true
}

it('takes no other live for its own that was ended while nobody could be reached', async () => {
  const live = await onPage()
  await live.start()
  setOffline(true)
  await wait(5100)
  session().liveStatus = '2'
  beginNext()
  setOffline(false)
  await wait(5100)
  expect([live.isStartPlay.value, live.isEndedElsewhere.value]).toEqual([false, true])
})

it('takes no other live for its own that was ended while the phone slept', async () => {
  const live = await onPage()
  await live.start()
  await wait(5100)
  session().liveStatus = '2'
  beginNext()
  const told = heedlesslyTold()
  vi.setSystemTime(Date.now() + 60_000)
  await wait(5100)
  expect([live.isStartPlay.value, live.isEndedElsewhere.value, told]).toEqual([false, true, []])
})

it('takes no other live for its own that began right after it, also when the API server hears late of that', async () => {
  const live = await onPage()
  await live.start()
  await endAtThePc()
  aiServer().isLive = true
  await wait(6000)
  beginNext()
  await wait(5100)
  expect([live.isStartPlay.value, live.isEndedElsewhere.value]).toEqual([false, true])
})

it('takes the live that it has ended for no other whose start the PC refuses', async () => {
  const live = await onPage()
  await live.start()
  await live.end()
  // The API server has yet to hear of the end.
  session().liveStatus = '1'
  server.failNext(device.pcStartLive, { data: { code: 1, data: 'busy' } })
  await live.start()
  await wait(100)
  expect([live.isStartPlay.value, live.whyNotStarted.value]).toEqual([false, 'busy'])
})

async function afterEnd() {
  const live = await onPage()
  await live.start()
  await live.end()
  return live
}

it.each([
  ['a start has failed', afterFailedStart],
  ['it was ended here', afterEnd],
])('starts no live on a second PC that another phone has begun since %s', async (_, before) => {
  const live = await before()
  const told = bodiesAt(control.syncSessionStatus)
  const begun = { liveSessionNo: session().liveSessionNo, liveStatus: '1', liveDeviceId: otherPc().id }
  Object.assign(session(), begun)
  expect(await live.mayBegin(begun)).toBe(false)
  await wait(5100)
  expect([live.isStartPlay.value, told]).toEqual([true, []])
})

it.each([0, 2500])(
  'takes no other live for its failed start, of which the server hears after %i ms',
  async (ms) => {
    const live = await afterFailedStart()
    const told = bodiesAt(control.syncSessionStatus)
    aiServer().isLive = true
    await wait(ms)
    beginNext()
    await wait(10_000)
    expect([live.isStartPlay.value, live.whyNotStarted.value, told]).toEqual([false, '连接失败', []])
  },
)

it('stays with the machines that have the live when others are linked meanwhile', async () => {
  const live = await onPage()
  await live.start()
  bindLiveDevices(otherPc())
  setLiveFindDevice({ deviceId: 'other', ip: 'nowhere.invalid' })
  // Only the AI live server that has it knows of the live.
  session().liveStatus = '0'
  await wait(5100)
  expect([live.isStartPlay.value, live.isUnclear.value]).toEqual([true, false])
  await live.end()
  expect([live.isStartPlay.value, pc().onAir]).toEqual([false, undefined])
})

const endAtThePc = () =>
  askPc(device.pcStopLive, { memberId: demo().id, liveSessionNo: session().liveSessionNo })

it('goes on with a live that its PC has begun, however late the AI live server says so', async () => {
  const live = await onPage()
  // The API server hears of it from this page alone.
  server.failNext(device.pcStartLive, { data: { code: 0 } })
  await live.start()
  await wait(40_000)
  expect([live.isStartPlay.value, session().liveStatus]).toEqual([true, '1'])
  aiServer().isLive = true
  await wait(5000)
  expect([live.isStartPlay.value, live.isUnclear.value]).toEqual([true, false])
  expect(on.begin).toBeCalledTimes(1)
})

it('goes on with a live that has begun again while the API server still takes it for ended', async () => {
  const live = await onPage()
  await live.start()
  await live.end()
  server.failNext(device.pcStartLive, { data: { code: 0 } })
  await live.start()
  await wait(10_000)
  expect([live.isStartPlay.value, live.whyNotStarted.value]).toEqual([true, ''])
  aiServer().isLive = true
  await wait(5000)
  expect(live.isUnclear.value).toBe(false)
  expect(on.begin).toBeCalledTimes(2)
})

it('leaves a live on air that its PC has begun and that no other machine has heard of', async () => {
  const live = await onPage()
  heedlesslyTold()
  server.failNext(device.pcStartLive, { data: { code: 0 } })
  await live.start()
  await wait(40_000)
  expect([live.isStartPlay.value, session().liveStatus]).toEqual([true, '0'])
  const reloaded = take(() => useBroadcast(session().liveSessionNo, on))
  reloaded.take({ liveSessionNo: session().liveSessionNo, liveStatus: '0' })
  await wait(40_000)
  expect([reloaded.isStartPlay.value, reloaded.whyNotStarted.value]).toEqual([true, ''])
})

it.each([
  ['one refused report', () => server.failNext(control.syncSessionStatus, { code: 500 })],
  ['no sign of it yet', () => server.failNext(device.liveStatus, { data: { status: false } })],
])('notices that there is no live any more after %s', async (_, prepare) => {
  const live = await onPage()
  prepare()
  await live.start()
  expect(live.isStartPlay.value).toBe(true)
  await endAtThePc()
  await wait(30_000)
  expect([live.isStartPlay.value, live.isUnclear.value]).toEqual([false, false])
})

it('is over when the PC has none to end and the AI live server neither, whatever the API server has heard', async () => {
  const live = await onPage()
  await live.start()
  await wait(5100)
  // The PC was started anew.
  pc().onAir = undefined
  aiServer().isLive = false
  await wait(5100)
  expect([live.isStartPlay.value, live.isUnclear.value]).toEqual([true, true])
  server.failNext(device.pcStopLive, { data: { code: 1, data: 'no such live' } })
  await live.end()
  await wait(100)
  expect([live.isStartPlay.value, live.isUnclear.value]).toEqual([false, false])
  // It runs after all, or another phone has begun it again.
  aiServer().isLive = true
  expect(await live.mayBegin({ liveSessionNo: session().liveSessionNo, liveStatus: '1' })).toBe(false)
  expect(live.isStartPlay.value).toBe(true)
})

it.each(['0', '2'])(
  'goes on with a live that its PC has just begun and is too busy to end: %s',
  async (before) => {
    session().liveStatus = before
    const live = await onPage()
    heedlesslyTold()
    server.failNext(device.pcStartLive, { data: { code: 0 } })
    await live.start()
    server.failNext(device.pcStopLive, { data: { code: 1, data: 'busy' } })
    await live.end()
    await wait(100)
    expect([live.isStartPlay.value, live.isEndedElsewhere.value]).toEqual([true, false])
    // It was started anew since, and has none.
    await wait(20_000)
    server.failNext(device.pcStopLive, { data: { code: 1, data: 'no such live' } })
    await live.end()
    await waitFor(() => expect(live.isStartPlay.value).toBe(false))
    expect(await live.mayBegin({ liveSessionNo: session().liveSessionNo, liveStatus: '1' })).toBe(true)
  },
)

it.each([
  ['refuses', { data: { code: 1, data: 'no such live' } }],
  ['does not answer', 'silence' as const],
])('ends a start that has failed, for who leaves, whose PC %s: without a word', async (_, fault) => {
  const live = await afterFailedStart()
  const ended = bodiesAt(device.pcStopLive)
  expect(live.whyNotStarted.value).toBe('连接失败')
  forgetToast()
  server.failNext(device.pcStopLive, fault)
  live.leave()
  leave()
  await wait(70_000)
  expect(ended).toHaveLength(1)
  expect([toastText(), page().queryByRole('dialog')]).toEqual(['', null])
})

it('asks who leaves after a failed start before it ends what another phone has begun since', async () => {
  await afterFailedStart()
  // Nobody looks while the phone lies there.
  await askPc(device.pcStartLive, { liveSessionNo: session().liveSessionNo })
  leave()
  await see('您的直播仍在进行。')
  expect(pc().onAir).toBeDefined()
  await tap('取消')
  await wait(70_000)
  expect([pc().onAir, page().queryByRole('dialog')]).toEqual([session().liveSessionNo, null])
})

it.each([
  ['is looked for', 0],
  ['was taken for failed', 4100],
])('offers to end a start that works late to who has left while it %s', async (_, ms) => {
  const live = await onPage()
  setOffline(true)
  await live.start()
  setOffline(false)
  await wait(ms)
  live.leave()
  leave()
  await wait(10_000)
  await askPc(device.pcStartLive, { liveSessionNo: session().liveSessionNo })
  await see('您的直播仍在进行。')
  await tap('结束直播')
  await waitFor(() => expect(pc().onAir).toBeUndefined())
})

it('asks who has left the page to end the live once more when no answer came', async () => {
  const live = await onPage()
  await live.start()
  setOffline(true)
  live.leave()
  leave()
  await see(/直播可能还在进行/)
  setOffline(false)
  await tap('结束直播')
  await waitFor(() => expect(pc().onAir).toBeUndefined())
})

it('tells of a refused end also after its page was left, and offers another', async () => {
  const live = await onPage()
  await live.start()
  server.failNext(device.pcStopLive, { data: { code: 1, data: 'still sending' } })
  live.leave()
  leave()
  await waitFor(() => expect(toastText()).toBe('still sending'))
  await see('您的直播仍在进行。')
  await tap('结束直播')
  await waitFor(() => expect(pc().onAir).toBeUndefined())
})

it('lets a member whose session is lost end the live that goes on', async () => {
  const live = await onPage()
  await live.start()
  server.failNext(control.syncSessionStatus, { code: 401 })
  await wait(7000)
  expect(routes()).toEqual(['pages/common/login/index'])
  await see('您的直播仍在进行。')
  // The sign-in page has forgotten who it was.
  await waitFor(() => expect(getUserId()).toBe(''))
  expect(pc().onAir).toBeDefined()
  await tap('结束直播')
  await waitFor(() => expect(pc().onAir).toBeUndefined())
})

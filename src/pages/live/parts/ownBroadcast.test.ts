import { expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { back, open, relaunch, type QueryInput } from '@/platform/pages'
import { stack } from '@/platform/pages/stack'
import { openPage, page, pathsAsked, routes, see, tap, toastText, waitFor } from '@tests/app'
import { aiServer } from '@tests/liveDevices'
import { BEFORE, filmForDemo, goLive, openPlayer, PLAY, QUERY, session } from '@tests/livePhone'
import { demo, holdNext, loseAnswer, server, setOffline } from '@tests/server'

const { liveStart, liveEnd, liveStatus } = API.live.device

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

filmForDemo()

it('is ready again after a failed start, and ends it all the same when it is left', async () => {
  server.failNext(liveStart, { status: 503 })
  await openPlayer()
  const paths = pathsAsked()
  await tap('立即直播')
  await waitFor(() => expect(toastText()).toBe('连接失败'))
  await see('立即直播')
  back(1, 'user')
  await waitFor(() => expect(session().liveStatus).toBe('2'))
  expect(paths.filter((path) => path === liveEnd)).toHaveLength(1)
})

it('finds out whether it is on air when nobody has answered its start', async () => {
  await openPlayer()
  await see('立即直播')
  loseAnswer(liveStart)
  server.failNext(liveStatus, { status: 503 })
  await tap('立即直播')
  await see('提示：没有收到回复，正在确认是否在直播。')
  expect([aiServer().isLive, session().liveStatus]).toEqual([true, '0'])
  await wait(5000)
  await see('正在直播')
  await waitFor(() => expect(session().liveStatus).toBe('1'))
})

it.each([
  ['got no answer', 'silence', 70_000],
  ['was accepted', { data: {} }, 10_000],
] as const)(
  'offers to end a start that %s and works only after the page was left',
  async (_, answer, late) => {
    await openPlayer()
    server.failNext(liveStart, answer)
    await tap('立即直播')
    await wait(2000)
    back(1, 'user')
    await wait(late)
    aiServer().isLive = true
    await see(UNANSWERED)
    await tap('重试')
    await waitFor(() => expect(aiServer().isLive).toBe(false))
  },
)

it('offers to end a second start that works late', async () => {
  for (const one of demo().liveSessions) one.bgType = 1
  server.failNext(liveStart, { data: {} })
  await openPlayer()
  await tap('立即直播')
  await wait(30_000)
  await see('连接失败')
  server.failNext(liveStart, 'silence')
  await tap('立即直播')
  await wait(2000)
  back(1, 'user')
  await wait(70_000)
  aiServer().isLive = true
  await see(UNANSWERED)
})

it('ends nothing where nothing was begun', async () => {
  await openPlayer()
  await see('立即直播')
  const paths = pathsAsked()
  back(1, 'user')
  await wait(1000)
  expect(paths).toEqual([])
})

it('ends a start that is answered after the page was left', async () => {
  await openPlayer()
  const release = holdNext(liveStart, 'request')
  await tap('立即直播')
  await wait(500)
  back(1, 'user')
  release()
  await waitFor(() => expect(session().liveStatus).toBe('2'))
  await wait(1000)
  expect([aiServer().isLive, session().liveStatus]).toEqual([false, '2'])
})

it('ends such a start also while the API server has yet to hear that the last live there is over', async () => {
  await openPlayer()
  const release = holdNext(liveStart, 'request')
  await tap('立即直播')
  await wait(500)
  demo().liveSessions[1]!.liveStatus = '1'
  back(1, 'user')
  release()
  await wait(2000)
  expect(aiServer().isLive).toBe(false)
})

it('ends a start without an answer also while the API server says nothing', async () => {
  await openPlayer()
  loseAnswer(liveStart)
  server.failNext(liveStatus, { status: 503 })
  await tap('立即直播')
  await see('提示：没有收到回复，正在确认是否在直播。')
  server.failNext(API.live.control.sessionList, 'silence')
  back(1, 'user')
  await wait(4000)
  expect(aiServer().isLive).toBe(false)
})

it('ends a live of which the API server has not taken the beginning yet', async () => {
  const told = API.live.live.sessionStatus + `/${session().liveSessionNo}/2`
  server.failNext(told, 'silence')
  await goLive()
  back(1, 'user')
  await wait(4000)
  expect(aiServer().isLive).toBe(false)
  await wait(60_000)
  await waitFor(() => expect(session().liveStatus).toBe('2'))
})

it('begins no live before the last one has ended', async () => {
  for (const one of demo().liveSessions) one.bgType = 1
  await goLive()
  const release = holdNext(liveEnd, 'request')
  back(1, 'user')
  open(PLAY, QUERY)
  await tap('立即直播')
  await wait(500)
  release()
  await see('正在直播')
  await wait(1000)
  expect(aiServer().isLive).toBe(true)
})

it('says so when nobody answers an end, and tries it again', async () => {
  await goLive()
  setOffline(true)
  back(1, 'user')
  await see('没有收到回复，直播可能还在进行。')
  setOffline(false)
  await tap('重试')
  await waitFor(() => expect([aiServer().isLive, session().liveStatus]).toEqual([false, '2']))
})

const UNANSWERED = '没有收到回复，直播可能还在进行。'

it.each([
  ['has gone on to another page', () => relaunch('pages/home/index')],
  ['has opened it anew', () => open(PLAY, QUERY)],
])('tells that an end was lost to who %s meanwhile', async (_, goOn) => {
  await goLive()
  server.failNext(liveEnd, 'silence')
  back(1, 'user')
  await wait(2000)
  goOn()
  await wait(60_000)
  await see(UNANSWERED)
  await tap('重试')
  await waitFor(() => expect([aiServer().isLive, session().liveStatus]).toEqual([false, '2']))
})

it('leaves a live alone that was begun after one whose end was lost', async () => {
  for (const one of demo().liveSessions) one.bgType = 1
  await goLive()
  server.failNext(liveEnd, 'silence')
  back(1, 'user')
  open(PLAY, QUERY)
  await tap('立即直播')
  await wait(62_000)
  await see('正在直播')
  expect(page().queryByText(UNANSWERED)).toBeNull()
})

it('is ready again when the AI live server never goes on air, and says so when it does late', async () => {
  server.failNext(liveStart, { data: {} })
  await openPlayer()
  await tap('立即直播')
  await see('正在直播')
  await wait(30_000)
  await see('立即直播')
  await see('连接失败')
  expect(session().liveStatus).toBe('2')
  aiServer().isLive = true
  await wait(5000)
  await see('正在直播')
  await waitFor(() => expect(session().liveStatus).toBe('1'))
})

it('knows its live when that begins late, and the API server has heard neither of it nor of the end of the last', async () => {
  demo().liveSessions[1]!.liveStatus = '1'
  server.failNext(API.live.live.sessionStatus + `/${session().liveSessionNo}/2`, 'silence')
  server.failNext(liveStart, { data: {} })
  await openPlayer()
  await tap('立即直播')
  await wait(9000)
  aiServer().isLive = true
  await wait(30_000)
  await see('正在直播')
  back(1, 'user')
  await wait(1000)
  expect(aiServer().isLive).toBe(false)
  await wait(60_000)
  await waitFor(() => expect(session().liveStatus).toBe('2'))
})

it('goes on when its session expires or the server hangs, until somebody else ends it', async () => {
  await goLive()
  const { syncNetworkStatus } = API.live.live
  server.failNext(syncNetworkStatus, { code: 401 })
  server.failNext(liveStatus, { status: 503 })
  await wait(8000)
  await see('提示：没有收到回复，正在确认是否在直播。')
  await see('正在直播')
  expect(routes()).toEqual([BEFORE, PLAY])

  const paths = pathsAsked()
  aiServer().isLive = false
  await wait(5000)
  await see('提示：直播已结束。')
  await waitFor(() => expect(session().liveStatus).toBe('2'))
  back(1, 'user')
  await wait(1000)
  expect(paths).not.toContain(liveEnd)
})

it('films on after a gap in the network in which its session has ended', async () => {
  await goLive()
  server.world.sessions.clear()
  setOffline(true)
  await wait(10_000)
  setOffline(false)
  await wait(10_000)
  await see('正在直播')
  expect([routes(), aiServer().isLive]).toEqual([[BEFORE, PLAY], true])
})

it('films on when its session has ended before the API server heard of the live', async () => {
  await openPlayer()
  await see('立即直播')
  const release = holdNext(liveStart)
  await tap('立即直播')
  await wait(500)
  server.world.sessions.clear()
  release()
  await see('正在直播')
  await wait(5000)
  expect([routes(), aiServer().isLive]).toEqual([[BEFORE, PLAY], true])
})

/** Another phone has begun it on the same AI live server. */
function beginNext() {
  demo().liveSessions[1]!.liveStatus = '1'
  aiServer().isLive = true
}

it('leaves the next live alone when its own was ended while it was out of touch', async () => {
  await goLive()
  setOffline(true)
  await wait(8000)
  session().liveStatus = '2'
  beginNext()
  setOffline(false)
  await see('提示：直播已结束。')
  back(1, 'user')
  await wait(1000)
  expect(aiServer().isLive).toBe(true)
})

it('leaves the next live alone when it was out of touch from its start on', async () => {
  server.failNext(liveStart, { data: {} })
  await openPlayer()
  await tap('立即直播')
  await wait(1000)
  setOffline(true)
  await wait(60_000)
  session().liveStatus = '2'
  beginNext()
  setOffline(false)
  await wait(6000)
  back(1, 'user')
  await wait(1000)
  expect(aiServer().isLive).toBe(true)
})

it('notices the next live also when the API server hears late of it', async () => {
  await goLive()
  setOffline(true)
  await wait(8000)
  aiServer().isLive = true
  setOffline(false)
  await wait(20_000)
  await see('正在直播')
  session().liveStatus = '2'
  beginNext()
  await see('提示：直播已结束。')
  back(1, 'user')
  await wait(1000)
  expect(aiServer().isLive).toBe(true)
})

it.each([
  ['got no answer', 'silence', 62_000],
  ['was accepted', { data: {} }, 22_000],
] as const)('leaves the next live alone when its own %s and never began', async (_, answer, ms) => {
  await openPlayer()
  server.failNext(liveStart, answer)
  await tap('立即直播')
  await wait(ms)
  aiServer().isLive = true
  // The API server hears of it a little later.
  await wait(5500)
  beginNext()
  await wait(10_000)
  await see('立即直播')
  back(1, 'user')
  await waitFor(() => expect(session().liveStatus).toBe('2'))
  expect(aiServer().isLive).toBe(true)
})

it('puts no live on air because an address names one', async () => {
  await openPage(PLAY, { ...QUERY, sn: session().liveSessionNo })
  await see('立即直播')
})

/** A browser loads the page anew, which has written this into its address. */
async function reload(query: QueryInput) {
  await openPage(BEFORE)
  open(PLAY, query)
  stack.value.at(-1)!.isRestored = true
}

it('notices after a reload that its live has ended', async () => {
  await goLive()
  await wait(100)
  const { query } = stack.value.at(-1)!
  relaunch(BEFORE)
  await waitFor(() => expect(session().liveStatus).toBe('2'))
  session().liveStatus = '0'
  await reload(query)
  await see('提示：直播已结束。')
})

it('ends a live that begins only after a reload', async () => {
  await reload({ ...QUERY, sn: session().liveSessionNo })
  await see('立即直播')
  await wait(6000)
  aiServer().isLive = true
  await see('正在直播')
  await waitFor(() => expect(session().liveStatus).toBe('1'))
  back(1, 'user')
  await waitFor(() => expect([aiServer().isLive, session().liveStatus]).toEqual([false, '2']))
})

it('ends after a reload what it has begun, also when the API server names the next session by then', async () => {
  const { liveSessionNo } = session()
  session().liveStatus = '2'
  aiServer().isLive = true
  await reload({ ...QUERY, sn: liveSessionNo, run: '1' })
  await see('正在直播')
  back(1, 'user')
  await waitFor(() => expect(aiServer().isLive).toBe(false))
})

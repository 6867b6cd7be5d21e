/*
 * Drives the page with the list of live sessions against a demo server and demo PCs, whose data
 * the tests change directly. Before each test the member is signed in and the devices are bound; a
 * test then opens the page, picks an item from a card's menu and checks the toast, the card or the
 * PC's onAir. Several tests change a session after the page has loaded, so that what the list
 * shows and what holds by then differ.
 */
import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { startLive } from '@/components/live/pcSuite'
import { API } from '@/config/api'
import { back } from '@/platform/pages'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { bindLiveDevices, otherPc, pc } from '@tests/liveDevices'
import { demo, server, setOffline } from '@tests/server'

const SESSIONS = 'pages/control/v2/session'
const { device } = API.live

const WAITING = '周五晚间家居专场'
const PUBLISHED = '口红新色首发'
const LIVE = '正在直播：夜灯半价'

beforeEach(() => {
  beSignedIn()
  bindLiveDevices()
})

/**
 * The 更多 button is looked up inside the card's own section, because other cards may have one too.
 * The menu items are then awaited, since the menu opens after the click.
 */
async function menuOf(title: string): Promise<HTMLElement[]> {
  const card = (await see(title)).closest('section')!
  await userEvent.click(within(card).getByRole('button', { name: '更多' }))
  return within(card).findAllByRole('menuitem')
}

async function choose(title: string, item: string) {
  const items = await menuOf(title)
  await userEvent.click(items.find(({ textContent }) => textContent === item)!)
}

// The state 1 is given as text and as a number, and both must lead to the same label and menu. The
// comparison also fixes the order of the items.
it.each([
  ['1', '正在直播', ['编辑', '结束直播', '播中提示']],
  [1, '正在直播', ['编辑', '结束直播', '播中提示']],
  ['2', '直播结束', ['编辑', '删除']],
])('offers only what can be done in the state %o', async (liveStatus, state, items) => {
  Object.assign(demo().liveSessions[2]!, { liveStatus })
  await openPage(SESSIONS)
  within((await see(LIVE)).closest('section')!).getByText(state)
  expect((await menuOf(LIVE)).map(({ textContent }) => textContent)).toEqual(items)
})

it('ends a live on the PC, and says why where that refuses', async () => {
  bindLiveDevices(otherPc())
  await openPage(SESSIONS)
  // This answers a single call. The inner text must reach the toast word for word and the card
  // must stay live; the same choice then succeeds.
  server.failNext(device.pcStopLive, { data: { code: 1, data: '推流正在切换' } })
  await choose(LIVE, '结束直播')
  await waitFor(() => expect(toastText()).toBe('推流正在切换'))
  await see('正在直播')

  await choose(LIVE, '结束直播')
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  expect(page().queryByText('正在直播')).toBeNull()
})

it('ends a live that another phone has begun anew on the PC that is linked now', async () => {
  const session = demo().liveSessions[1]!
  const { liveSessionNo } = session
  pc().cameraType = 3
  await startLive(liveSessionNo)
  // Who sits at the PC has ended it.
  Object.assign(session, { liveStatus: '2' })
  // The first PC is free again, so the later stop can't be satisfied by it: the session now runs
  // on the other PC, and that one's onAir must be cleared.
  pc().onAir = undefined
  await openPage(SESSIONS)
  await see(PUBLISHED)

  bindLiveDevices(otherPc())
  Object.assign(session, { liveStatus: '1' })
  otherPc().onAir = liveSessionNo
  await openPage(SESSIONS)
  await choose(PUBLISHED, '结束直播')
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  expect(otherPc().onAir).toBeUndefined()
})

it.each([
  ['began late, on its own PC', pc],
  ['never began, and was published for another PC since, on that one', otherPc],
])('ends a live whose start had no answer and which %s', async (_, broadcaster) => {
  const session = demo().liveSessions[1]!
  setOffline(true)
  await startLive(session.liveSessionNo)
  setOffline(false)
  // The session names its broadcaster while the other PC is the linked one. In the first case the
  // stop must therefore reach pc() although otherPc() is bound.
  session.liveDeviceId = broadcaster().id
  await openPage(SESSIONS)
  await see(PUBLISHED)

  bindLiveDevices(otherPc())
  session.liveStatus = '1'
  broadcaster().onAir = session.liveSessionNo
  await openPage(SESSIONS)
  await choose(PUBLISHED, '结束直播')
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  expect(broadcaster().onAir).toBeUndefined()
})

it('shows whether a live has ended also where the answer was lost', async () => {
  await openPage(SESSIONS)
  // The clock still moves by itself, as waitFor would otherwise hang, but it can also be pushed
  // ahead by seconds.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const session = demo().liveSessions[2]!
  setOffline(true)
  await choose(LIVE, '结束直播')
  await waitFor(() => expect(toastText()).toBe('连接失败，请确保手机与设备在同一个网络中'))
  setOffline(false)
  // The PC takes its time.
  await vi.advanceTimersByTimeAsync(3000)
  session.liveStatus = '2'
  // About 4.1 seconds after the lost answer the page must have noticed the end, so a single look
  // right after the failure would not do.
  await vi.advanceTimersByTimeAsync(1100)
  await waitFor(() => expect(page().queryByText('正在直播')).toBeNull())
})

it('edits what is not on air by now, whatever the list says', async () => {
  await openPage(SESSIONS)
  const session = demo().liveSessions[0]!
  // The list is already loaded, so the card still offers 编辑 for a session that is on air by now.
  session.liveStatus = '1'
  await choose(WAITING, '编辑')
  await waitFor(() => expect(toastText()).toBe('当前场次正在直播中，请结束后编辑。'))
  const items = await menuOf(WAITING)
  expect(items.map(({ textContent }) => textContent)).toContain('结束直播')
  // The menu was opened while the session was live. Its first item, 编辑, must go by the state at
  // the time of the click and open the editor.
  session.liveStatus = '2'
  await userEvent.click(items[0]!)
  await waitFor(() => expect(routes()).toEqual([SESSIONS, 'pages/control/v2/session-edit']))
  back()
})

it('deletes a session after a question', async () => {
  await openPage(SESSIONS)
  await choose(WAITING, '删除')
  await tap('确定删除')
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  expect(page().queryByText(WAITING)).toBeNull()
})

import { beforeEach, expect, it, vi } from 'vitest'
import encodeQR from 'qr'
import { getToken, getUserId } from '@/config/session'
import { open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { device } from '@/platform/system'
import type { readWifi } from '@/platform/wifi'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, holdNext, loseAnswer, server } from '@tests/server'
import { signIn } from '@dev-server/routes/session'
import { findMember } from '@dev-server/world'

const ADD = 'pages/live/add'
const WIFI = 'a4:2b:b0:11:22:33'
const BUSY = '服务器繁忙，请稍后再试'
const INFO = '/member/user/info'

const wifi = vi.hoisted(() => ({ readWifi: vi.fn<typeof readWifi>() }))
vi.mock('@/platform/wifi', async (original) => ({ ...(await original<object>()), ...wifi }))

const emma = () => findMember(server.world, 'emma')!
let deviceId: string
let status: string

beforeEach(async () => {
  beSignedIn()
  wifi.readWifi.mockResolvedValue({ bssid: WIFI })
  deviceId = (await device()).id
  status = `/member/liveDevice/status/${deviceId}`
  // Her phone has just scanned the code.
  emma().login.lang = 'zh-CN'
  server.world.pairings.set(deviceId, { asks: 3, token: signIn(server.world, emma()).token })
})

const QUESTION = /该摇控器属于另一个账号/
const joined = () => see('「已经加入遥控器」')
/** Who is signed in here lets her take the place. */
async function makeWay() {
  await see(QUESTION)
  await tap('确定')
  await joined()
}
const member = () => [getUserId(), server.world.sessions.get(getToken())]

it('waits for a control phone, whose member it takes over, starts for it and lets it go again', async () => {
  const heartbeats = bodiesAt('/member/liveDevice/syncNetworkStatus')
  server.world.pairings.delete(deviceId)
  await openPage(ADD, { t: 2 })
  await see(deviceId)
  const { model: deviceName } = await device()
  const code = JSON.stringify({ liveType: 2, deviceId, deviceName, ipAddr: '', wifiId: WIFI })
  const picture = `data:image/svg+xml,${encodeURIComponent(encodeQR(code, 'svg'))}`
  await waitFor(() => expect(document.querySelector(`img[src="${picture}"]`)).not.toBeNull())
  await tap('立即开播')
  expect(toastText()).toBe('请先绑定摇控器')
  expect(heartbeats).toEqual([])

  server.world.pairings.set(deviceId, { asks: 3, token: signIn(server.world, emma()).token })
  await makeWay()
  expect(member()).toEqual([emma().id, emma().id])
  await waitFor(() => expect(heartbeats).toEqual([{ deviceId, deviceType: 2, wifiId: WIFI }]))
  await tap('立即开播')
  expect(routes()).toEqual([ADD, 'pages/live/play'])

  await openPage(ADD)
  await joined()
  page().getByLabelText('删除').click()
  await tap('确定')
  await see('「当前无遥控器加入」')
  expect(toastText()).toBe('操作成功')
  expect(server.world.pairings.get(deviceId)?.asks ?? 0).toBeLessThan(3)
})

it.each([
  ['says no', () => tap('取消')],
  ["closes the question with the phone's back key", () => Promise.resolve(userBack())],
])('stays with its member who %s, and lets the control phone go', async (_, refuse) => {
  await openPage(ADD)
  await see(QUESTION)
  expect(member()).toEqual([demo().id, demo().id])
  await refuse()
  await see('「当前无遥控器加入」')
  expect(member()).toEqual([demo().id, demo().id])
  // Whoever asks next finds another one, or none.
  await joined()
  expect(member()).toEqual([demo().id, demo().id])
})

it('finds out whether the control phone has gone when nobody answered its removal', async () => {
  await openPage(ADD)
  await makeWay()
  loseAnswer('/member/liveDevice/exitLive')
  page().getByLabelText('删除').click()
  await tap('确定')
  await see('「当前无遥控器加入」')
})

it('keeps its member until the record of the next one can be read', async () => {
  server.failNext(INFO, { code: 500 })
  const release = holdNext(INFO)
  await openPage(ADD)
  await waitFor(() => expect(wifi.readWifi).toHaveBeenCalled())
  release()
  await waitFor(() => expect(toastText()).toBe(BUSY))
  expect(member()).toEqual([demo().id, demo().id])
  await makeWay()
  expect(member()).toEqual([emma().id, emma().id])
})

it('leaves the member alone who has left the page when the record comes', async () => {
  const release = holdNext(INFO)
  const asked = vi.spyOn(server, 'fetch')
  await openPage(ADD)
  await waitFor(() => expect(asked.mock.calls.some(([{ url }]) => url.endsWith(INFO))).toBe(true))
  open('pages/common/questons/index')
  release()
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(member()).toEqual([demo().id, demo().id])
})

it('goes on after a lost answer, and tries again after a refusal when the member wants it', async () => {
  loseAnswer(status)
  await openPage(ADD)
  await see('网络连接失败，请检查后重试')
  await makeWay()
  await openPage(ADD)
  server.failNext(status, { code: 500 })
  await see(BUSY)
  await tap('重试')
  await joined()
})

it('draws no code without Wi-Fi, and says what is missing', async () => {
  wifi.readWifi.mockResolvedValue({ problem: 12005 })
  await openPage(ADD)
  await see('未打开 Wi-Fi 开关 或 位置功能没有打开')
  expect(server.world.pairings.get(deviceId)?.asks).toBe(3)
  wifi.readWifi.mockResolvedValue({ bssid: WIFI })
  await tap('重试')
  await makeWay()
})

it('leads back who does not let the app know the Wi-Fi', async () => {
  wifi.readWifi.mockResolvedValue({ problem: 'refused' })
  await openPage('pages/common/questons/index')
  open(ADD)
  await tap('取消')
  expect(routes()).toEqual(['pages/common/questons/index'])
})

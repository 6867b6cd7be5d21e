import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { open } from '@/platform/pages'
import { setStorageValue } from '@/platform/storage'
import type { LiveLayer } from '@/types/live'
import { beSignedIn, openPage, page, pickFile, see, tap, waitFor } from '@tests/app'
import { plugInCamera } from '@tests/camera'
import { layOutCanvas } from '@tests/canvas'
import { aiServer, bindLiveDevices, otherPc, pc } from '@tests/liveDevices'
import { demo, holdNext, server } from '@tests/server'

const { control, device, live } = API.live
const SHOW = 'pages/control/show'
const FIRST = { sn: '1001No1' }
const SECOND = { sn: '1001No2' }
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const ids = (layers: LiveLayer[] = []) => layers.map(({ id }) => id)
const click = (name: string) => userEvent.click(page().getByLabelText(name))
const backgrounds = () => page().getByRole('radiogroup', { name: '背景' }).querySelectorAll('[role=radio]')

beforeEach(async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  beSignedIn()
  bindLiveDevices()
  plugInCamera()
  demo().liveSessions[0]!.bgType = 2
  await openPage(SHOW, SECOND)
  await see('对齐')
  await waitFor(() => expect(pc().layers).toHaveLength(3))
})

async function goToOtherRoom() {
  await click('返回')
  await tap('确定')
  await wait(500)
  open(SHOW, FIRST)
  await see('对齐')
  await waitFor(() => expect(ids(pc().layers)).toEqual([4101, 4102]))
}

it.each([
  ['never hears of', 'silence' as const],
  ['hears late of', { delay: 4000 }],
])('shows the room that was opened last on a PC that %s a change in the one before', async (_, fault) => {
  server.failNext(device.pcLayersTransform, fault)
  await click('→')
  await goToOtherRoom()
  await tap('播中提示')
  // Who sits at the PC, or a command of the room before, has changed it.
  pc().layers = []
  await wait(25_000)
  expect(ids(pc().layers)).toEqual([4101, 4102])
})

it('keeps the background of the room that was opened last', async () => {
  server.failNext(live.updateBg, { delay: 4000 })
  await userEvent.click(backgrounds()[1]!)
  await goToOtherRoom()
  await userEvent.click(backgrounds()[2]!)
  await tap('播中提示')
  await wait(10_000)
  expect(aiServer().virtualBackground).toBe(demo().liveSessions[0]!.bgUrl)
})

it('has the PC show the theme with which a live starts, also when it did not hear of it at first', async () => {
  server.failNext(device.pcLayersInit, 'silence')
  server.failNext(device.pcLayersInit, 'silence')
  await tap('温馨客厅')
  await tap('开播')
  await wait(30_000)
  expect(ids(pc().layers)).toEqual([4101, 4102])
})

it('has a live begin with its own room, whichever was opened last, but leaves that of another one alone', async () => {
  setStorageValue(STORAGE.playStartAlert, '1')
  await tap('播前策划')
  open(SHOW, FIRST)
  await see('对齐')
  await waitFor(() => expect(ids(pc().layers)).toEqual([4101, 4102]))
  await tap('播中提示')
  await see(/当前暂无待播节目/)
  open('pages/control/components/tips', SECOND)
  await see(/AI已生成/)
  // The PC has the first one on air, of which the AI live server does not tell yet.
  pc().onAir = FIRST.sn
  await tap('立即开播')
  await wait(6000)
  await see(/请先结束/)
  expect(ids(pc().layers)).toEqual([4101, 4102])
  pc().onAir = undefined
  await tap('立即开播')
  await wait(6000)
  await see('正在直播')
  await waitFor(() => expect(ids(pc().layers)).toEqual([4201, 4202, 4203]))
  await tap('结束直播')
  await see('立即开播')
  aiServer().virtualBackground = 'of another live'
  const first = demo().liveSessions[0]!
  first.bgUrl = 'https://cdn.example/loft.jpg'
  aiServer().programs.set(FIRST.sn, { asksLeft: 0, isFailed: false })
  open('pages/control/components/tips', FIRST)
  await see(/AI已生成/)
  await tap('立即开播')
  await wait(6000)
  await waitFor(() => expect(ids(pc().layers)).toEqual([4101, 4102]))
  expect(aiServer().virtualBackground).toBe(first.bgUrl)
})

it('has a live that was never decorated begin without the pictures of another', async () => {
  setStorageValue(STORAGE.playStartAlert, '1')
  Object.assign(demo().liveSessions[0]!, { cameraType: 3, editorLayers: undefined, topicId: undefined })
  aiServer().programs.set(FIRST.sn, { asksLeft: 0, isFailed: false })
  await openPage('pages/control/components/tips', FIRST)
  await see(/AI已生成/)
  await tap('立即开播')
  await wait(6000)
  await see('正在直播')
  await waitFor(() => expect(pc().layers).toEqual([]))
})

it('keeps what is mirrored when the live of a room begins, which a PC gets that has never shown it', async () => {
  setStorageValue(STORAGE.playStartAlert, '1')
  await tap('镜像')
  await waitFor(() => expect(pc().mirrored.size).toBe(1))
  await tap('播中提示')
  await see(/AI已生成/)
  await tap('立即开播')
  await wait(6000)
  await see('正在直播')
  expect(pc().mirrored.size).toBe(1)
  await tap('结束直播')
  await see('立即开播')
  // The API server has yet to hear that its last live has ended.
  otherPc().cameraType = 3
  bindLiveDevices(otherPc())
  await wait(1000)
  await tap('立即开播')
  await wait(6000)
  await waitFor(() => expect(ids(otherPc().layers)).toEqual([4201, 4202, 4203]))
})

it('changes nothing of a live that another phone has begun on the devices', async () => {
  demo().liveSessions[1]!.bgType = 2
  await goToOtherRoom()
  const next = demo().liveSessions[1]!
  next.liveStatus = '1'
  Object.assign(pc(), { onAir: next.liveSessionNo, layers: [], cameraType: 2 })
  Object.assign(aiServer(), { isLive: true, virtualBackground: 'of the live' })
  await tap('温馨客厅')
  await userEvent.click(backgrounds()[1]!)
  await click('→')
  await tap('播前策划')
  await wait(5000)
  expect(pc()).toMatchObject({ layers: [], cameraType: 2 })
  expect(aiServer().virtualBackground).toBe('of the live')
  expect(demo().liveSessions[0]!.bgUrl).not.toBe('')
})

it.each([
  ['does not answer', 'silence' as const],
  ['refuses', { data: { code: 1 } }],
])('shows the room of who has gone on before it came on a PC that %s at first', async (_, fault) => {
  const answer = holdNext(control.sessionInfo(FIRST.sn))
  open(SHOW, FIRST)
  await tap('播中提示')
  server.failNext(device.pcLayersInit, fault)
  answer()
  await wait(15_000)
  expect(ids(pc().layers)).toEqual([4101, 4102])
})

it('gives a PC that was started anew all layers before a new one', async () => {
  layOutCanvas()
  pc().layers = []
  await userEvent.click(page().getAllByText('图层').at(-1)!)
  await tap('添加')
  await pickFile('a', 'logo.png')
  await see('logo.png')
  await waitFor(() => expect(ids(pc().layers).slice(0, 3)).toEqual([4201, 4202, 4203]))
  expect(pc().layers).toHaveLength(4)
})

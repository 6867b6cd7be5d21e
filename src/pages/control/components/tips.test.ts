import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { userBack } from '@/platform/pages/start'
import { open } from '@/platform/pages'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import {
  beSignedIn,
  bodiesAt,
  openPage,
  page,
  pathsAsked,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { plugInCamera } from '@tests/camera'
import { aiServer, bindLiveDevices, otherPc, pc } from '@tests/liveDevices'
import { demo, holdNext, server } from '@tests/server'

const TIPS = 'pages/control/components/tips'
const { device, control } = API.live
const PUBLISHED = 1
const ON_AIR = 2

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const openTips = (place: number) => openPage(TIPS, { sn: demo().liveSessions[place]!.liveSessionNo })

beforeEach(() => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  beSignedIn()
  bindLiveDevices()
  plugInCamera()
})

it('starts a live once its program is ready, after a question that can be left out from then on', async () => {
  const { liveSessionNo } = demo().liveSessions[PUBLISHED]!
  aiServer().programs.delete(liveSessionNo)
  await openTips(PUBLISHED)
  await see(/当前暂无待播节目/)
  await tap('立即开播')
  expect(toastText()).toMatch(/当前暂无待播节目/)

  aiServer().programs.set(liveSessionNo, { asksLeft: 1, isFailed: false })
  await wait(2100)
  await see(/AI生成中/)
  await wait(2100)
  await see(/AI已生成/)
  // The PC was started anew since the page was opened.
  pc().cameraType = undefined
  await tap('立即开播')
  await tap('不再提示')
  await tap('确定')
  expect(getStorageValue(STORAGE.playStartAlert)).toBe('1')
  await see('5')
  expect(page().queryByText('立即开播')).toBeNull()
  await wait(4900)
  expect(pc().onAir).toBeUndefined()
  // Another phone prepares a live that the PC films.
  pc().cameraType = 3
  await wait(200)
  await see('结束直播')
  await waitFor(() => expect(pc()).toMatchObject({ onAir: liveSessionNo, cameraType: 2 }))
  await tap('结束直播')
  await see('立即开播')
})

it('says why there will be no program, and asks again when the member wants to start', async () => {
  server.failNext(device.programReady, { data: { code: 500, msg: '节目生成失败' } })
  await openTips(PUBLISHED)
  await see('节目生成失败')
  await wait(10_000)
  await tap('立即开播')
  await see(/AI已生成/)
})

it('does not start without the picture of this phone, and tries again to have it', async () => {
  setStorageValue(STORAGE.playStartAlert, '1')
  plugInCamera({ refused: true })
  await openTips(PUBLISHED)
  await waitFor(() => expect(toastText()).not.toBe(''))
  await see(/AI已生成/)
  await tap('立即开播')
  await wait(6000)
  expect(pc().onAir).toBeUndefined()
  plugInCamera()
  await tap('立即开播')
  await see('5')
})

it('starts with the first tap, also where the PC is slow to hear of the camera', async () => {
  server.failNext(device.pcStartPush, { delay: 5000 })
  await openTips(PUBLISHED)
  await see(/AI已生成/)
  await tap('立即开播')
  await wait(6000)
  await see('确认开始 AI 直播吗？')
})

it('leaves its camera to a live that the PC has on air', async () => {
  const other = demo().liveSessions[0]!
  other.liveStatus = '1'
  Object.assign(pc(), { onAir: other.liveSessionNo, cameraType: 3 })
  setStorageValue(STORAGE.playStartAlert, '1')
  await openTips(PUBLISHED)
  await see(/AI已生成/)
  await tap('立即开播')
  await wait(6000)
  await see(/请先结束/)
  expect(pc().cameraType).toBe(3)
  // Another PC has this one on air, and films it.
  pc().cameraType = 2
  open(TIPS, { sn: demo().liveSessions[ON_AIR]!.liveSessionNo })
  await see('结束直播')
  await wait(2000)
  expect(pc().cameraType).toBe(2)
})

it('starts no second live on the AI live server, and shows its own that another phone has begun', async () => {
  aiServer().isLive = true
  await openTips(PUBLISHED)
  await see(/AI已生成/)
  await tap('立即开播')
  await waitFor(() => expect(toastText()).toMatch(/^当前通道已有直播正在进行/))
  expect(page().queryByText('确认开始 AI 直播吗？')).toBeNull()
  demo().liveSessions[PUBLISHED]!.liveStatus = '1'
  await tap('立即开播')
  await see('正在直播')
  expect(page().queryByText('确认开始 AI 直播吗？')).toBeNull()
})

it('starts no second live on the AI live server when one has begun while it counted down', async () => {
  setStorageValue(STORAGE.playStartAlert, '1')
  await openTips(PUBLISHED)
  await see(/AI已生成/)
  await tap('立即开播')
  await see('4')
  aiServer().isLive = true
  await wait(4100)
  // Who stands before the camera by then sees no toast.
  await see(/^当前通道已有直播正在进行/)
  await see('立即开播')
  expect(pc().onAir).toBeUndefined()
})

it('shows a live that runs already, takes its picture from the PC, and ends it when the member leaves', async () => {
  const told = bodiesAt(control.syncSessionStatus)
  const cameras = bodiesAt(device.pcStartPush)
  bindLiveDevices(otherPc())
  await openPage('pages/control/v2/session')
  open(TIPS, { sn: demo().liveSessions[ON_AIR]!.liveSessionNo })
  await see('结束直播')
  await waitFor(() => expect(cameras).toEqual([{ cameraType: 3 }]))
  await wait(6000)
  expect(told).toEqual([])

  userBack()
  await see('确定退出直播吗？')
  expect(demo().liveSessions[ON_AIR]!.liveStatus).toBe('1')
  await tap('确定')
  expect(routes()).toEqual(['pages/control/v2/session'])
  await waitFor(() => expect(demo().liveSessions[ON_AIR]!.liveStatus).toBe('2'))
})

it('plays the texts that are published when the live begins', async () => {
  setStorageValue(STORAGE.playStartAlert, '1')
  const asked = pathsAsked()
  await openTips(PUBLISHED)
  await see(/AI已生成/)
  const [text] = demo().liveSessions[PUBLISHED]!.sceneList![0]!.sceneTextList!
  text!.id = 99_999
  await tap('立即开播')
  await wait(6500)
  await waitFor(() => expect(asked.find((path) => path.endsWith('.wav'))).toMatch(/_99999\.wav$/))
})

it('begins no other live when a quick finger ends one twice', async () => {
  setStorageValue(STORAGE.playStartAlert, '1')
  await openTips(PUBLISHED)
  await see(/AI已生成/)
  await tap('立即开播')
  await wait(5100)
  await tap('结束直播')
  await tap('立即开播')
  await wait(0)
  expect(page().queryByRole('timer')).toBeNull()
  await wait(1000)
  await tap('立即开播')
  await see('5')
})

it('begins again what it has ended, also while the API server takes it for the live before', async () => {
  setStorageValue(STORAGE.playStartAlert, '1')
  bindLiveDevices(otherPc())
  await openTips(ON_AIR)
  await tap('结束直播')
  await see('立即开播')
  demo().liveSessions[ON_AIR]!.liveStatus = '1'
  await wait(1000)
  await tap('立即开播')
  await see('5')
})

it('can begin a live again of whose end the API server has never heard', async () => {
  setStorageValue(STORAGE.playStartAlert, '1')
  bindLiveDevices(otherPc())
  await openTips(ON_AIR)
  server.failNext(device.pcStopLive, { data: { code: 1, data: 'no such live' } })
  await tap('结束直播')
  await see('立即开播')
  await wait(1000)
  await tap('立即开播')
  await see('5')
})

it('starts nothing when the member leaves while it counts down', async () => {
  setStorageValue(STORAGE.playStartAlert, '1')
  const started = bodiesAt(device.pcStartLive)
  await openTips(PUBLISHED)
  await see(/AI已生成/)
  await tap('立即开播')
  await see('4')
  userBack()
  await wait(10_000)
  await tap('确定')
  await wait(10_000)
  expect(started).toEqual([])
})

it('starts nothing while the member is asked whether to leave, also after it has counted down', async () => {
  setStorageValue(STORAGE.playStartAlert, '1')
  const started = bodiesAt(device.pcStartLive)
  await openTips(PUBLISHED)
  await see(/AI已生成/)
  await tap('立即开播')
  await see('5')
  const release = holdNext(control.sessionInfo(demo().liveSessions[PUBLISHED]!.liveSessionNo))
  await wait(5000)
  userBack()
  await wait(100)
  release()
  await wait(1500)
  expect(started).toEqual([])
  await tap('取消')
  await wait(6000)
  expect(started).toHaveLength(1)
})

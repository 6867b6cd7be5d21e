import { within } from '@testing-library/dom'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { getToken, getUserId } from '@/config/session'
import { back, open } from '@/platform/pages'
import { device } from '@/platform/system'
import type { LiveLayer } from '@/types/live'
import { LayerType } from '@/types/layer'
import {
  beSignedIn,
  bodiesAt,
  openPage,
  page,
  pickFile,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { plugInCamera } from '@tests/camera'
import { topPage } from '@tests/component'
import { aiServer } from '@tests/liveDevices'
import { demo, holdNext, loseAnswer, server, setOffline } from '@tests/server'
import { hearSounds } from '@tests/sound'
import { tellLivePhones } from '../../../dev-server/livePhones'
import { signIn } from '../../../dev-server/routes/session'
import { findMember } from '../../../dev-server/world'

const PLAY = 'pages/live/play'
const BEFORE = 'pages/common/questons/index'
const QUERY = { t: 1, dId: 'a-stranger', wId: '3c:7c:3f:00:51:9a' }
const { liveStart, liveEnd, liveStatus, background } = API.live.device

let deviceId: string
let status: string
/** Of the member whose session this phone films. */
let token: string

beforeEach(async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  beSignedIn()
  plugInCamera()
  deviceId = (await device()).id
  status = `/member/liveDevice/status/${deviceId}`
  token = signIn(server.world, demo()).token
  // A control phone has joined, and the live may start.
  server.world.pairings.set(deviceId, { asks: 9, token })
})

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const session = () => demo().liveSessions[0]!

/** What the server is asked from now on, by its paths. */
function asked(): string[] {
  const paths: string[] = []
  const { fetch } = server
  server.fetch = async (request) => {
    paths.push(new URL(request.url).pathname)
    return fetch(request)
  }
  return paths
}

async function openPlayer() {
  await openPage(BEFORE)
  open(PLAY, QUERY)
}

async function goLive() {
  await openPlayer()
  await tap('立即直播')
  await see('正在直播')
}

const layer = (id: number, url: string, type: LiveLayer['type'] = LayerType.sticker): LiveLayer => ({
  id,
  type,
  url,
  aiEditor: {
    positionLeft: '20.7',
    positionTop: '50',
    positionWidth: '100',
    positionHeight: '80',
    angle: '90',
    canvasWidth: '360',
    canvasHeight: '640',
  },
})
const layers = () => [...topPage().querySelectorAll<HTMLImageElement>('.layer')]
const tell = (...shown: LiveLayer[]) => tellLivePhones(server.world, { editorLayers: shown })

it('films for the session of this phone, which goes on air and ends with the page', async () => {
  const paths = asked()
  server.world.pairings.set(deviceId, { asks: 3, token })
  const heartbeats = bodiesAt(API.live.live.syncNetworkStatus)
  await openPlayer()
  await tap('准备中，请稍后')
  await waitFor(() => expect(toastText()).toBe('AI 正在准备节目，请稍候'))
  await tap('立即直播')
  await see('正在直播')
  expect([aiServer().isLive, session().liveStatus]).toEqual([true, '1'])
  expect(heartbeats[0]).toEqual({ deviceId, deviceType: 2, wifiId: QUERY.wId })

  await tap('退出')
  await tap('确定')
  await waitFor(() => expect([aiServer().isLive, session().liveStatus]).toEqual([false, '2']))
  expect(routes()).toEqual([BEFORE])
  expect(paths.filter((path) => path === liveEnd)).toHaveLength(1)
  expect(paths.join()).not.toContain(QUERY.dId)
})

it('is ready again after a failed start, and ends it all the same when it is left', async () => {
  server.failNext(liveStart, { status: 503 })
  await openPlayer()
  const paths = asked()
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

it('ends nothing where nothing was begun', async () => {
  await openPlayer()
  await see('立即直播')
  const paths = asked()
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

it('goes on when its session expires or the server hangs, until somebody else ends it', async () => {
  await goLive()
  const { syncNetworkStatus } = API.live.live
  server.failNext(syncNetworkStatus, { code: 401 })
  server.failNext(liveStatus, { status: 503 })
  await wait(8000)
  await see('提示：没有收到回复，正在确认是否在直播。')
  await see('正在直播')
  expect(routes()).toEqual([BEFORE, PLAY])

  const paths = asked()
  aiServer().isLive = false
  await wait(5000)
  await see('提示：直播已结束。')
  await waitFor(() => expect(session().liveStatus).toBe('2'))
  back(1, 'user')
  await wait(1000)
  expect(paths).not.toContain(liveEnd)
})

it('puts no live on air because an address names one', async () => {
  await openPage(PLAY, { ...QUERY, sn: session().liveSessionNo })
  await see('立即直播')
})

it('does not start while the camera is refused', async () => {
  plugInCamera({ refused: true })
  await openPlayer()
  await see('立即直播')
  await wait(2000)
  await tap('立即直播')
  await waitFor(() => expect(toastText()).toBe('权限已经被拒绝，请前往设置中开启'))
  expect(aiServer().isLive).toBe(false)
  plugInCamera()
  await tap('立即直播')
  await see('正在直播')
})

it('goes on as the member, and for the session, that the server names at the start', async () => {
  await openPlayer()
  await see('立即直播')
  const emma = findMember(server.world, 'emma')!
  emma.login.lang = 'zh-CN'
  const pairing = { asks: 9, token: signIn(server.world, emma).token }
  server.world.pairings.set(deviceId, pairing)
  server.failNext('/member/user/info', { code: 500 })
  await tap('立即直播')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(getUserId()).toBe(demo().id)
  const connect = vi.spyOn(server, 'connect')
  await tap('立即直播')
  await see('正在直播')
  expect([getUserId(), getToken()]).toEqual([emma.id, pairing.token])
  expect([session().liveStatus, emma.liveSessions[0]!.liveStatus]).toEqual(['0', '1'])
  expect(connect.mock.calls.map(([path]) => path)).toEqual([`/live/v1/${emma.id}/2/1000No1`])
})

it('shows and plays what is changed in the room, also after a gap in the network', async () => {
  const heard = hearSounds()
  await goLive()
  await waitFor(() => expect(server.world.livePhones.size).toBe(1))
  tell(layer(1, 'sale.webp'), layer(2, 'studio.webp', LayerType.background))
  await waitFor(() => expect(layers()).toHaveLength(1))
  const { left, top, width, height, transform } = layers()[0]!.style
  expect([left, top, width, height, transform]).toEqual(['20px', '50px', '100px', '80px', 'rotate(90deg)'])
  const play = (url: string, isPlay = true) =>
    tellLivePhones(server.world, { currBgMusicObj: { name: url, url, isPlay }, editorLayers: [] })
  play('http://x/one.mp3')
  play('http://x/two.mp3')
  expect(heard()).toEqual(['two.mp3'])
  play('http://x/two.mp3', false)
  expect([heard(), layers().length]).toEqual([[], 1])

  setOffline(true)
  await wait(12_000)
  await see('网络连接失败，请检查后重试')
  // Nobody has told this phone that its connection is dead.
  server.world.livePhones.clear()
  server.world.devices.pc.layers = [layer(3, 'new.webp'), layer(4, 'hot.webp')]
  setOffline(false)
  await waitFor(() => expect(layers()).toHaveLength(2))
  await see('正在直播')
  expect(server.world.livePhones.size).toBe(1)
  for (const peer of server.world.livePhones) peer.close()
  await wait(3100)
  tell()
  await waitFor(() => expect(layers()).toEqual([]))
})

it('asks on through refusals and lost answers until it knows its live', async () => {
  loseAnswer(status)
  server.failNext(status, { code: 500 })
  server.failNext(status, { data: null })
  server.failNext(status, { data: { enableStartLive: true } })
  await openPlayer()
  await tap('立即直播')
  await see('正在直播')
})

/** The sheet with the album lies over every page. */
async function pickPhoto(name: string) {
  const album = await waitFor(() => within(document.body).getByText(/相册/))
  album.click()
  await pickFile(name, name)
}

it('wants a photo of the room for another background, and sends it once', async () => {
  session().bgType = 2
  const sent = vi.spyOn(aiServer().uploads, 'set')
  await openPlayer()
  await tap('立即直播')
  await see('请先拍摄一张背景照片协助AI抠图')
  await tap('确定')
  await pickPhoto('room.png')
  await tap('重拍')
  await pickPhoto('empty.room.jpeg')
  server.failNext(background, { status: 500 })
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('上传失败'))
  server.failNext(liveStart, { status: 500 })
  await tap('确定')
  await tap('立即直播')
  await see('正在直播')
  expect(sent.mock.calls.map(([name]) => name)).toEqual([`${session().liveSessionNo}.jpeg`])
})

it('begins no live for who takes the photo back while it is sent', async () => {
  session().bgType = 2
  await openPlayer()
  await tap('立即直播')
  await tap('确定')
  await pickPhoto('room.png')
  const release = holdNext(background, 'request')
  await tap('确定')
  page().getByLabelText('返回').click()
  release()
  await wait(1000)
  await see('立即直播')
  expect(aiServer().isLive).toBe(false)
})

it('shows the code for another control phone only before the live', async () => {
  await openPlayer()
  await tap('摇控器')
  const code = await waitFor(() => page().getByRole('dialog').querySelector('img')!.src)
  const { default: encodeQR } = await import('qr')
  const text = JSON.stringify({
    liveType: '1',
    deviceId,
    deviceName: (await device()).model,
    ipAddr: '',
    wifiId: QUERY.wId,
  })
  expect(code).toBe(`data:image/svg+xml,${encodeURIComponent(encodeQR(text, 'svg'))}`)
  await tap('确定')
  await tap('立即直播')
  await see('正在直播')
  await tap('摇控器')
  expect(toastText()).toBe('直播中，暂不可进行摇控配对。')
  await tap('隐藏')
  expect(page().queryByText('摇控器')).toBeNull()
  topPage().querySelector<HTMLElement>('.player')!.click()
  await see('摇控器')
})

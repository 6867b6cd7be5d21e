import { within } from '@testing-library/dom'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { getToken, getUserId } from '@/config/session'
import { device } from '@/platform/system'
import type { LiveLayer } from '@/types/live'
import { LayerType } from '@/types/layer'
import { bodiesAt, page, pathsAsked, pickFile, routes, see, tap, toastText, waitFor } from '@tests/app'
import { plugInCamera } from '@tests/camera'
import { topPage } from '@tests/component'
import { aiServer } from '@tests/liveDevices'
import { BEFORE, filmForDemo, goLive, openPlayer, QUERY, session } from '@tests/livePhone'
import { demo, holdNext, loseAnswer, server, setOffline } from '@tests/server'
import { hearSounds } from '@tests/sound'
import { tellLivePhones } from '@dev-server/livePhones'
import { signIn } from '@dev-server/routes/session'
import { findMember } from '@dev-server/world'

const { liveStart, liveEnd, background } = API.live.device

filmForDemo()
let deviceId: string
beforeEach(async () => (deviceId = (await device()).id))

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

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
  const paths = pathsAsked()
  server.world.pairings.get(deviceId)!.asks = 3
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
  const connect = vi.spyOn(server, 'connect')
  await tap('立即直播')
  await see(/该摇控器属于另一个账号/)
  expect(getUserId()).toBe(demo().id)
  await tap('确定')
  await see('正在直播')
  expect([getUserId(), getToken()]).toEqual([emma.id, pairing.token])
  expect([session().liveStatus, emma.liveSessions[0]!.liveStatus]).toEqual(['0', '1'])
  expect(connect.mock.calls.map(([path]) => path)).toEqual([`/live/v1/${emma.id}/2/1000No1`])
})

it('reports its network again once its session was renewed', async () => {
  const reports = bodiesAt(API.live.live.syncNetworkStatus)
  await openPlayer()
  await see('立即直播')
  server.failNext(API.live.live.syncNetworkStatus, { code: 401 })
  await wait(10_000)
  const before = reports.length
  server.world.pairings.set(deviceId, { asks: 9, token: signIn(server.world, demo()).token })
  await tap('立即直播')
  await see('正在直播')
  await wait(10_000)
  expect(reports.length - before).toBeGreaterThan(1)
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
  const status = API.live.live.deviceStatus(deviceId)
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

import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { beSignedIn, bodiesAt, openPage, routes, see, tap, toastText, waitFor } from '@tests/app'
import { plugInCamera } from '@tests/camera'
import { topPage } from '@tests/component'
import { aiServer, bindLiveDevices, pc } from '@tests/liveDevices'
import { demo, holdNext, loseAnswer, server } from '@tests/server'

const { device, control } = API.live
const SNAP = 'pages/control/snap'

/** The first session is filmed by the PC, the second one by this phone. */
const sn = (at: number) => demo().liveSessions[at]!.liveSessionNo
const picture = () => topPage().querySelector('img')?.src ?? ''

beforeEach(() => {
  beSignedIn()
  bindLiveDevices()
})

it('has the empty room photographed by this phone as often as wanted, and goes on from there', async () => {
  const camera = plugInCamera()
  await openPage(SNAP, { sn: sn(1) })
  await tap('拍摄')
  await see('提交')
  expect([pc().cameraType, camera.isOpen, toastText()]).toEqual([2, true, '操作成功'])
  await waitFor(() => expect(picture()).not.toBe(''))
  const first = picture()
  await tap('重拍')
  await waitFor(() => expect(picture()).not.toBe(first))

  const { background } = aiServer()
  aiServer().isLive = true
  await tap('重拍')
  await waitFor(() => expect(toastText()).toMatch(/^当前通道已有直播正在进行/))
  expect(aiServer().background).toBe(background)

  await tap('提交')
  await tap('先装修直播间')
  expect(routes()).toEqual(['pages/control/show'])
  expect(camera.isOpen).toBe(false)
})

it('has the PC take the camera once that has no other live on air', async () => {
  const other = demo().liveSessions[1]!
  other.liveStatus = '1'
  Object.assign(pc(), { onAir: other.liveSessionNo, cameraType: 2 })
  await openPage(SNAP, { sn: sn(0) })
  await tap('拍摄')
  await waitFor(() => expect(toastText()).toBe('AI设备占用'))
  expect(pc().cameraType).toBe(2)
  other.liveStatus = '2'
  pc().onAir = undefined
  await tap('拍摄')
  await see('提交')
  expect(pc().cameraType).toBe(3)
})

it('photographs nothing while the camera can’t send its picture', async () => {
  plugInCamera({ refused: true })
  const snaps = bodiesAt(device.snap)
  await openPage(SNAP, { sn: sn(1) })
  const refused = () => waitFor(() => expect(toastText()).toBe('权限已经被拒绝，请前往设置中开启'))
  await refused()
  await tap('拍摄')
  await refused()
  expect(snaps).toEqual([])
  plugInCamera()
  await tap('拍摄')
  await see('提交')
})

it('counts a session that names no way for the picture as one without camera', async () => {
  plugInCamera()
  const path = control.sessionInfo(sn(1))
  server.failNext(path, { data: { liveSessionNo: sn(1), cameraType: 2 } })
  const snaps = bodiesAt(device.snap)
  await openPage(SNAP, { sn: sn(1) })
  await tap('拍摄')
  await waitFor(() => expect(toastText()).toContain('暂不支持用手机摄像头直播'))
  expect(snaps).toEqual([])
})

it('asks again who has not answered, and shows the picture that the server has from before', async () => {
  aiServer().background = 'background/studio.webp'
  loseAnswer(control.sessionInfo(sn(0)))
  await openPage(SNAP, { sn: sn(0) })
  await see('网络连接失败，请检查后重试')
  loseAnswer(device.pcStartPush)
  await see('连接失败')
  await see('提交')
  expect(pc().cameraType).toBe(3)
  await waitFor(() => expect(picture()).not.toBe(''))
})

it('never shows an older picture in place of a newer one', async () => {
  aiServer().background = 'background/studio.webp'
  const asked = vi.spyOn(server, 'fetch')
  const release = holdNext(device.getBackground)
  await openPage(SNAP, { sn: sn(0) })
  await tap('拍摄')
  await waitFor(() => expect(picture()).not.toBe(''))
  const newer = picture()
  release()
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(picture()).toBe(newer)
  expect(asked.mock.calls.some(([{ url }]) => url.includes('studio'))).toBe(false)
})

it('says why there is no new picture, and finds one whose answer was lost', async () => {
  await openPage(SNAP, { sn: sn(0) })
  server.failNext(device.snap, { data: { code: 1, data: '未收到摄像头画面' } })
  await tap('拍摄')
  await waitFor(() => expect(toastText()).toBe('未收到摄像头画面'))
  loseAnswer(device.snap)
  await tap('拍摄')
  await see('提交')
  await waitFor(() => expect(picture()).not.toBe(''))
})

import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { HOST } from '@/config/host'
import { getLiveBindDevice, getLiveFindDevice, setLiveFindDevice } from '@/config/session'
import { back } from '@/platform/pages'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { holdCode } from '@tests/camera'
import { aiServer, bindLiveDevices, connectServer, pc, pcCodeText } from '@tests/liveDevices'
import { server } from '@tests/server'

vi.mock('./parts/linking/settled', () => ({ settled: () => Promise.resolve() }))

const LINK = 'pages/control/association-pc'
const FIND = 'pages/control/association-find'

beforeEach(beSignedIn)

it('links the PC of the scanned code and one of the servers that it knows', async () => {
  bindLiveDevices()
  const left = bodiesAt(API.live.live.exitLive)
  await openPage('pages/control/index')
  await tap('原声直播')
  await tap('下一步')
  await see('扫码关联')

  holdCode(pcCodeText())
  await tap('扫码关联')
  await see(pc().name)
  expect(left).toEqual([{ deviceId: expect.any(String) as string, actionType: 2 }])
  await tap('确认关联')
  await waitFor(() => expect(routes().at(-1)).toBe(FIND))
  const linked = { liveDeviceId: pc().id, liveDeviceName: pc().name, liveIpAddr: 'pc.test', livePcPort: 5000 }
  expect(getLiveBindDevice()).toMatchObject(linked)
  await see(aiServer().name)

  await connectServer(aiServer().name)
  await waitFor(() => expect(routes().at(-1)).toBe('pages/control/channel'))
  const chosen = { aiDeviceName: aiServer().name, ip: 'ai.test', webPort: 8010, rtmpPort: 1935, online: true }
  expect(getLiveFindDevice()).toMatchObject(chosen)

  back(2)
  await see('扫码关联')
})

it.each([
  [LINK, '扫码关联'],
  [FIND, '在网'],
  ['pages/control/find', '扫描设备'],
] as const)('leaves the devices linked for who only looks at %s', async (route, text) => {
  bindLiveDevices()
  const linked = [getLiveBindDevice(), getLiveFindDevice()]
  await openPage(route)
  await see(text)
  expect([getLiveBindDevice(), getLiveFindDevice()]).toEqual(linked)
})

it.each([
  ['without an address', '{"deviceId":"1","pcPort":5000}'],
  ['that leads elsewhere', '{"deviceId":"1","ipAddr":"10.0.0.7:80/x?"}'],
])('takes no code %s', async (_, text) => {
  holdCode(text)
  await openPage(LINK)
  await tap('扫码关联')
  await waitFor(() => expect(toastText()).toBe('请扫描正确的二维码'))
  await see('扫码关联')
})

it('opens no camera when nobody knows whether the earlier live was left', async () => {
  const camera = holdCode(pcCodeText())
  server.failNext(API.live.live.exitLive, { status: 503 })
  await openPage(LINK)
  await tap('扫码关联')
  await waitFor(() => expect(toastText()).not.toBe(''))
  expect(camera.isOpen).toBe(false)
})

it('offers only the server on the internet for a live far from all devices', async () => {
  vi.spyOn(HOST, 'liveServer', 'get').mockReturnValue('live.example')
  setLiveFindDevice({ ip: 'old.test' })
  await openPage(FIND, { t: 1, ty: 1 })
  await see('Live Service（外）')
  expect(page().queryAllByText('连接')).toHaveLength(1)
  expect(page().queryByLabelText('重试')).toBeNull()
})

import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { HOST } from '@/config/host'
import { getLiveBindDevice, setLiveBindDevice, setLiveFindDevice } from '@/config/session'
import { back, open, replace } from '@/platform/pages'
import { device } from '@/platform/system'
import type { readWifi } from '@/platform/wifi'
import {
  bodiesAt,
  forgetToast,
  openPage,
  page,
  pathsAsked,
  routes,
  see,
  signInAs,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { aiServer, pc } from '@tests/liveDevices'
import { demo, holdNext, loseAnswer, server } from '@tests/server'
import { findMember } from '@dev-server/world'
import { outsideServer } from './parts/linking/builtInServers'
import { v1ServerOf } from './parts/linking/records'

vi.mock('./parts/linking/settled', () => ({ settled: () => Promise.resolve() }))

const HOME = { bssid: '3c:7c:3f:00:51:9a' }
const phone: { wifi: Awaited<ReturnType<typeof readWifi>> } = { wifi: HOME }
vi.mock('@/platform/wifi', () => ({ readWifi: () => Promise.resolve(phone.wifi) }))

const CHANNEL = 'pages/control/channel'
const { control, device: machines, live } = API.live

interface Sent {
  sessionList: { liveSessionNo: string }[]
}

beforeEach(() => {
  phone.wifi = HOME
  signInAs('emma')
  setLiveBindDevice({ liveDeviceId: pc().id, liveIpAddr: 'pc.test', livePcPort: 5000, liveDeviceType: 3 })
  setLiveFindDevice(v1ServerOf({ name: aiServer().name, ip: 'ai.test' }))
})

async function choose(account: string) {
  await tap('添加')
  await tap(account)
  await tap('确定')
  await see('真人直播')
}

/** Answers the question for the camera. */
async function film(...taps: string[]) {
  const sheet = await waitFor(() => page().getByRole('dialog', { name: '选择直播摄像头' }))
  for (const text of taps) await userEvent.click(within(sheet).getByText(text))
}

/** Hers, the newest first. */
const sessions = () => findMember(server.world, 'emma')!.liveSessions

it('takes no account without a language: nobody knows what it speaks in a live', async () => {
  const { accounts } = findMember(server.world, 'emma')!
  accounts.find(({ nickName }) => nickName === 'gadget_jar')!.lastLanguage = undefined
  await openPage(CHANNEL, { t: 1 })
  await tap('添加')
  await tap('gadget_jar')
  await tap('确定')
  expect(toastText()).toBe('请选择')
  await see('设置直播通道')
})

it('begins the session of a person once, though its devices are bound only at the second try', async () => {
  const created = bodiesAt(control.createSession) as Sent[]
  const bound = bodiesAt(control.bindLiveDevice)
  const known = sessions().length
  await openPage(CHANNEL, { t: 1 })
  await tap('完成')
  expect(toastText()).toBe('请先选择直播账号')

  await choose('gadget_jar')
  loseAnswer(control.createSession)
  server.failNext(control.bindLiveDevice, { code: 500 })
  await tap('完成')
  await film('PC摄像头', '确定')
  await waitFor(() => expect(bound).toHaveLength(1))
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(getLiveBindDevice()).not.toHaveProperty('cameraType')

  await tap('完成')
  await film('确定')
  await waitFor(() => expect(routes()).toEqual([CHANNEL, 'pages/control/show']))
  expect(created).toHaveLength(1)
  expect(sessions()).toHaveLength(known + 1)
  const [session] = created[0]!.sessionList
  expect(session).toMatchObject({
    liveType: '1',
    liveDeviceId: pc().id,
    liveIpAddr: 'pc.test',
    ip: 'ai.test',
    controlIpAddr: '',
    streamIn: 'rtmp://ai.test:1935/live/push/camera/prod',
    liveSessionNo: expect.stringMatching(/^1000No\d{13}$/) as string,
  })
  expect(sessions()[0]).toMatchObject({ cameraType: 3 })
  expect(bound[1]).toEqual(getLiveBindDevice())
  expect(bound[1]).toMatchObject({ cameraType: 3, liveDeviceId: pc().id })
})

it('chooses a camera once a slow save of the session has ended, which names the one before', async () => {
  await openPage(CHANNEL, { t: 1 })
  await choose('gadget_jar')
  await tap('完成')
  await film('确定')
  await waitFor(() => expect(routes()).toEqual([CHANNEL, 'pages/control/show']))
  const session = sessions()[0]!
  const { liveSessionNo: sn } = session
  session.sceneList = structuredClone(demo().liveSessions[0]!.sceneList)
  replace('pages/control/v2/session-edit', { sn })
  await see('gadget_jar')
  const paths = pathsAsked()
  const release = holdNext(control.sessionCreateOrUpdate, 'request')
  await tap('保存')
  back(1, 'user')
  await tap('取消')
  await tap('完成')
  await film('PC摄像头', '确定')
  release()
  await waitFor(() => expect(routes()).toEqual([CHANNEL, 'pages/control/show']))
  const saves: string[] = [control.sessionCreateOrUpdate, control.updateCamera(sn, 3)]
  expect(paths.filter((path) => saves.includes(path))).toEqual(saves)
})

it('begins another session for another account or kind of live, with what was chosen last', async () => {
  const created = bodiesAt(control.createSession) as Sent[]
  await openPage(CHANNEL, { t: 1 })
  await choose('gadget_jar')
  await tap('完成')
  await film('取消')
  await tap('AI直播')
  await tap('完成')
  await waitFor(() => expect(routes()).toEqual([CHANNEL, 'pages/control/show']))
  expect(created.map(({ sessionList }) => sessionList[0])).toMatchObject([
    { liveType: '1' },
    { liveType: '2' },
  ])
  expect(new Set(created.map(({ sessionList }) => sessionList[0]!.liveSessionNo)).size).toBe(2)
  expect(getLiveBindDevice()).toMatchObject({ liveType: '2' })
})

it('takes the PC beside a server on the internet, and goes no further while it does not answer', async () => {
  vi.spyOn(HOST, 'liveServer', 'get').mockReturnValue('live.invalid')
  setLiveFindDevice(outsideServer()[0]!.server!)
  const created = bodiesAt(control.createSession)
  await openPage(CHANNEL, { t: 1 })
  await waitFor(() => expect(toastText()).toContain('连接失败'))
  await choose('gadget_jar')
  await tap('AI直播')
  forgetToast()
  await tap('完成')
  await waitFor(() => expect(toastText()).toContain('连接失败'))
  expect(created).toEqual([])

  vi.spyOn(HOST, 'liveServer', 'get').mockReturnValue('live.test')
  server.failNext(machines.pcDeviceId, { data: 'PC-OUT' })
  await tap('完成')
  await waitFor(() => expect(routes()).toEqual([CHANNEL, 'pages/control/show']))
  expect(getLiveBindDevice()).toMatchObject({
    liveDeviceId: 'PC-OUT',
    liveDeviceName: 'PC',
    liveIpAddr: 'live.test',
    livePcPort: 52950,
    rtmpPort: 21851,
    webPort: 80,
  })
})

it('tells the server that this phone is there once its network and the phone are known', async () => {
  const { id } = await device()
  const told = bodiesAt(live.syncNetworkStatus)
  phone.wifi = { problem: 'refused' }
  await openPage(CHANNEL)
  await see('获取位置信息已禁用,是否去开启？')
  await tap('取消')

  phone.wifi = HOME
  server.failNext(live.deviceStatus(id), { data: {} })
  open('pages/common/policy/index')
  back()
  await waitFor(() => expect(told).toEqual([{ deviceId: id, deviceType: 1, wifiId: HOME.bssid }]))
})

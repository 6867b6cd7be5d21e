import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { getLiveBindDevice, getLiveFindDevice } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { back, open } from '@/platform/pages'
import { removeStorageValue } from '@/platform/storage'
import { beSignedIn, bodiesAt, openPage, page, routes, see, toastText, waitFor } from '@tests/app'
import { aiServer, bindLiveDevices, connectServer } from '@tests/liveDevices'
import { holdNext, server } from '@tests/server'

const FIND = 'pages/control/v2/find'
const { control, device, live } = API.live

beforeEach(() => {
  beSignedIn()
  bindLiveDevices()
  removeStorageValue(STORAGE.liveFindDevice)
})

const listed = () =>
  page()
    .getAllByText(/^(在|离)网$/)
    .map(({ parentElement }) => parentElement!.textContent)

it('shows the servers that the PC knows among those used before, and binds the chosen one', async () => {
  server.failNext(control.historyDevice, { data: ['Old one', aiServer().name] })
  const bodies = bodiesAt(control.bindLiveDevice)
  await openPage(FIND)
  await see('AILiveServer_Attic')
  expect(listed()).toEqual(['Old one离网', `${aiServer().name}在网`, 'AILiveServer_Attic在网'])

  await connectServer(aiServer().name)
  await waitFor(() => expect(routes()).toEqual([FIND, 'pages/control/v2/session']))
  const bound = getLiveFindDevice()
  expect(bound).toMatchObject({ deviceId: aiServer().id, deviceName: aiServer().name, deviceType: 4 })
  expect(bound).not.toHaveProperty('online')
  expect(bodies).toEqual([{ aiDeviceInfo: bound, liveDeviceInfo: getLiveBindDevice() }])
})

it.each([
  ['does not answer', device.heartbeat, { data: { status: 'ALIVE' } }, '连接失败'],
  ['has no name of its own', device.deviceInfo, { data: {} }, '连接失败'],
  ['has no free channel', live.checkAiDeviceFree('AI-81D4E6B2'), { data: false }, '当前无空闲通道'],
  ['cannot be bound', control.bindLiveDevice, { code: 500 }, '服务器繁忙，请稍后再试'],
])('keeps no server that %s', async (_, path, fault, reason) => {
  await openPage(FIND)
  server.failNext(path, fault)
  await connectServer(aiServer().name)
  await waitFor(() => expect(toastText()).toContain(reason))
  expect(getLiveFindDevice()).toBe('')
  expect(routes()).toEqual([FIND])
})

it('binds nothing for a member who has gone back', async () => {
  const bodies = bodiesAt(control.bindLiveDevice)
  await openPage('pages/control/v2/scan')
  open(FIND)
  const release = holdNext(device.deviceInfo)
  await connectServer(aiServer().name)
  back()
  release()
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(bodies).toEqual([])
})

it('asks a PC that knows no server five times, and can be told to look again', async () => {
  const none = { data: { code: 0, data: { servers: [] } } }
  for (let asked = 0; asked < 5; asked++) server.failNext(device.pcServerList, none)
  await openPage(FIND)
  await see('没有数据哦～')
  expect(server.world.faults).toEqual([])
  await userEvent.click(page().getByLabelText('重试'))
  await see(aiServer().name)
})

import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { getLiveBindDevice, setLiveBindDevice, setLiveFindDevice } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { getStorageValue } from '@/platform/storage'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, waitFor } from '@tests/app'
import { holdCode } from '@tests/camera'
import { aiServer, bindLiveDevices, pc, pcCodeText } from '@tests/liveDevices'
import { server } from '@tests/server'
import { v1ServerOf } from './parts/linking/records'

vi.mock('./parts/linking/settled', () => ({ settled: () => Promise.resolve() }))

const SCAN = 'pages/control/scan-pc'

beforeEach(beSignedIn)

const scan = () => userEvent.click(page().getByRole('button', { name: '扫码登录PC端' }))

it.each([
  ['the room of its session', { sId: '1001No1' }, 'pages/control/show'],
  ['the sessions', { bId: '7' }, 'pages/control/v2/session'],
])('signs a PC in, and leads to %s', async (_, query, next) => {
  const chosen = v1ServerOf({ name: aiServer().name, ip: 'ai.test' })
  setLiveFindDevice(chosen)
  setLiveBindDevice({ ...chosen, liveIpAddr: 'old.test', liveDeviceId: 'old', shortVideoAccountId: 3 })
  const bound = bodiesAt(API.live.control.bindLiveDevice)
  holdCode(pcCodeText())
  await openPage(SCAN, query)
  await scan()
  await see(pc().name)
  server.failNext(API.live.control.bindLiveDevice, { code: 500 })
  await tap('确认登录')
  await waitFor(() => expect(bound).toHaveLength(1))
  expect(getLiveBindDevice()).toMatchObject({ liveDeviceId: 'old' })

  await tap('保持登录')
  await tap('确认登录')
  await waitFor(() => expect(routes()).toEqual([SCAN, next]))
  expect(bound[1]).toMatchObject({
    liveDeviceId: pc().id,
    liveIpAddr: 'pc.test',
    ip: 'ai.test',
    shortVideoAccountId: 3,
  })
  expect(getLiveBindDevice()).toEqual(bound[1])
  expect(getStorageValue(STORAGE.keepLoginAgreement)).toBe('')
})

it('binds no account of a member who had the phone before', async () => {
  setLiveBindDevice({ liveIpAddr: 'old.test', ip: 'ai.test', memberId: 7, shortVideoAccountId: 3 })
  const bound = bodiesAt(API.live.control.bindLiveDevice)
  holdCode(pcCodeText())
  await openPage(SCAN)
  await scan()
  await tap('确认登录')
  await waitFor(() => expect(bound).toHaveLength(1))
  expect(bound[0]).toMatchObject({ ip: 'ai.test' })
  expect(bound[0]).not.toHaveProperty('shortVideoAccountId')
})

it('takes the PC that a newer page has linked for what it is', async () => {
  bindLiveDevices()
  const bound = bodiesAt(API.live.control.bindLiveDevice)
  holdCode('{"deviceId":"new","ip":"10.0.0.9"}')
  await openPage(SCAN)
  await scan()
  await tap('确认登录')
  await waitFor(() => expect(bound).toHaveLength(1))
  expect(bound[0]).toMatchObject({
    liveDeviceId: 'new',
    liveIpAddr: '10.0.0.9',
    livePcPort: 5000,
    ip: 'ai.test',
  })
})

import { beforeEach, expect, it } from 'vitest'
import { getDeviceUrl } from '@/common/js/util/live'
import { getLiveBindDevice } from '@/config/session'
import { back } from '@/platform/pages'
import { beSignedIn, openPage, routes, see, tap, toastText, waitFor } from '@tests/app'
import { holdCode } from '@tests/camera'
import { pc, pcCodeText } from '@tests/liveDevices'

const SCAN = 'pages/control/v2/scan'

beforeEach(beSignedIn)

it('keeps the PC whose code the member has scanned and confirmed, and goes on to the servers it knows', async () => {
  holdCode(pcCodeText())
  await openPage(SCAN)
  await tap('扫码关联')
  await see(pc().name)
  await tap('取消')
  await tap('扫码关联')
  await see(pc().name)
  expect(getLiveBindDevice()).toBe('')

  await tap('确认关联')
  await waitFor(() => expect(routes()).toEqual([SCAN, 'pages/control/v2/find']))
  const bound = getLiveBindDevice()
  expect(bound).toMatchObject({ deviceId: pc().id, deviceName: pc().name, rtmpPort: 1935, webPort: 8010 })
  expect(getDeviceUrl(bound)).toBe(pc().address)
  back()
})

it.each([
  ['another page of the world', 'https://example.com/menu'],
  ['an AI live server', '{"aiDeviceIp":"192.168.1.9"}'],
  ['an older PC', '{"deviceId":"1","ip":"192.168.1.7"}'],
  ['a PC that leads elsewhere', '{"deviceId":"1","ipAddr":"192.168.1.7/../evil"}'],
])('takes no code of %s', async (_, text) => {
  holdCode(text)
  await openPage(SCAN)
  await tap('扫码关联')
  await waitFor(() => expect(toastText()).toBe('请扫描正确的二维码'))
  await see('扫码关联')
})

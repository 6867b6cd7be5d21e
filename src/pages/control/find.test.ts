import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { HOST } from '@/config/host'
import { getLiveFindDevice } from '@/config/session'
import type { FoundService } from '@/platform/discovery'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { holdCode } from '@tests/camera'
import { connectServer, serverCodeText } from '@tests/liveDevices'
import { server } from '@tests/server'

const FIND = 'pages/control/find'

/** An Android phone, whose searches the test hears of. */
const phone = vi.hoisted(() => ({ canDiscover: true, searches: new Set<(found: FoundService) => void>() }))
vi.mock('@/platform/discovery', () => ({
  canDiscover: () => phone.canDiscover,
  discover(_: string, onFound: (found: FoundService) => void) {
    phone.searches.add(onFound)
    return () => phone.searches.delete(onFound)
  },
}))
vi.mock('./parts/linking/settled', () => ({ settled: () => Promise.resolve() }))

beforeEach(() => {
  beSignedIn()
  phone.canDiscover = true
  vi.spyOn(HOST, 'liveServer', 'get').mockReturnValue('live.test')
  vi.spyOn(HOST, 'localLiveServer', 'get').mockReturnValue('live-server.local')
})

const announce = (...found: FoundService[]) =>
  found.forEach((service) => phone.searches.forEach((onFound) => onFound(service)))

const listed = () =>
  page()
    .getAllByText(/^(在|离)网$/)
    .map(({ parentElement }) => parentElement!.textContent)

it('lists what announces itself in the network after the servers that are always there', async () => {
  server.failNext(API.live.control.historyDevice, { data: ['AILiveServer_1'] })
  await openPage(FIND)
  await see('AILiveServer_1')
  const always = ['Live Service（外）在网', 'Live Service（内）在网']
  expect(listed()).toEqual([...always, 'AILiveServer_1离网'])

  announce(
    { name: 'Printer', ip: '10.0.0.3' },
    { name: 'AILiveServer_2', ip: 'fe80::1' },
    { name: 'AILiveServer_3' },
    { name: 'AILiveServer_1', ip: '10.0.0.7' },
  )
  await waitFor(() => expect(listed()).toEqual([...always, 'AILiveServer_1在网']))

  await connectServer('AILiveServer_1')
  await waitFor(() => expect(routes()).toEqual([FIND, 'pages/control/channel']))
  expect(getLiveFindDevice()).toMatchObject({ deviceNo: 'AILiveServer_1', ip: '10.0.0.7', webPort: 8010 })
  expect(phone.searches.size).toBe(0)
})

it('reads the address of the server in the network off its code', async () => {
  phone.canDiscover = false
  await openPage(FIND)
  holdCode('{"aiDeviceIp":"10.0.0.7/x"}')
  await connectServer('Live Service（内）')
  await waitFor(() => expect(toastText()).toBe('获取二维码信息失败，请重试！'))
  expect(getLiveFindDevice()).toBe('')

  holdCode(serverCodeText())
  await connectServer('Live Service（内）')
  await waitFor(() => expect(routes()).toEqual([FIND, 'pages/control/channel']))
  expect(getLiveFindDevice()).toMatchObject({ deviceNo: 'AILiveServer_ai_live_in', ip: 'ai.test' })
})

it('can be told to look again when the server did not answer', async () => {
  server.failNext(API.live.control.historyDevice, { status: 503 })
  await openPage(FIND)
  await tap('重试')
  await see('Live Service（外）')
})

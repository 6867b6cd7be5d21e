import { expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { beSignedIn, bodiesAt, openPage } from '@tests/app'
import { take } from '@tests/component'
import { loseAnswer, server } from '@tests/server'
import { useNetworkStatus } from './networkStatus'

const { syncNetworkStatus } = API.live.live
const status = { deviceId: 'phone', deviceType: 1, wifiId: '' } as const

it('tells the server of this phone again and again, until the server refuses', async () => {
  beSignedIn()
  await openPage('pages/common/questons/index')
  const told = bodiesAt(syncNetworkStatus)
  const network = take(useNetworkStatus)
  vi.useFakeTimers()
  loseAnswer(syncNetworkStatus)
  await network.start(status)
  await vi.advanceTimersByTimeAsync(5000)
  await vi.waitFor(() => expect(told).toEqual([status, status]))

  server.failNext(syncNetworkStatus, { code: 500 })
  await vi.advanceTimersByTimeAsync(5000)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(told).toHaveLength(3)
})

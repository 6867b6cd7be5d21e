import { expect, it } from 'vitest'
import { API } from '@/config/api'
import { getLiveBindDevice, setLiveBindDevice } from '@/config/session'
import type { BoundPc } from '@/types/liveDevice'
import { beSignedIn } from '@tests/app'
import { bindLiveDevices, otherPc, pc } from '@tests/liveDevices'
import { demo, server } from '@tests/server'
import { askPc, startLive, StopAction, stopLive } from './pcSuite'

const { prompts, sessions } = StopAction

it('ends a live on the PC that has it, wherever that is by now, and not on one that was linked since', async () => {
  beSignedIn()
  bindLiveDevices()
  pc().cameraType = 3
  const { liveSessionNo } = demo().liveSessions[1]!
  expect(await startLive(liveSessionNo)).toBe('')
  const asked: string[] = []
  const { fetch } = server
  server.fetch = (request) => {
    asked.push(new URL(request.url).host)
    return fetch(request)
  }
  const first = getLiveBindDevice() as BoundPc
  setLiveBindDevice({ ...first, ip: 'moved.test' })
  await askPc(API.live.device.pcServerList)
  bindLiveDevices(otherPc())
  await stopLive(liveSessionNo, sessions)
  expect(asked).toEqual(Array(2).fill('moved.test:5000'))

  setLiveBindDevice(first)
  await askPc(API.live.device.pcServerList)
  bindLiveDevices(otherPc())
  expect(await stopLive(liveSessionNo, prompts)).toBe('')
  expect(pc().onAir).toBeUndefined()
  // The next one is begun where the phone is linked.
  otherPc().cameraType = 3
  await startLive(liveSessionNo)
  expect(otherPc().onAir).toBe(liveSessionNo)
})

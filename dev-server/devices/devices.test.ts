import { expect, it } from 'vitest'
import { aiServerUrl, askAiServer } from '@/components/live/aiServer'
import { askPc } from '@/components/live/pcSuite'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { LiveSession } from '@/types/live'
import { beSignedIn } from '@tests/app'
import { call } from '@tests/call'
import { aiServer, bindLiveDevices, pc } from '@tests/liveDevices'
import { demo, server } from '@tests/server'

const { device, control } = API.live

it('leads a session from its publication through a live to its end', async () => {
  beSignedIn()
  bindLiveDevices()
  const liveSessionNo = '1001No1'
  expect(await askPc(device.pcStartLive, { liveSessionNo })).toMatchObject({ code: 1 })
  expect(await askAiServer(device.programReady, { liveSessionNo })).toMatchObject({ code: -1 })

  const { data: program } = await call<object>(control.sendSession(liveSessionNo), {})
  expect(await askAiServer(device.publish, program)).toEqual({ code: 0 })
  await askPc(device.pcStartPush, { cameraType: 3 })
  expect(await askPc(device.pcStartLive, { liveSessionNo })).toMatchObject({ code: -2 })
  const codes = []
  for (let ask = 0; ask < 4; ask++)
    codes.push((await askAiServer(device.programReady, { liveSessionNo }))?.code)
  expect(codes).toEqual([-2, -2, -2, 0])

  expect(await askPc(device.pcStartLive, { liveSessionNo })).toEqual({ code: 0 })
  expect(aiServer().isLive).toBe(true)
  const busy = await call(API.live.live.liveStatus(pc().id))
  expect(busy.data).toBe(true)

  const end = { memberId: demo().id, liveSessionNo, actionType: 1 }
  expect(await askPc(device.pcStopLive, end)).toEqual({ code: 0 })
  expect((await call<LiveSession>(control.sessionInfo(liveSessionNo))).data?.liveStatus).toBe('2')
  expect(await askPc(device.pcStopLive, end)).toMatchObject({ code: 1 })
})

it('clones a voice from a recording and plays it', async () => {
  bindLiveDevices()
  const form = new FormData()
  form.append('name', '我的声音')
  form.append('voice_file', new File(['sound'], 'voice.mp3'))
  const base = aiServerUrl()
  expect((await fetch(base + device.voiceClone, { method: 'POST', body: form })).status).toBe(200)
  expect(await askAiServer(device.voiceList, { type: 'Customize' })).toEqual({ voices: ['我的声音'] })
  for (const [name, size] of [
    ['我的声音', 5],
    ['Ruby', expect.any(Number)],
  ]) {
    const sample = await askAiServer<{ url: string }>(device.voicePlay, { name })
    const sound = await fetch(base + sample!.url.slice(sample!.url.indexOf('/wav/')))
    expect(sound.status).toBe(200)
    expect((await sound.arrayBuffer()).byteLength).toEqual(size)
  }
})

it('shows the photo of the room, and plays only the prompts of published texts', async () => {
  bindLiveDevices()
  const base = aiServerUrl()
  expect(await askAiServer(device.snap)).toMatchObject({ code: 1 })
  await askPc(device.pcStartPush, { cameraType: 3 })
  const { bg_url } = (await askAiServer<{ bg_url: string }>(device.snap))!
  expect((await fetch(base + bg_url.slice(bg_url.indexOf('/background/')))).status).toBe(200)

  const { liveSessionNo, sceneList } = demo().liveSessions[1]!
  const { turnNo, id } = sceneList![0]!.sceneTextList![0]!
  const prompt = `${base}/audio/originalTextPrompt/${liveSessionNo}/${turnNo}_`
  expect((await fetch(`${prompt}${id}.wav?t=1`)).status).toBe(200)
  expect((await fetch(`${prompt}0.wav?t=1`)).status).toBe(404)
})

it('fails and waits as it is told, like the API server', async () => {
  bindLiveDevices()
  server.failNext(device.pcStartLive, { code: 1 })
  expect(await askPc(device.pcStartLive)).toMatchObject({ code: 1, data: expect.any(String) })
  server.failNext(device.pcServerList, { data: { code: 0, data: { servers: [] } } })
  expect(await askPc(device.pcServerList)).toEqual({ code: 0, data: { servers: [] } })
  server.failNext(device.heartbeat, { delay: 30 })
  const begun = Date.now()
  await SERVICE.GETREQUESTDEVICE(aiServerUrl() + device.heartbeat)
  expect(Date.now() - begun).toBeGreaterThan(25)
})

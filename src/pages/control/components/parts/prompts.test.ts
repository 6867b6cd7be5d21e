import { beforeEach, expect, it, vi } from 'vitest'
import { openPage, toastText, waitFor } from '@tests/app'
import { take } from '@tests/component'
import { bindLiveDevices } from '@tests/liveDevices'
import { demo, server, setOffline } from '@tests/server'
import { hearSounds } from '@tests/sound'
import { promptsOf, usePrompts, type PromptAudioItem } from './prompts'

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const recording = ({ turnNo, textId }: PromptAudioItem) => `${turnNo}_${textId}.wav`
let rounds: PromptAudioItem[]

beforeEach(async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  bindLiveDevices()
  const [, published] = demo().liveSessions
  rounds = promptsOf(published as never)
  await openPage('pages/common/questons/index')
})

it('shows the video of each text, and a second later plays its recording', async () => {
  const heard = hearSounds()
  const { play, stop, expertVideoUrl } = take(usePrompts)
  rounds[0]!.expertUrl = 'https://media.test/a.mp4?size=2'
  void play(rounds)
  expect(expertVideoUrl.value).toMatch(/^https:\/\/media\.test\/a\.mp4\?size=2&t=\d+$/)
  await wait(900)
  expect(heard()).toEqual([])
  await wait(200)
  await waitFor(() => expect(heard()).toEqual([recording(rounds[0]!)]))

  heard.end()
  await wait(0)
  expect([heard(), expertVideoUrl.value]).toEqual([[], ''])
  await wait(1100)
  await waitFor(() => expect(heard()).toEqual([recording(rounds[1]!)]))

  // The next live has its own beginning.
  stop()
  expect(heard()).toEqual([])
  void play(rounds)
  await wait(1100)
  await waitFor(() => expect(heard()).toEqual([recording(rounds[0]!)]))
})

it('passes over a recording that the server does not have, and asks again for one that has not come', async () => {
  const heard = hearSounds()
  const { play } = take(usePrompts)
  void play([{ ...rounds[0]!, textId: 1 }, rounds[1]!])
  await wait(1100)
  setOffline(true)
  await wait(1100)
  expect(toastText()).toContain('连接失败')
  setOffline(false)
  await wait(2000)
  await waitFor(() => expect(heard()).toEqual([recording(rounds[1]!)]))
})

it('plays also what the server lets no page of a website read', async () => {
  const heard = hearSounds()
  const { fetch } = server
  server.fetch = async (request) => {
    if (request.mode === 'no-cors') return fetch(request)
    throw new TypeError('Failed to fetch')
  }
  void take(usePrompts).play(rounds)
  await wait(1100)
  await waitFor(() => expect(heard()).toEqual([expect.stringContaining(recording(rounds[0]!))]))
})

it('goes on in silence', async () => {
  const heard = hearSounds()
  const { play, isAudioOpen } = take(usePrompts)
  void play(rounds)
  await wait(1100)
  await waitFor(() => expect(heard()).toHaveLength(1))
  expect(heard.isMuted()).toBe(true)
  isAudioOpen.value = true
  await wait(0)
  expect(heard.isMuted()).toBe(false)
})

import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { MakingType, VideoSource } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const TIMBRE = 'pages/video/generation/timbre'
const video = () => demo().videos[0]!

beforeEach(() => {
  beSignedIn()
  video().record = { videoSource: VideoSource.generation, startMixing: 1, timbreType: 22, timbreId: 505 }
})

it('gives a generated video its voice once the server has agreed', async () => {
  await openPage(TIMBRE, { id: video().id })
  await see('奥利维亚')
  server.failNext(API.video.generation.timbreByAi, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([TIMBRE])
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual(['pages/video/material/index']))
  expect(video().record).toMatchObject({ timbreId: 505, timbreMaking: MakingType.library, step: 3 })
})

it('leads back to the lines', async () => {
  await openPage(TIMBRE, { id: video().id })
  page().getByLabelText('返回').click()
  await waitFor(() => expect(routes()).toEqual(['pages/video/generation/text']))
})

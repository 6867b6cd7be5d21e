import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open, stack } from '@/platform/pages'
import { VideoSource } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { layOutCanvas, shownLayers } from '@tests/canvas'
import { demo, server } from '@tests/server'

const HELP = 'pages/common/questons/index'
const MATERIAL = 'pages/video/material/show'
const MUSIC = 'pages/video/music/index'
const TIMBRE = 'pages/video/generation/timbre'
const from = 'generation'

const video = () => demo().videos[0]!

beforeEach(() => {
  beSignedIn()
  layOutCanvas()
  video().record = { videoType: 1, step: 3 }
})

async function openStep(query?: object) {
  await openPage(HELP)
  open(MATERIAL, { id: video().id, ...query })
  await see('下一步')
}

it.each([
  ['to the music', {}, 3, [HELP, MUSIC], 6],
  ['to the music, further on already', {}, 7, [HELP, MUSIC], 7],
  ['back to the overview', { isBack: 1 }, 7, [HELP], 7],
  ['to the music of a dubbed video', { from }, 3, [HELP, MUSIC], 4],
])('leads on %s', async (_, query, step, expected, saved) => {
  video().record.step = step
  await openStep(query)
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual(expected))
  expect(video().record.step).toBe(saved)
  if (expected[1])
    expect(stack()[1]!.query).toMatchObject({ id: String(video().id), ...('from' in query && { from }) })
})

it.each([
  [{}, { step: 5 }, [HELP]],
  [{ from }, { videoSource: VideoSource.textToVideo, step: 2 }, [HELP, TIMBRE]],
  [{ from }, { videoSource: VideoSource.stitching, step: 2 }, [HELP]],
  [{ from }, { videoSource: VideoSource.driving, step: 0 }, [HELP]],
  [{ from }, { videoSource: VideoSource.stitching, step: 3 }, [HELP, TIMBRE]],
  [{ from, isBack: 1 }, { step: 3 }, [HELP]],
])('opened with %j for %j leads back to %j', async (query, record, expected) => {
  video().record = record
  await openStep(query)
  page().getByLabelText('返回').click()
  await waitFor(() => expect(routes()).toEqual(expected))
})

it('offers the materials of the category that was chosen last', async () => {
  await openStep()
  await see('大促')
  server.failNext(API.video.material.list, { code: 500 })
  await tap('箭头')
  await tap('重试')
  await see('弯箭头')
  expect(page().queryByText('大促')).toBeNull()
  await tap('促销')
  expect(page().getByText('大促')).toBeTruthy()
})

it('stays with what the server refuses', async () => {
  await openStep()
  await tap('大促')
  await waitFor(() => expect(shownLayers()).toHaveLength(1))
  server.failNext(API.video.edit, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([HELP, MATERIAL])
  back()
})

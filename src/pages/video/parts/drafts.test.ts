import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it } from 'vitest'
import type { Route } from '@/app/pages'
import { allAnswered } from '@/config/service/changes'
import { STORAGE } from '@/config/storage'
import { setInFront } from '@/platform/pages/stack'
import { setStorageValue } from '@/platform/storage'
import { VideoSource, VideoStatus, type AigcTask, type AiImageTask } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, waitFor } from '@tests/app'
import { demo } from '@tests/server'

const LINES = 'pages/video/generation/text'
const DETAILS = 'pages/video/aigcDetail/index'
const { generation, textToVideo, driving, stitching } = VideoSource

const video = () => demo().videos[0]!

beforeEach(beSignedIn)

describe('a video that is being dubbed for another phone is followed, and not changed', () => {
  const lines = { realTextContent: '一盏灯' }
  const voice = { timbreId: 505, timbreType: 22 }
  const speech = { baseVideoUrl: 'a.png', videoPrompt: '微笑', startDriverPerson: 1, ...voice }
  const shots = [1, 2].map((sceneIndex) => ({ sceneIndex, videoUrl: 'a.mp4' }))

  async function openAndDub(route: Route, record: Partial<AigcTask>, action: string) {
    video().record = { status: VideoStatus.generated, startMixing: 1, step: 3, ...record }
    await openPage(route, { id: video().id, from: 'generation' })
    await see(action)
    await allAnswered()
    Object.assign(video(), { job: { begun: Date.now(), lasts: 3_600_000, makes: 'sound' } })
    Object.assign(video().record, { status: VideoStatus.generating })
  }

  it.each<[Route, Partial<AigcTask>, string, Route]>([
    [LINES, { videoSource: textToVideo, ...lines }, '下一步', DETAILS],
    [LINES, { videoSource: generation, ...lines }, '下一步', 'pages/video/index'],
    ['pages/video/generation/timbre', { videoSource: textToVideo, ...voice }, '下一步', DETAILS],
    ['pages/video/material/show', { videoSource: textToVideo }, '下一步', DETAILS],
    [
      'pages/video/AiDriven/index',
      { videoSource: driving, ...speech },
      '开始生成',
      'pages/video/aigcDetail/AiDrivenDetail',
    ],
    [
      'pages/video/videoStitching/index',
      { videoSource: stitching, sceneList: shots },
      '下一步',
      'pages/video/aigcDetail/videoStitchingDetail',
    ],
  ])('%s', async (route, record, action, result) => {
    await openAndDub(route, record, action)
    const before = structuredClone(video().record)
    await tap(action)
    await waitFor(() => expect(routes()).toEqual([result]))
    await allAnswered()
    expect({ ...video().record, rate: 0 }).toEqual({ ...before, rate: 0 })
  })

  it('though what was written here is there again for the next time', async () => {
    await openAndDub(LINES, { videoSource: textToVideo, ...lines }, '下一步')
    const field = () => waitFor(() => page().getByRole<HTMLTextAreaElement>('textbox'))
    await userEvent.type(await field(), '，两盏灯')
    await tap('下一步')
    await waitFor(() => expect(routes()).toEqual([DETAILS]))
    video().record.status = VideoStatus.generated
    // Servers write the same id as a number or as a text.
    setStorageValue(STORAGE.userId, Number(demo().id))
    await openPage(LINES, { id: video().id })
    expect((await field()).value).toBe('一盏灯，两盏灯')
  })
})

it.each<[Route, Partial<AigcTask & AiImageTask>]>([
  ['pages/video/wenshengVideo/index', {}],
  ['pages/video/tuShengVideo/index', { generatorRule: 1 }],
  ['pages/video/videoElementReplacement/index', { replaceType: 2 }],
  ['pages/video/videoStitching/index', { useFilterId: 15, useFilterName: '夜色胶片' }],
  ['pages/video/textToImage/index', { prompt: '一盏灯', imgSize: 2 }],
])('%s takes back nothing of another phone where the member has only looked at it', async (route, fields) => {
  const record = { status: VideoStatus.making }
  demo().pictures.unshift({ id: 7, name: { zh: '灯', en: '' }, shows: 'serum', record })
  video().record = record
  await openPage(route, { id: fields.prompt ? 7 : video().id })
  await see(/^(9:16|商品)$/)
  const sceneList = [{ sceneIndex: 1, sceneInfo: '一盏灯', videoUrl: 'a.mp4' }]
  const theirs = { ...record, sceneList, videoSize: 2, ...fields }
  Object.assign(record, theirs)
  setInFront(false)
  await allAnswered()
  setInFront(true)
  expect(record).toEqual(theirs)
})

import { beforeEach, describe, expect, it } from 'vitest'
import type { Route } from '@/app/pages'
import { API } from '@/config/api'
import { allAnswered } from '@/config/service/changes'
import { back, open, stack } from '@/platform/pages'
import { GeneratorType, VideoSource, VideoStatus, type AigcTask } from '@/types/video'
import {
  beSignedIn,
  bodiesAt,
  fill,
  openPage,
  page,
  routes,
  see,
  stopTime,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { demo, server } from '@tests/server'

const HELP = 'pages/common/questons/index'
const INPUT = 'pages/video/wenshengVideo/index'
const { generating, generated, making } = VideoStatus
const { aigc, generation } = API.video

const video = () => demo().videos[0]!
const picture = () => demo().pictures[0]!

beforeEach(() => {
  stopTime()
  beSignedIn()
})

/** The phone hears nothing more once it has asked for this, nor the answer to it unless told. */
function loseAllAfter(path: string, isAnswered = false) {
  const { fetch } = server
  const asked: string[] = []
  server.fetch = async (request) => {
    const { pathname } = new URL(request.url)
    const isIt = pathname === path
    if (isIt) asked.push(pathname)
    const reply = await fetch(request)
    if (asked.length && !(isIt && isAnswered)) throw new TypeError('Failed to fetch')
    return reply
  }
  return { asked, hearAgain: () => (server.fetch = fetch) }
}

const PICTURES = 'pages/video/textToImage/imageGeneration/index'

it.each<[string, Route, VideoSource | undefined, string]>([
  ['a driven figure', 'pages/video/aigcDetail/AiDrivenDetail', VideoSource.driving, aigc.retryGenerator],
  [
    'stitched shots',
    'pages/video/aigcDetail/videoStitchingDetail',
    VideoSource.stitching,
    aigc.retryGenerator,
  ],
  [
    'a replaced element',
    'pages/video/videoElementReplacement/videoGeneration',
    VideoSource.replacement,
    aigc.submitTask,
  ],
  ['a prompt', 'pages/video/generation/detail', VideoSource.generation, generation.generator],
  ['pictures', PICTURES, undefined, aigc.imageSubmit],
])(
  '%s: what the server has taken is under way, though nothing more is heard',
  async (_, route, videoSource, path) => {
    video().record = { videoSource, status: generated, showReGeneratorButton: true }
    Object.assign(picture().record, {
      generatorType: GeneratorType.textToImage,
      status: generated,
      prompt: '灯',
    })
    await openPage(route, { id: route === PICTURES ? picture().id : video().id })
    await see('重新生成')
    const { asked } = loseAllAfter(path, true)
    await tap('重新生成')
    await see(/生成中 ?0 %/)
    expect(page().queryByText('重新生成')).toBeNull()
    expect(asked).toEqual([path])
  },
)

it('a start that was not answered is neither made twice nor written over, also when its work has ended', async () => {
  const record = { videoSource: VideoSource.textToVideo, status: making }
  demo().videos.unshift({ id: 7, name: { zh: '夜灯', en: '' }, product: 'candle', record })
  await openPage(HELP)
  open(INPUT, { shortVideoId: 7 })
  const hint = (await waitFor(() => page().getByPlaceholderText(/提示词/))).getAttribute('placeholder')!
  await fill(hint, '一盏灯')
  const { asked, hearAgain } = loseAllAfter(aigc.submitTask)
  await tap('开始生成')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  await waitFor(() => expect(video().record.status).toBe(generating))
  hearAgain()
  const { sceneList } = structuredClone(video().record)
  back()
  video().job!.begun = 0
  await waitFor(() => expect(routes()).toEqual([HELP]))
  open(INPUT, { shortVideoId: 7 })
  await see('开始生成')
  await tap('开始生成')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/wenshengVideo/videoGeneration/index'))
  await see('去配音')
  expect(asked).toHaveLength(1)
  expect(video().record.sceneList).toMatchObject(sceneList!)
})

it('asks before a published video is copied and made once more', async () => {
  video().record = { videoSource: VideoSource.generation, status: generated, published: 1 }
  const count = demo().videos.length
  await openPage('pages/video/generation/detail', { id: video().id })
  await see('重新生成')
  const { hearAgain } = loseAllAfter(generation.reGenerator)
  await tap('重新生成')
  await waitFor(() => expect(demo().videos).toHaveLength(count + 1))
  hearAgain()
  await tap('重新生成')
  await see(/视频可能已经在生成/)
  await tap('查看历史')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/index'))
  expect(demo().videos).toHaveLength(count + 1)
})

const SCENE = { sceneIndex: 1, sceneInfo: '一盏灯', useSoundEffect: 0, soundEffectDesc: '' }
const RESULT = 'pages/video/wenshengVideo/videoGeneration/index'
const MUSIC = 'pages/video/music/index'
const dubbing = { status: generated, startMixing: 1, step: 4 }
const made = { status: generated, taskId: 'T1', noMixingSubmitTime: '2026-03-02 20:14:05' }
const dubbed = { mixingSubmitTime: '2026-03-02 20:21:30' }

describe('what another phone has had made of a draft since it was opened here', () => {
  it.each<[string, Route, Partial<AigcTask>, string[], Partial<AigcTask>, string, Route]>([
    [
      'a video from a text',
      INPUT,
      { videoSource: VideoSource.textToVideo, status: making, sceneList: [SCENE], videoSize: 1 },
      ['开始生成'],
      made,
      aigc.submitTask,
      RESULT,
    ],
    [
      'a video from a prompt',
      'pages/video/generation/index',
      { videoSource: VideoSource.generation, status: making, videoPrompt: '灯', title: '灯', videoSize: 1 },
      ['开始生成', '确定'],
      { status: generated },
      generation.generator,
      'pages/video/generation/detail',
    ],
    [
      'the voice of a video from a text',
      MUSIC,
      { videoSource: VideoSource.textToVideo, ...dubbing },
      ['跳过'],
      dubbed,
      generation.generatorMxing,
      'pages/video/aigcDetail/index',
    ],
    [
      'the voice of a video from a prompt',
      MUSIC,
      { videoSource: VideoSource.generation, ...dubbing },
      ['跳过'],
      { mixingUrl: 'a.mp4' },
      generation.generatorMxing,
      'pages/video/index',
    ],
  ])('%s is not made anew, also after a reload', async (_, route, draft, taps, news, path, result) => {
    video().record = draft
    const sent = bodiesAt(path)
    await openPage(route, { id: video().id, from: 'generation' })
    await see(taps[0]!)
    const [opened] = stack()
    Object.assign(video().record, news)
    await openPage(route, opened!.query)
    for (const text of taps) await tap(text)
    await waitFor(() => expect(routes()).toEqual([result]))
    expect(sent).toEqual([])
  })
})

/** From the materials, which stand in a frame, to the end of the dubbing. */
async function goOnFromMaterials() {
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/material/index'))
  await openPage('pages/video/material/show', stack().at(-1)!.query)
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([MUSIC]))
  await tap('跳过')
}

it('a video is not dubbed again that another phone has dubbed while its lines were written here', async () => {
  const voice = { timbreId: 505, timbreType: 22, languageId: 153 }
  video().record = { videoSource: VideoSource.textToVideo, ...dubbing, ...voice, realTextContent: '一盏灯' }
  const sent = bodiesAt(generation.generatorMxing)
  await openPage('pages/video/generation/text', { id: video().id })
  await see('AI创作')
  Object.assign(video().record, dubbed)
  await tap('下一步')
  await see('奥利维亚')
  await tap('下一步')
  await goOnFromMaterials()
  await waitFor(() => expect(routes()).toEqual(['pages/video/aigcDetail/index']))
  expect(sent).toEqual([])
})

it('a video is dubbed again for who has seen what came of it', async () => {
  const movement = { baseVideoUrl: 'a.png', videoPrompt: '转身', startDriverAction: 1, actionSource: 'a.mp4' }
  video().record = { videoSource: VideoSource.driving, ...dubbing, ...dubbed, ...movement }
  const sent = bodiesAt(generation.generatorMxing)
  await openPage('pages/video/aigcDetail/AiDrivenDetail', { id: video().id })
  for (const text of ['重新编辑', '确认', '开始生成']) await tap(text)
  await goOnFromMaterials()
  await waitFor(() => expect(sent).toHaveLength(1))
})

it('a video is made again, though the server signs its address anew with each answer', async () => {
  video().record = { videoSource: VideoSource.generation, status: generated, videoUrl: 'a.mp4?sign=1' }
  const sent = bodiesAt(generation.generator)
  await openPage('pages/video/generation/detail', { id: video().id })
  await see('重新生成')
  video().record.videoUrl = 'a.mp4?sign=2'
  await tap('重新生成')
  await waitFor(() => expect(sent).toHaveLength(1))
})

it('a video that was described anew is made, though the start of the one before was never answered', async () => {
  video().record = { videoSource: VideoSource.textToVideo, status: making, sceneList: [SCENE], videoSize: 1 }
  await openPage(INPUT, { id: video().id })
  const { asked, hearAgain } = loseAllAfter(aigc.submitTask)
  await tap('开始生成')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  hearAgain()
  await openPage(RESULT, { id: video().id })
  await see(/生成中 \d+ %/)
  video().job!.begun = 0
  open(HELP)
  back()
  await tap('重新生成')
  await waitFor(() => expect(routes()).toEqual([RESULT, INPUT]))
  const again = bodiesAt(aigc.submitTask)
  await tap('开始生成')
  await see(/生成中 \d+ %/)
  expect([asked, again]).toMatchObject([[{}], [{}]])
})

it.each<[string, Route, VideoSource, string]>([
  ['a text', RESULT, VideoSource.textToVideo, '去配音'],
  ['a prompt', 'pages/video/generation/detail', VideoSource.generation, '配音'],
])('a video from %s that another phone has made anew meanwhile is followed, not dubbed', async (...of) => {
  const [, route, videoSource, action] = of
  video().record = { videoSource, ...made }
  await openPage(route, { id: video().id })
  await see(action)
  Object.assign(video(), { job: { begun: Date.now(), lasts: 3_600_000, makes: 'video' } })
  Object.assign(video().record, { status: generating, taskId: 'T2' })
  await tap(action)
  await see(/生成中 \d+ %/)
  expect([routes(), video().record.startMixing]).toEqual([[route], undefined])
})

it('leads to a dubbed video, not to its lines, where another phone has dubbed it', async () => {
  video().record = { videoSource: VideoSource.replacement, ...made }
  await openPage('pages/video/videoElementReplacement/videoGeneration', { id: video().id })
  await see('去配音')
  Object.assign(video().record, { ...dubbing, ...dubbed })
  await tap('去配音')
  await waitFor(() => expect(routes()).toEqual(['pages/video/aigcDetail/index']))
  expect(video().record.step).toBe(4)
})

it('a description is laid over what another phone has changed, but not over a work that it has begun', async () => {
  picture().record = {
    generatorType: GeneratorType.imageToImage,
    status: making,
    referencePicList: ['a.png'],
  }
  const { record, id } = picture()
  const describeAndLeave = async (text: string, news: object) => {
    await openPage(HELP)
    open('pages/video/imageToImage/index', { id })
    const hint = (await waitFor(() => page().getByPlaceholderText(/提示词/))).getAttribute('placeholder')!
    await fill(hint, text)
    Object.assign(record, news)
    back()
  }
  await describeAndLeave('放到窗边', { referencePicList: ['a.png', 'b.png'] })
  await waitFor(() =>
    expect(record).toMatchObject({ prompt: '放到窗边', referencePicList: ['a.png', 'b.png'] }),
  )
  picture().begun = Date.now()
  const saved = bodiesAt(aigc.updateImageconfig)
  await describeAndLeave('放到桌上', { status: generating, taskId: 'P1' })
  await allAnswered()
  expect(saved).toEqual([])
})

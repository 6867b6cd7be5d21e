/*
 * Checks that work which the server has taken is not started twice when the connection fails
 * around the start. `loseAllAfter` wraps the demo server's fetch so that requests still arrive
 * there while their answers are lost. The tests then compare what the pages show with what the
 * server's records hold, with and without an answer to the start itself.
 */
import { beforeEach, expect, it } from 'vitest'
import type { Route } from '@/app/pages'
import { API } from '@/config/api'
import { back, open } from '@/platform/pages'
import { GeneratorType, VideoSource, VideoStatus } from '@/types/video'
import { beSignedIn, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const HELP = 'pages/common/questons/index'
const INPUT = 'pages/video/wenshengVideo/index'
const { generating, generated, making } = VideoStatus
const { aigc, generation } = API.video

/**
 * Looked up at each call, so a video that a test puts in front becomes the one meant here.
 */
const video = () => demo().videos[0]!
const picture = () => demo().pictures[0]!

beforeEach(beSignedIn)

/** The phone hears nothing more once it has asked for this, nor the answer to it unless told. */
function loseAllAfter(path: string, isAnswered = false) {
  const { fetch } = server
  const asked: string[] = []
  server.fetch = async (request) => {
    const { pathname } = new URL(request.url)
    const isIt = pathname === path
    if (isIt) asked.push(pathname)
    // The request is passed on before anything is thrown, so the server does the work even when
    // the phone hears of a failure.
    const reply = await fetch(request)
    // From the first request for `path` on, every answer is lost, also on other paths. With
    // `isAnswered`, those to `path` itself still come through.
    if (asked.length && !(isIt && isAnswered)) throw new TypeError('Failed to fetch')
    return reply
  }
  return { asked, hearAgain: () => (server.fetch = fetch) }
}

const PICTURES = 'pages/video/textToImage/imageGeneration/index'

// Each row gives a title, the page, the source of the video, and the path that starts the work.
// Pictures have no video source, as their record is of another kind.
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
    // The start is answered but whatever is asked about its progress fails, so the page has to
    // show the work as under way from that one answer.
    const { asked } = loseAllAfter(path, true)
    await tap('重新生成')
    await see(/生成中 ?0 %/)
    expect(page().queryByText('重新生成')).toBeNull()
    expect(asked).toEqual([path])
  },
)

it('a start that was not answered is neither made twice nor written over, also when its work has ended', async () => {
  const record = { videoSource: VideoSource.textToVideo, status: making }
  // Put in front, so that `video()` now finds this one.
  demo().videos.unshift({ id: 7, name: { zh: '夜灯', en: '' }, product: 'candle', record })
  // The input page is opened on top of another, which gives the later `back` a page to land on.
  await openPage(HELP)
  open(INPUT, { shortVideoId: 7 })
  const hint = (await waitFor(() => page().getByPlaceholderText(/提示词/))).getAttribute('placeholder')!
  await fill(hint, '一盏灯')
  const { asked, hearAgain } = loseAllAfter(aigc.submitTask)
  await tap('开始生成')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  // The member was told of a bad network, yet the server has begun.
  await waitFor(() => expect(video().record.status).toBe(generating))
  hearAgain()
  // A copy, since the record itself is live and would be compared with itself at the end.
  const { sceneList } = structuredClone(video().record)
  back()
  // Moves the start of the job far into the past, so that the work has ended before the member
  // returns.
  video().job!.begun = 0
  await waitFor(() => expect(routes()).toEqual([HELP]))
  open(INPUT, { shortVideoId: 7 })
  await see('开始生成')
  // This second tap leads to the finished work, and the scenes on the server stay as they were
  // first sent.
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
  // The copy exists on the server although the page never heard of it.
  await waitFor(() => expect(demo().videos).toHaveLength(count + 1))
  hearAgain()
  // With the first outcome unknown, a second tap asks first. Looking at the history instead leaves
  // the count at one more than before, not two.
  await tap('重新生成')
  await see(/视频可能已经在生成/)
  await tap('查看历史')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/index'))
  expect(demo().videos).toHaveLength(count + 1)
})

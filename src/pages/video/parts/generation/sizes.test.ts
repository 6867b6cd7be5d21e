import { beforeEach, expect, it } from 'vitest'
import type { Route } from '@/app/pages'
import { API } from '@/config/api'
import { VideoStatus, type AigcTask, type AiImageTask } from '@/types/video'
import { setInFront } from '@/platform/pages/stack'
import { beSignedIn, bodiesAt, fill, openPage, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const { making } = VideoStatus
const { submitTask, imageSubmit, updateConfig, updateImageconfig } = API.video.aigc
const sceneList = [{ sceneIndex: 1, sceneInfo: '一盏灯', useSoundEffect: 0, soundEffectDesc: '' }]
const files = { baseVideoUrl: 'https://x/lamp.mp4', replaceSource: 'https://x/lamp.png' }

const HINT = '请输入视频生成的提示词，例如：傍晚月光下，海浪拍打着礁石，电影质感。'

beforeEach(beSignedIn)

it.each<[Route, Partial<AigcTask & AiImageTask>, string[], string]>([
  ['pages/video/wenshengVideo/index', { sceneList }, ['开始生成'], submitTask],
  ['pages/video/videoElementReplacement/index', { sceneList, ...files }, ['下一步'], submitTask],
  ['pages/video/textToImage/index', { prompt: '一盏灯' }, ['开始生成'], imageSubmit],
  [
    'pages/video/generation/index',
    { videoPrompt: '一盏灯', title: '灯' },
    ['开始生成', '确定'],
    API.video.generation.generator,
  ],
])(
  'a job of %s is sent with a format, also where their list was refused',
  async (route, record, taps, path) => {
    const { videos, pictures } = demo()
    videos.unshift({
      id: 7,
      name: { zh: '灯', en: '' },
      product: 'candle',
      record: { status: making, ...record },
    })
    pictures.unshift({
      id: 7,
      name: { zh: '灯', en: '' },
      shows: 'serum',
      record: { status: making, ...record },
    })
    const sent = bodiesAt(path)
    const { fetch } = server
    server.fetch = async (request) =>
      request.url.endsWith(API.video.generation.videoSize)
        ? Response.json({ code: 500, msg: '暂无比例' })
        : fetch(request)
    await openPage(route, { id: 7 })
    for (const text of taps) await tap(text)
    await waitFor(() => expect(toastText()).toBe('暂无比例'))
    expect(sent).toEqual([])
    server.fetch = fetch
    for (const text of taps) await tap(text)
    const size = path === imageSubmit ? 'imgSize' : 'videoSize'
    await waitFor(() => expect(sent).toEqual([expect.objectContaining({ [size]: 1 })]))
  },
)

it.each<[Route, string, object]>([
  ['pages/video/wenshengVideo/index', updateConfig, { videoSize: 1 }],
  ['pages/video/imageToImage/index', updateImageconfig, { referencePicList: [], imgSize: 1 }],
])('%s stores all that it describes, also what nobody has touched', async (route, path, untouched) => {
  const record = { status: making }
  demo().videos.unshift({ id: 7, name: { zh: '灯', en: '' }, product: 'candle', record })
  demo().pictures.unshift({ id: 7, name: { zh: '灯', en: '' }, shows: 'serum', record })
  const sent = bodiesAt(path)
  await openPage(route, { id: 7 })
  await see('9:16')
  await fill(HINT, '一盏灯')
  setInFront(false)
  await waitFor(() => expect(sent).toEqual([expect.objectContaining(untouched)]))
  setInFront(true)
})

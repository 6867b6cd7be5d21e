import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { allAnswered } from '@/config/service/changes'
import { back, open } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { GeneratorType, VideoStatus } from '@/types/video'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const INPUT = 'pages/video/textToImage/index'
const FROM_PICTURES = 'pages/video/imageToImage/index'
const PROGRESS = 'pages/video/textToImage/imageGeneration/index'
const RESULT = 'pages/video/aigcDetail/imageDetail'
const LIST = 'pages/video/index'
const HINT = '请输入视频生成的提示词，例如：傍晚月光下，海浪拍打着礁石，电影质感。'

const picture = () => demo().pictures[0]!
const record = () => picture().record
/** As if the server had begun so long ago. */
const drawFor = (seconds: number) => (picture().begun = Date.now() - seconds * 1000)
const pictures = () => page().queryAllByRole('button', { name: /^效果图\d$/ })

beforeEach(() => {
  beSignedIn()
  const draft = { generatorType: GeneratorType.textToImage, status: VideoStatus.making }
  demo().pictures.unshift({
    id: 7,
    name: { zh: '夜灯', en: '' },
    shows: 'serum',
    record: draft,
  })
})

it('makes pictures from words, which come one after the other and lead to their result', async () => {
  await openPage(INPUT, { id: 7 })
  await tap('开始生成')
  await see('场景描述不能为空')
  await fill(HINT, '木桌上的精华液')
  await tap('开始生成')
  await waitFor(() => expect(routes()).toEqual([PROGRESS]))
  await see(/^选择效果图 \(生成中\d+ %\)$/)
  expect(record()).toMatchObject({ prompt: '木桌上的精华液', imgSize: 1 })
  expect(page().queryByText('重新编辑')).toBeNull()

  drawFor(6)
  await waitFor(() => expect(pictures()).toHaveLength(2))
  drawFor(12)
  await waitFor(() => expect(pictures()).toHaveLength(4))
  await see('重新生成')
  await tap('返回')
  await waitFor(() => expect(routes()).toEqual([RESULT]))
  await see('生成效果图')
  await see('夜灯')
  await see(record().generatorTime!)
  await userEvent.click(page().getByLabelText('返回'))
  expect(routes()).toEqual([LIST])
})

it('a failed task is told, and can be made again as it is or from its description', async () => {
  Object.assign(record(), { status: VideoStatus.generating, prompt: '失败' })
  drawFor(7)
  await openPage(PROGRESS, { id: 7, generatorType: 1 })
  await see('生成失败')
  server.failNext(API.video.aigc.imageSubmit, { code: 500 })
  await tap('重新生成')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await see('生成失败')
  await tap('重新生成')
  await see(/生成中\d+ %/)
  drawFor(7)
  await see('生成失败')
  await tap('重新编辑')
  await waitFor(() => expect(routes()).toEqual([INPUT]))
})

it('follows a task that has begun though the answer was lost', async () => {
  await openPage(INPUT, { id: 7 })
  await fill(HINT, '灯')
  server.failNext(API.video.aigc.imageSubmit, { status: 504 })
  await tap('开始生成')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  expect(routes()).toEqual([INPUT])
  record().status = VideoStatus.generating
  drawFor(1)
  server.failNext(API.video.aigc.imageSubmit, { status: 504 })
  await tap('开始生成')
  await waitFor(() => expect(routes()).toEqual([PROGRESS]))
})

it('what was described is stored on leaving, but not over a task that was submitted', async () => {
  await openPage('pages/common/questons/index')
  open(INPUT, { id: 7 })
  await fill(HINT, 'A lamp')
  server.failNext(API.video.aigc.imageSubmit, { code: 500 })
  await tap('开始生成')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  back()
  await waitFor(() => expect(record().prompt).toBe('A lamp'))

  open(INPUT, { id: 7 })
  await see('6 / 300')
  const saved: string[] = []
  const { fetch } = globalThis
  globalThis.fetch = (input, init) => {
    saved.push(String(input instanceof Request ? input.url : input))
    return fetch(input, init)
  }
  await tap('开始生成')
  back()
  await waitFor(() => expect(record().status).toBe(VideoStatus.generating))
  await new Promise((done) => setTimeout(done, 50))
  expect(saved.filter((url) => url.endsWith(API.video.aigc.updateImageconfig))).toEqual([])
})

it('does not say from what pictures were made before it knows', async () => {
  Object.assign(record(), { status: VideoStatus.generating, prompt: '灯' })
  drawFor(12)
  server.failNext(API.video.aigc.imagedetail(7), { code: 500 })
  await openPage(RESULT, { id: 7 })
  await see('重试')
  expect(page().queryByText('图生图')).toBeNull()
  await tap('重试')
  await see('文生图')
})

it('an app that goes to the background stores a description whole, once something is changed in it', async () => {
  Object.assign(record(), { prompt: '灯', imgSize: 2 })
  await openPage(INPUT, { id: 7 })
  await see('1 / 300')
  const saved = bodiesAt(API.video.aigc.updateImageconfig)
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  setInFront(false)
  await allAnswered()
  expect(saved).toEqual([])
  setInFront(true)
  await fill(HINT, '窗边的灯')
  setInFront(false)
  await waitFor(() => expect(record()).toMatchObject({ prompt: '窗边的灯', imgSize: 2 }))
  setInFront(true)
})

it('drawn pictures are described anew after a question', async () => {
  Object.assign(record(), { status: VideoStatus.generating, prompt: '灯' })
  drawFor(12)
  await openPage(RESULT, { id: 7 })
  await tap('重新编辑')
  await see('重新编辑会覆盖已生成的效果图，确认继续吗？')
  await tap('取消')
  expect(routes()).toEqual([RESULT])
  await tap('重新编辑')
  await tap('确认')
  await waitFor(() => expect(routes()).toEqual([INPUT]))
})

it('the description of pictures from pictures opens on top, and what it has made anew is seen beneath', async () => {
  Object.assign(record(), { status: VideoStatus.generating, generatorType: GeneratorType.imageToImage })
  drawFor(12)
  await openPage(RESULT, { id: 7 })
  await tap('重新编辑')
  await tap('确认')
  await waitFor(() => expect(routes()).toEqual([RESULT, FROM_PICTURES]))
  record().status = VideoStatus.generating
  drawFor(1)
  back()
  await see(/生成中\d+ %/)
})

it('what was described anew is drawn, however soon after it was written', async () => {
  const { imageToImage } = GeneratorType
  Object.assign(record(), { status: VideoStatus.generating, generatorType: imageToImage, prompt: '灯' })
  drawFor(12)
  await openPage(PROGRESS, { id: 7, generatorType: imageToImage })
  await tap('重新编辑')
  await tap('确认')
  await fill(HINT, '窗边的灯')
  const { fetch } = server
  server.fetch = async (request) => {
    const isSave = new URL(request.url).pathname === API.video.aigc.updateImageconfig
    if (isSave) await new Promise((resolve) => setTimeout(resolve, 100))
    return fetch(request)
  }
  const drawn = bodiesAt(API.video.aigc.imageSubmit)
  back()
  await tap('重新生成')
  await see(/生成中\d+ %/)
  expect(drawn).toMatchObject([{ prompt: '窗边的灯' }])
})

it('a draft of the history goes on where it is described', async () => {
  await openPage(RESULT, { id: 7 })
  await waitFor(() => expect(routes()).toEqual([INPUT]))
})

import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open, stack } from '@/platform/pages'
import { sleep } from '@/platform/sleep'
import { VideoSource, VideoStatus } from '@/types/video'
import {
  beSignedIn,
  bodiesAt,
  fill,
  openPage,
  page,
  pickFile,
  routes,
  see,
  stopTime,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { demo, holdNext, loseAnswer, server, signFiles } from '@tests/server'

const INPUT = 'pages/video/generation/index'
const DETAIL = 'pages/video/generation/detail'
const PROMPT = '请输入视频生成的提示词，例如：傍晚月光下，海浪拍打着礁石，电影质感。'

const video = () => demo().videos[0]!

beforeEach(() => {
  stopTime()
  beSignedIn()
  video().record = { videoSource: VideoSource.generation, status: VideoStatus.making, videoSize: 2 }
})

/** Has the server finish the pictures; the page asks at once when it is shown again. */
async function finishPictures() {
  demo().framePictures!.begun = 0
  open('pages/common/questons/index')
  back()
  await see('选用')
}

const frame = (name: string) => page().getByRole('button', { name })
const pictures = () => page().getAllByRole('radio')

it('has a video made from a prompt, a picture of the phone and one by AI', async () => {
  await openPage(INPUT, { id: video().id })
  await tap('首帧')
  await tap('本机相册')
  await pickFile('sea', 'sea.png')
  await waitFor(() => expect(frame('首帧').querySelector('[src*=http]')).toBeTruthy())

  await tap('尾帧')
  await tap('AI生成')
  await tap('确定')
  expect(await page().findAllByText('请输入')).toBeTruthy()
  await fill('请输入', '海边的灯塔')
  await tap('确定')
  await see(/生成中 \d+ %/)
  await finishPictures()
  await tap('选用')
  await waitFor(() => expect(toastText()).toBe('请选择'))
  await userEvent.click(pictures()[2]!)
  await tap('选用')

  await tap('开始生成')
  await waitFor(() => expect(toastText()).toBe('请输入视频生成的提示词'))
  await fill(PROMPT, '海浪拍打着礁石')
  server.failNext(API.video.generation.generator, { code: 500 })
  await tap('开始生成')
  await fill('请输入标题', '灯塔')
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await tap('开始生成')
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([DETAIL]))
  expect(video().record).toMatchObject({
    title: '灯塔',
    videoPrompt: '海浪拍打着礁石',
    videoSize: 2,
    firstImg: expect.stringMatching(/\.png$/) as string,
    lastImg: expect.stringMatching(/\.webp$/) as string,
    status: VideoStatus.generating,
  })
})

it('keeps what was described when it is left before AI begins', async () => {
  await openPage('pages/common/policy/index')
  open(INPUT, { id: video().id })
  await fill(PROMPT, '海边的灯')
  back()
  open(INPUT, { id: video().id })
  await see('4 / 130')
})

it('proposes a name, and asks for one', async () => {
  Object.assign(video(), { name: { zh: '', en: '' } })
  Object.assign(video().record, { videoSize: undefined, videoPrompt: '海浪' })
  await openPage(INPUT, { id: video().id })
  await tap('开始生成')
  await waitFor(() => expect(page().getByDisplayValue(/^我的视频/)).toBeTruthy())
  await userEvent.clear(page().getByPlaceholderText('请输入标题'))
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('请输入标题'))
  expect(routes()).toEqual([INPUT])
})

it('leads on where the answer to a start was lost', async () => {
  video().record.status = VideoStatus.generating
  await openPage(INPUT, { id: video().id })
  await waitFor(() => expect(routes()).toEqual([DETAIL]))

  Object.assign(video().record, { status: VideoStatus.making, videoPrompt: '海浪', title: '灯塔' })
  await openPage(INPUT, { id: video().id })
  await tap('开始生成')
  await see('给您的视频取个标题')
  // Another tab or phone has begun it.
  const asked = bodiesAt(API.video.generation.generator)
  video().record.status = VideoStatus.generating
  server.failNext(API.video.generation.generator, { status: 504 })
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([DETAIL]))
  expect(asked).toEqual([])
})

it('has pictures drawn once, though the answer to the first tap was lost', async () => {
  const asked = bodiesAt(API.video.generation.submitGenerator)
  await openPage(INPUT, { id: video().id })
  await tap('首帧')
  await tap('AI生成')
  await fill('请输入', '海边的灯塔')
  loseAnswer(API.video.generation.submitGenerator)
  await tap('确定')
  await see(/生成中 \d+ %/)
  // The sheet beneath has a button of that name too.
  await userEvent.click(page().getAllByText('取消').at(-1)!)
  await tap('确定')
  await see(/生成中 \d+ %/)
  expect(asked).toHaveLength(1)
})

it('has no pictures drawn whose sheet was closed before the app knew the last ones', async () => {
  const asked = bodiesAt(API.video.generation.submitGenerator)
  await openPage(INPUT, { id: video().id })
  await tap('首帧')
  await tap('AI生成')
  await fill('请输入', '海边的灯塔')
  const release = holdNext(API.video.generation.queryGenerator)
  await tap('确定')
  await userEvent.click(page().getByLabelText('关闭'))
  release()
  await sleep(300)
  expect(asked).toEqual([])
})

it('goes on with pictures that AI still draws, and takes none that has failed', async () => {
  demo().framePictures = { prompt: 'fail', begun: Date.now() }
  await openPage(INPUT, { id: video().id })
  await tap('首帧')
  await tap('AI生成')
  await waitFor(() => expect(page().getAllByText('生成中...')).toHaveLength(4))
  await finishPictures()
  await see('生成失败')
  await userEvent.click(pictures()[1]!)
  expect(page().queryByRole('radio', { checked: true })).toBeNull()
  await userEvent.click(pictures()[0]!)
  expect(page().getByRole('radio', { checked: true })).toBe(pictures()[0])

  server.failNext(API.video.generation.submitGenerator, { code: 500 })
  await tap('重新生成')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(pictures()).toHaveLength(4)

  await userEvent.click(page().getByLabelText('关闭'))
  await tap('首帧')
  const drawn = { prompt: '海边的灯塔', imgUrl: ['https://q.cn/a.webp'], rate: '100' }
  server.failNext(API.video.generation.queryGenerator, { data: drawn })
  await tap('AI生成')
  await waitFor(() => expect(page().getByPlaceholderText('请输入')).toHaveProperty('value', ''))
})

it('has pictures drawn anew, though the server signs the addresses of the last ones with each answer', async () => {
  signFiles()
  demo().framePictures = { prompt: '海边的灯塔', begun: Date.now() }
  await openPage(INPUT, { id: video().id })
  await tap('首帧')
  await tap('AI生成')
  await see(/生成中 \d+ %/)
  await finishPictures()
  const asked = bodiesAt(API.video.generation.submitGenerator)
  await tap('重新生成')
  await waitFor(() => expect(asked).toHaveLength(1))
})

it('describes a copy where the video was published elsewhere meanwhile', async () => {
  const { id, record } = video()
  Object.assign(record, { status: VideoStatus.generated, videoPrompt: '海浪', title: '灯塔' })
  await openPage(INPUT, { id })
  await fill(PROMPT, '海边的灯')
  record.published = 1
  const begin = async () => {
    await tap('开始生成')
    await tap('确定')
  }
  await begin()
  await waitFor(() => expect(stack()).toMatchObject([{ route: INPUT, query: { id: String(video().id) } }]))
  expect(video().id).not.toBe(id)
  await see('4 / 130')
  await begin()
  await waitFor(() => expect(routes()).toEqual([DETAIL]))
  expect([video().record.videoPrompt, record]).toMatchObject(['海边的灯', { videoPrompt: '海浪', status: 2 }])
})

import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { back, open, stack } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { VideoSource, VideoStatus, type AigcTask } from '@/types/video'
import {
  beSignedIn,
  bodiesAt,
  fill,
  forgetToast,
  openPage,
  page,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { demo, server } from '@tests/server'

const DRIVEN = 'pages/video/AiDriven/index'
const { updateDraft } = API.video.aigc

const video = () => demo().videos[0]!
const picture = () => demo().materials.find(({ kind }) => kind === 'PIC')!
const clip = () => demo().materials.find(({ kind }) => kind === 'VIDEO')!

const press = async (name: string) =>
  userEvent.click(await waitFor(() => page().getByRole('button', { name })))
const turn = async (name: string) =>
  userEvent.click(await waitFor(() => page().getByRole('switch', { name })))
const describeScene = (text: string) =>
  fill('请输入视频生成的提示词，例如：傍晚月光下，海浪拍打着礁石，电影质感。', text)

beforeEach(beSignedIn)

async function openDriven(record: Partial<AigcTask> = {}) {
  video().record = { videoSource: VideoSource.driving, ...record }
  await openPage('pages/common/questons/index')
  open(DRIVEN, { id: video().id })
}

it('has a picture speak with a voice', async () => {
  await openDriven()
  await tap('开始生成')
  await see('请选择素材')
  await see('场景描述不能为空')
  await press('添加原素材')
  await press(picture().title.zh)
  await tap('取消')
  await describeScene('她举起杯子')
  await turn('AI说话')
  await tap('奥利维亚')

  server.failNext(updateDraft, { code: 500 })
  await tap('开始生成')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes().at(-1)).toBe(DRIVEN)
  await tap('开始生成')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/generation/text'))
  expect(video().record).toMatchObject({
    baseVideoUrl: picture().url,
    videoPrompt: '她举起杯子',
    startDriverPerson: 1,
    timbreId: 505,
    languageId: 153,
  })
})

it('has a picture move like a video, which a video cannot', async () => {
  await openDriven({ baseVideoUrl: clip().url, coverPic: clip().coverPic, videoPrompt: '转身' })
  await turn('AI动作')
  expect(page().queryByRole('button', { name: '添加AI动作视频' })).toBeNull()
  await press('添加原素材')
  await press(picture().title.zh)
  await tap('取消')
  await press('添加AI动作视频')
  await press(clip().title.zh)
  await waitFor(() => expect(video().record.actionSource).toBe(clip().url))
  await tap('开始生成')
  const query = { id: String(video().id), from: 'generation' }
  await waitFor(() => expect(stack().at(-1)).toEqual({ route: 'pages/video/material/index', query }))
})

it('opens the library once the draft is saved, and takes over what is picked there', async () => {
  await openDriven()
  await describeScene('她挥手')
  await press('添加原素材')
  server.failNext(updateDraft, { code: 500 })
  await tap('素材库')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes().at(-1)).toBe(DRIVEN)
  await press('添加原素材')
  await tap('素材库')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/my/materialLibrary/index'))
  expect(stack().at(-1)?.query).toMatchObject({
    type: '2',
    number: '1',
    pageUrl: 'AiDriven',
    updataType: '1',
  })
  expect(video().record.videoPrompt).toBe('她挥手')
  video().record.baseVideoUrl = picture().url
  back()
  await press('原素材')
})

it('saves what was changed when the member leaves, and nothing else', async () => {
  await openDriven()
  await describeScene('她挥手')
  back()
  await waitFor(() => expect(video().record.videoPrompt).toBe('她挥手'))
  open(DRIVEN, { id: video().id })
  await see('AI说话')
  video().record.videoPrompt = '别处'
  back()
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(video().record.videoPrompt).toBe('别处')
})

it('explains fast lip sync until the member has had enough of it', async () => {
  await openDriven()
  const flip = () => turn('快速同步唇形')
  await flip()
  await tap('取消')
  expect(page().queryByRole('switch', { checked: true })).toBeNull()
  await flip()
  await tap('不在提示')
  await tap('确认')
  await waitFor(() => expect(toastText()).toBe('已开启快速唇形同步'))
  expect(page().getByRole('switch', { name: '快速同步唇形', checked: true })).toBeTruthy()
  await flip()
  await waitFor(() => expect(toastText()).toBe('已关闭快速唇形同步'))
  await see('(目前仅支持生成最长60s视频)')
})

it('has what the server did not take when it was left, but not what was saved elsewhere since', async () => {
  const prompt = () => page().getByPlaceholderText<HTMLTextAreaElement>(/视频生成的提示词/).value
  const leave = async (text: string) => {
    await describeScene(text)
    server.failNext(updateDraft, { code: 500 })
    back()
    await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
    forgetToast()
    // As long as it is being saved, whoever opens it again has it as it was here.
    await new Promise((resolve) => setTimeout(resolve))
  }
  await openDriven({ videoPrompt: '转身' })
  await leave('她举起杯子')
  open(DRIVEN, { id: video().id })
  await waitFor(() => expect(prompt()).toBe('她举起杯子'))
  await leave('她放下杯子')
  video().record.videoPrompt = '她笑了'
  open(DRIVEN, { id: video().id })
  await waitFor(() => expect(prompt()).toBe('她笑了'))
})

it('is stored whole when the app goes to the background, with what AI has made since', async () => {
  await openDriven({ status: VideoStatus.making, step: 0 })
  await describeScene('转身')
  const made = { status: VideoStatus.generated, startMixing: 1, step: 4 }
  Object.assign(video().record, made)
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  const bodies = bodiesAt(updateDraft)
  setInFront(false)
  await waitFor(() => expect(bodies).toMatchObject([{ videoPrompt: '转身', ...made }]))
  setInFront(true)
})

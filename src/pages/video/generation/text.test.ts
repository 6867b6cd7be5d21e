import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { getToken } from '@/config/session'
import { notices } from '@/platform/notice'
import { back, open, stack } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { ENGLISH } from '@/types/creation'
import { VideoSource, type AigcTask } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const LINES = 'pages/video/generation/text'
const MATERIALS = 'pages/video/material/index'
const ELSEWHERE = 'pages/common/questons/index'
const LIBRARY = 'pages/my/materialLibrary/index'
const { generation, driving, stitching } = VideoSource

const video = () => demo().videos[0]!
const id = () => String(video().id)
const field = () => waitFor(() => page().getByRole<HTMLTextAreaElement>('textbox'))
const write = async (words: string) => {
  await userEvent.clear(await field())
  await userEvent.type(await field(), words)
}
const goBack = () => userEvent.click(page().getByLabelText('返回'))
const top = (route: string, query = {}) =>
  waitFor(() => expect(stack().at(-1)).toEqual({ route, query: { id: id(), ...query } }))

async function openLines(record: Partial<AigcTask>) {
  video().record = { startMixing: 1, step: 1, ...record }
  await openPage(LINES, { id: id() })
}

beforeEach(beSignedIn)

it.each([
  [generation, 1, 2, 'pages/video/generation/timbre', {}],
  [driving, 3, 3, MATERIALS, { from: 'generation' }],
])(
  'saves the lines of a video of kind %i, step %i, as step %i',
  async (videoSource, step, raised, next, query) => {
    await openLines({ videoSource, step, rate: 100, realTextContent: '旧的', translateTextContent: 'Old' })
    await write('一盏灯')
    server.failNext(API.video.generation.textByAi, { code: 500 })
    await tap('下一步')
    await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
    expect((await field()).value).toBe('一盏灯')
    await tap('下一步')
    await top(next, query)
    expect(video().record).toMatchObject({
      realTextContent: '一盏灯',
      translateTextContent: '[English] 一盏灯',
      languageId: ENGLISH,
      step: raised,
      rate: 100,
    })
  },
)

it('saves nothing without lines, but a stitched video can do without', async () => {
  await openLines({ videoSource: stitching, step: 3 })
  await tap('下一步')
  expect(toastText()).toBe('请输入文案')
  server.failNext(API.video.aigc.updateDraft, { code: 500 })
  await tap('无需配音')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([LINES])
  await tap('无需配音')
  await top(MATERIALS, { from: 'generation' })
  expect(video().record).toMatchObject({ step: 2, realTextContent: '', shortVideoId: video().id })
  back()
  await write('一盏灯')
  expect(page().queryByText('无需配音')).toBeNull()
})

it('takes the text of AI and has it translated', async () => {
  await openLines({ videoSource: generation })
  await write('写一盏床头灯的广告')
  await tap('AI创作')
  await tap('立即生成')
  await tap('就这样')
  await waitFor(async () => expect((await field()).value).toMatch(/take it home!$/))
  await waitFor(() => expect(notices.loading).toBeUndefined())
  await tap('下一步')
  await top('pages/video/generation/timbre')
  expect(video().record.translateTextContent).toBeTruthy()
})

it('takes the sound of a video in place of lines, and gives it up again', async () => {
  await openLines({ videoSource: driving, realTextContent: '一盏灯', translateTextContent: 'A lamp' })
  await tap('译文')
  await tap('引用视频配音')
  await userEvent.click(await waitFor(() => page().getByLabelText('小风扇 街头实拍')))
  await see('人物台词(引用视频配音模式)')
  const sound = { realTextContent: '', translateTextContent: '' }
  const saved = (fields: object) => waitFor(() => expect(video().record).toMatchObject(fields))
  await saved({ ...sound, useCustomerAudio: expect.stringMatching(/mini-fan/) as string })

  await tap('重选')
  await tap('素材库')
  await waitFor(() => expect(routes().at(-1)).toBe(LIBRARY))
  await userEvent.click(await waitFor(() => page().getByRole('checkbox', { name: '口红旋转展示' })))
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([LINES]))
  await saved({ ...sound, useCustomerAudio: expect.stringMatching(/lipstick/) as string })

  await tap('返回文案创作模式>')
  expect((await field()).value).toBe('')
  expect(page().getByRole('tab', { selected: true }).textContent).toBe('原文')
  await saved({ useCustomerAudio: '' })

  await tap('引用视频配音')
  await userEvent.click(await waitFor(() => page().getByLabelText('小风扇 街头实拍')))
  await tap('下一步')
  await top(MATERIALS, { from: 'generation' })
})

it('opens the library only once its own record is stored', async () => {
  await openLines({ videoSource: driving })
  await write('一盏灯')
  await tap('引用视频配音')
  server.failNext(API.video.aigc.updateDraft, { code: 500 })
  await tap('素材库')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([LINES])
  await tap('引用视频配音')
  await tap('素材库')
  await waitFor(() => expect(routes()).toEqual([LINES, LIBRARY]))
  expect(video().record.realTextContent).toBe('一盏灯')
  back()
  expect((await field()).value).toBe('一盏灯')
})

it.each([
  [generation, ['pages/video/index']],
  [driving, ['pages/video/AiDriven/index']],
  [stitching, [LINES, 'pages/video/videoStitching/index']],
])('leads a video of kind %i back to where it came from', async (videoSource, way) => {
  await openLines({ videoSource })
  await field()
  await goBack()
  await waitFor(() => expect(routes()).toEqual(way))
})

it('asks about lines that are not saved, however it is left', async () => {
  await openPage(ELSEWHERE)
  open(LINES, { id: id() })
  await write('一盏灯')
  userBack()
  await tap('直接退出')
  await waitFor(() => expect(routes()).toEqual([ELSEWHERE, 'pages/video/index']))
  expect(video().record.realTextContent).toBeUndefined()
  open(LINES, { id: id() })
  await write('一盏灯')
  await goBack()
  await tap('保存')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/index'))
  expect(video().record.realTextContent).toBe('一盏灯')
})

it('leads back, not on, a member who leaves while the lines are on their way', async () => {
  await openLines({ videoSource: driving })
  await write('一盏灯')
  page().getByText('下一步').click()
  page().getByLabelText('返回').click()
  await waitFor(() => expect(video().record.realTextContent).toBe('一盏灯'))
  await tap('直接退出')
  await waitFor(() => expect(routes()).toEqual(['pages/video/AiDriven/index']))
})

it('goes on with lines that were written when the session was lost', async () => {
  await openLines({ videoSource: generation, realTextContent: '旧的', translateTextContent: 'Old' })
  await write('一盏灯')
  server.failNext(API.video.text.aiTranslate, { code: 401 })
  await tap('下一步')
  await waitFor(() => expect(getToken()).toBe(''))
  beSignedIn()
  await openPage(LINES, { id: id() })
  expect((await field()).value).toBe('一盏灯')
  await tap('下一步')
  await top('pages/video/generation/timbre')
  expect(video().record).toMatchObject({
    realTextContent: '一盏灯',
    translateTextContent: '[English] 一盏灯',
  })
})

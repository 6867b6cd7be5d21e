import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open, type QueryInput } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { VideoSource, VideoStatus } from '@/types/video'
import {
  beSignedIn,
  failVideos,
  fill,
  openPage,
  page,
  pickFile,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { plugInMicrophone, record, saveVoiceAs, voiceNamed } from '@tests/microphone'
import { demo, server } from '@tests/server'

const ADD = 'pages/video/timbre/add'
/** Stands for it. */
const OVERVIEW = 'pages/common/questons/index'
const SCRIPT = 'pages/video/text/index'

const video = () => demo().videos[0]!
const task = () => demo().mixCutTasks[0]!
const voice = voiceNamed('小满')

beforeEach(() => {
  beSignedIn()
  plugInMicrophone()
  video().record.status = VideoStatus.making
})

it('gives a video the recorded voice under its name, which outlives a refused save', async () => {
  await openPage(ADD, { id: video().id, step: 3 })
  await see(/大家好，欢迎来到我的直播间/)
  expect(page().queryByText('下一步')).toBeNull()
  await record()
  await tap('下一步')
  const field = await waitFor(() => page().getByPlaceholderText('请输入名字'))
  expect(field).toHaveProperty('value', expect.stringMatching(/^我的音色/))
  await fill('请输入名字', '小满')
  server.failNext(API.video.edit, { code: 500 })
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(field).toHaveProperty('value', '小满')
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([ADD, SCRIPT]))
  expect(video().record).toMatchObject(voice)
  expect(video().record.step).toBe(7)
})

it('asks before a recording is lost, but not once a video has it', async () => {
  await openPage(OVERVIEW)
  open(ADD, { id: video().id })
  await record()
  await see('下一步')
  userBack()
  await see(/录制的内容还没有保存/)
  await tap('取消')
  await saveVoiceAs('小满')
  await waitFor(() => expect(routes()).toEqual([OVERVIEW, ADD, SCRIPT]))
  back()
  userBack()
  expect(routes()).toEqual([OVERVIEW])

  open(ADD, { id: video().id })
  await record()
  await see('下一步')
  await userEvent.click(page().getByLabelText('返回'))
  await tap('直接退出')
  expect(routes()).toEqual([OVERVIEW])
})

it.each([
  [6021, '请录制您授权的形象一致的声音', '好的'],
  [6053, '为了保证您的合法权益，请进行形象授权', '取消'],
])('lets the member record again after a refusal with code %i', async (code, text, button) => {
  await openPage(ADD, { id: video().id })
  await record()
  server.failNext(API.video.edit, { code })
  await saveVoiceAs('小满')
  await see(text)
  await tap(button)
  await record()
  await saveVoiceAs('小满')
  await waitFor(() => expect(routes()).toEqual([ADD, SCRIPT]))
})

it.each<[string, QueryInput, string]>([
  ['a generated video', { from: 'generation', type: 2 }, 'pages/video/material/index'],
  ['a driven figure', { from: 'AiDriven' }, 'pages/home/index'],
  ['a video that lacks nothing else', { isBack: 1 }, SCRIPT],
])('gives the voice to %s', async (_, query, next) => {
  video().record = { videoSource: VideoSource.driving, startMixing: 1, videoPrompt: '傍晚的花园' }
  await openPage(ADD, { id: video().id, ...query })
  await record()
  await saveVoiceAs('小满')
  await waitFor(() => expect(routes()).toEqual([next]))
  expect(video().record).toMatchObject({ ...voice, videoPrompt: '傍晚的花园' })
  expect(video().record.step).toBe(query.from === 'generation' ? 3 : undefined)
})

it.each(['generation', 'AiDriven'])(
  'gives no voice to a video that another phone has had dubbed since (%s)',
  async (from) => {
    video().record = { videoSource: VideoSource.driving, startMixing: 1, step: 4 }
    await openPage(ADD, { id: video().id, from })
    await record()
    await see('下一步')
    video().record.status = VideoStatus.generating
    await saveVoiceAs('小满')
    await waitFor(() => expect(routes()).toEqual(['pages/video/aigcDetail/AiDrivenDetail']))
    expect(video().record.timbreName).toBeUndefined()
  },
)

it('leads back to the overview with the new voice, not to the list of voices again', async () => {
  const query = { id: video().id, isBack: 1 }
  await openPage(OVERVIEW)
  open('pages/video/timbre/index', query)
  open(ADD, query)
  await record()
  await saveVoiceAs('小满')
  await waitFor(() => expect(routes()).toEqual([OVERVIEW, SCRIPT]))
})

it('names a matrix task together with its voice', async () => {
  await openPage(ADD, { id: task().id, type: 2, step: 4 })
  await record()
  await saveVoiceAs('小满')
  await see('给您的矩阵取个标题吧！')
  await fill('输入标题', '夏天')
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual(['pages/video/matrix/lists/index']))
  expect(task().record).toMatchObject({ ...voice, name: '夏天' })
})

it('takes a file from the phone in place of a recording', async () => {
  failVideos()
  await openPage(ADD, { id: video().id })
  await record()
  await tap('本地视频')
  await tap('本机音频')
  expect(document.querySelector<HTMLInputElement>('input[type=file]')?.accept).toBe('audio/*')
  await pickFile('la la', 'song.mp3')
  await see('点击播放')
  await saveVoiceAs('小满')
  await waitFor(() => expect(routes()).toEqual([ADD, SCRIPT]))
  expect(video().record.timbreMakingSource).toMatch(/\.mp3$/)
})

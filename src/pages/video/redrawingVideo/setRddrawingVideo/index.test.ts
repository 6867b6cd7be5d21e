import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { forgetChanges } from '@/config/service/changes'
import { back, open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { sleep } from '@/platform/sleep'
import {
  beSignedIn,
  bodiesAt,
  failVideos,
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
import { holdNext, learningTask, server, signFiles } from '@tests/server'

const REDRAW = 'pages/video/redrawingVideo/setRddrawingVideo/index'
const FIGURE = 'pages/video/learningMatrix/chooseImage/index'
const { other, setCamera } = API.video.learningMatrix

const OPEN = 687
const REDRAWN = 684

const record = (id: number) => learningTask(id).record
const pictures = () => page().getAllByRole('button', { name: /^镜头\d 数据\d$/ })
/** The picture that is shown large. */
const shown = () => page().getByRole('img', { name: /^镜头\d 数据\d$/ })
const next = () => page().getByRole('button', { name: '下一步' })

beforeEach(() => {
  stopTime()
  beSignedIn()
  failVideos()
})

it('has a video redrawn after a picture, and keeps both when the next pick is given up', async () => {
  const requests = bodiesAt(other.updateShot)
  await openPage(REDRAW, { cutId: OPEN })
  await tap('添加')
  const measured = holdNext(API.common.uploadVideo)
  await pickFile('video', 'hit.mp4')
  await see('处理中...')
  measured()
  await tap('替换视频')
  document.querySelector('input[type=file]')!.dispatchEvent(new Event('cancel'))
  await tap('视频重拍')
  await userEvent.click(page().getByRole('button', { name: '模特图片' }))
  await userEvent.click(await waitFor(() => page().getByLabelText('香水')))
  await fill('描述图中的模特', '短发女生')
  await tap('解析视频并重绘')
  expect([toastText(), requests]).toEqual(['请填写模特图片替换中的内容', []])

  await fill('描述原视频中对应的替换模特', '主播')
  server.failNext(other.updateShot, { code: 500 })
  await tap('解析视频并重绘')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  const begun = holdNext(other.updateShot)
  await tap('解析视频并重绘')
  await see('解析中...')
  begun()
  await see(/AI正在解析/)
  expect(requests.at(-1)).toEqual({
    id: OPEN,
    step: 3,
    sourceVideoType: 1,
    sourceVideoLanguage: 1,
    shotSplitConfig: 1,
    sourceVideoUrl: expect.stringMatching(/\.mp4$/),
    sourceVideoCoverPic: expect.any(String),
    sourceVideoNumberTime: expect.any(Number),
    sourceVideoRealTime: expect.any(Number),
    sourceVideoFormatTime: expect.stringMatching(/^00:00:\d\d$/),
    expertShotCount: '0',
    sceneType: '3',
    exampleProductImg: '',
    examplePrompt: '',
    examplePeopleImg: expect.stringMatching(/^http/),
    examplePeoplePrompt: '把参考图中的短发女生替换图一中的主播',
  })
})

const link = () => page().getByPlaceholderText<HTMLInputElement>(/粘贴视频链接/)

it('keeps a link for another day, until another phone has handed one in', async () => {
  await openPage(REDRAW, { cutId: OPEN })
  await tap('链接')
  await userEvent.type(await waitFor(link), 'https://a.com/1')
  await openPage(REDRAW, { cutId: OPEN })
  expect((await waitFor(link)).value).toBe('https://a.com/1')
  Object.assign(learningTask(OPEN).record, { sourceVideoType: 2, sourceVideoLink: 'https://a.com/2' })
  await openPage(REDRAW, { cutId: OPEN })
  expect((await waitFor(link)).value).toBe('https://a.com/2')
})

it('begins anew with what was handed in last, wherever that was', async () => {
  const task = learningTask(OPEN)
  await openPage(REDRAW, { cutId: OPEN })
  await tap('链接')
  await userEvent.type(await waitFor(link), 'https://a.com/1')
  const release = holdNext(other.getProgress(OPEN), 'request')
  await tap('解析视频并重绘')
  await see('AI正在解析')
  open('pages/common/questons/index')
  await waitFor(() => expect(routes()).toHaveLength(2))
  back()
  task.parsing!.begun = 0
  release()
  await see('镜头1/4')

  const handedIn = { sourceVideoLink: 'https://a.com/2', sourceVideoParseStatus: undefined }
  Object.assign(task.record, handedIn, { matrixTaskShotList: [] })
  await openPage(REDRAW, { cutId: OPEN })
  await waitFor(() => expect(link()).toHaveProperty('value', 'https://a.com/2'))
})

it('leads on once the last picture was seen and the server has all that was changed', async () => {
  await openPage(REDRAW, { cutId: REDRAWN })
  await see('镜头1/4')
  await userEvent.click(next())
  expect(toastText()).toBe('看完全部新图后才能进入下一步')
  await userEvent.click(page().getByRole('switch', { name: 'AI唇形同步' }))
  await waitFor(() => expect(record(REDRAWN).matrixTaskShotList![0]!.startAiPeople).toBe(1))

  await userEvent.click(pictures()[2]!)
  expect(shown().getAttribute('aria-label')).toBe('镜头2 数据2')
  await tap('切换原图')
  await userEvent.click(pictures().at(-1)!)
  await see('切换原图')
  expect(toastText()).toBe('已经是最后一个镜头了')
  await tap('台词')
  await tap('仿文')
  const shots = () => record(REDRAWN).matrixTaskShotList!
  const lines = () => shots().flatMap(({ matrixTaskShotTextList = [] }) => matrixTaskShotTextList)
  const { id } = shots().at(-1)!.matrixTaskShotTextList![0]!
  shots().reverse()
  for (const text of ['Tonight.', 'Tonight only.']) {
    await fill('请输入内容', text)
    await tap('保存修改')
    await waitFor(() => expect(lines().find((line) => line.id === id)!.userAiTranslateText).toBe(text))
  }
  await tap('关闭')
  await tap('设置')
  await userEvent.click(page().getByRole('switch', { name: '使用原片主播音色' }))
  await waitFor(() => expect(record(REDRAWN).useSourceVideoTimbre).toBe(1))

  server.failNext(setCamera.update, { code: 500 })
  await userEvent.click(next())
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(routes()).toEqual([REDRAW])
  await userEvent.click(next())
  await waitFor(() => expect(routes()).toEqual([REDRAW, FIGURE]))
  expect(record(REDRAWN).step).toBe(4)
})

it('keeps the wish for another picture when the server cannot draw it', async () => {
  await openPage(REDRAW, { cutId: REDRAWN })
  await see('镜头1/4')
  const requests = bodiesAt(setCamera.resubmitShot)
  await userEvent.click(pictures()[2]!)
  await tap('重新生成')
  await fill('描述你想要生成后的效果', 'fail')
  const submit = () => userEvent.click(page().getAllByRole('button', { name: '重新生成' }).at(-1)!)
  await submit()
  await waitFor(() => expect(toastText()).toBe('重新生成失败'))
  await fill('描述你想要生成后的效果', '更亮')
  await submit()
  await waitFor(() => expect(toastText()).toBe('已重新生成'))
  const [, { id }] = record(REDRAWN).matrixTaskShotList as [unknown, { id: number }]
  expect(requests.at(-1)).toEqual({ id, matrixTaskId: REDRAWN, reGeneratorIndex: 1, resubmitPrompt: '更亮' })
  expect(shown().getAttribute('aria-label')).toBe('镜头2 数据2')
})

it('shows a picture as soon as it has come, though the page was loaded anew while it was drawn', async () => {
  const path = () => shown().querySelector('img')!.src.replace(/\?.*/, '')
  signFiles()
  await openPage(REDRAW, { cutId: REDRAWN })
  await see('镜头1/4')
  const answer = holdNext(setCamera.resubmitShot, 'request')
  const requests = bodiesAt(setCamera.resubmitShot)
  await tap('重新生成')
  await userEvent.click(page().getAllByRole('button', { name: '重新生成' }).at(-1)!)
  await waitFor(() => expect(requests).toHaveLength(1))

  forgetChanges()
  await openPage(REDRAW, { cutId: REDRAWN })
  await see('镜头1/4')
  const before = await waitFor(path)
  // The page that is gone hears of it, not this one.
  const [first, second] = record(REDRAWN).matrixTaskShotList!
  first!.waitConfirmPicList![0]!.replacePic = second!.waitConfirmPicList![0]!.replacePic
  await waitFor(() => expect(path()).not.toBe(before))
  answer()
})

it('shows the form again where nothing was found, and leads on where nothing was redrawn', async () => {
  const { matrixTaskShotList: shots = [] } = record(REDRAWN)
  for (const shot of shots) shot.waitConfirmPicList = []
  await openPage(REDRAW, { cutId: REDRAWN })
  await see('镜头1/4')
  await userEvent.click(next())
  await waitFor(() => expect(routes()).toEqual([REDRAW, FIGURE]))

  record(REDRAWN).matrixTaskShotList = []
  await openPage(REDRAW, { cutId: REDRAWN })
  await see('提交原视频')
  expect(toastText()).toBe('暂无镜头信息')
  expect(page().queryByText('下一步')).toBeNull()
})

it('overwrites no picture whose sheet was closed before the app knew the task', async () => {
  const requests = bodiesAt(setCamera.resubmitShot)
  await openPage(REDRAW, { cutId: REDRAWN })
  await see('镜头1/4')
  await tap('重新生成')
  const release = holdNext(other.detail(REDRAWN))
  await userEvent.click(page().getAllByRole('button', { name: '重新生成' }).at(-1)!)
  userBack()
  await waitFor(() => expect(page().queryByRole('dialog')).toBeNull())
  release()
  await sleep(300)
  expect(requests).toEqual([])
})

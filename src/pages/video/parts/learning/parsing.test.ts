import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { allAnswered } from '@/config/service/changes'
import { setInFront, stack } from '@/platform/pages/stack'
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
import { holdNext, learningTask, loseAnswer, server } from '@tests/server'

const EDITOR = 'pages/video/learningMatrix/setCamera/index'
const LIST = 'pages/video/index'
const { cancelParse, getProgress, updateShot, videoRename } = API.video.learningMatrix.other
const { reapply } = API.video.learningMatrix.setCamera

const OPEN = 687
const PARSING = 699
const DEAD_LINK = 686
const SILENT = 685

const LINK = 'https://www.tiktok.com/@cosy/video/1'
const common = { sourceVideoLanguage: 1, shotSplitConfig: 1, step: 3 }

beforeEach(() => {
  stopTime()
  beSignedIn()
  failVideos()
})

/** The server has had its time when the next question about its progress arrives. */
function endWithNextQuestion(id: number) {
  const release = holdNext(getProgress(id), 'request')
  return () => {
    learningTask(id).parsing!.begun = 0
    release()
  }
}

it('has a link taken apart once, also where the answer to that is lost, and shows its shots', async () => {
  const requests = bodiesAt(updateShot)
  await openPage(EDITOR, { cutId: OPEN })
  await tap('链接')
  expect(page().queryByText('确认')).toBeNull()
  await fill('长按粘贴视频链接（支持TikTok、抖音和YouTube）', LINK)
  await fill('0表示自动', '')
  await tap('确认')
  expect([toastText(), requests]).toEqual(['请输入期望镜头', []])

  await fill('0表示自动', '04')
  loseAnswer(updateShot)
  const end = endWithNextQuestion(OPEN)
  await tap('确认')
  await see('AI正在解析')
  expect(requests).toEqual([
    { ...common, id: OPEN, sourceVideoType: 2, sourceVideoLink: LINK, expertShotCount: '4' },
  ])
  end()
  await see('分镜1')
  expect(page().queryByText('提交原视频')).toBeNull()
})

it('takes a video from the album, and keeps it when the next pick is given up', async () => {
  const requests = bodiesAt(updateShot)
  await openPage(EDITOR, { cutId: OPEN })
  await tap('上传视频')
  await pickFile('video', 'hit.mp4')
  await tap('重新选取视频')
  document.querySelector('input[type=file]')!.dispatchEvent(new Event('cancel'))
  await tap('确认')
  await see(/AI正在解析/)
  expect(requests).toEqual([
    {
      ...common,
      id: OPEN,
      sourceVideoType: 1,
      sourceVideoUrl: expect.stringMatching(/\.mp4$/),
      sourceVideoCoverPic: expect.any(String),
      sourceVideoNumberTime: expect.any(Number),
      sourceVideoFormatTime: expect.any(String),
      sourceVideoRealTime: expect.any(Number),
    },
  ])
})

it('says why a source could not be taken apart, and lets the member try again', async () => {
  await openPage(EDITOR, { cutId: DEAD_LINK })
  await see(/该视频已被作者删除/)
  await tap('请重新上传')
  await tap('文案')
  await fill('请输入文案', 'fail')
  const end = endWithNextQuestion(DEAD_LINK)
  await tap('确认')
  await see('AI正在解析')
  end()
  await see('抱歉，解析失败了')
  const { scroller } = stack.value.at(-1)!
  scroller!.scrollTop = 300
  await tap('请重新上传')
  expect(page().getByPlaceholderText('请输入文案')).toHaveProperty('value', 'fail')
  await waitFor(() => expect(scroller!.scrollTop).toBe(0))
})

it('offers to take a source without words apart by its picture', async () => {
  const requests = bodiesAt(updateShot)
  const dropped = bodiesAt(reapply(SILENT))
  await openPage(EDITOR, { cutId: SILENT })
  await see(/原素材缺少有效文案/)
  await tap('取消')
  await see('分镜1')
  expect([requests, dropped]).toEqual([[], []])

  await openPage(EDITOR, { cutId: SILENT })
  await see(/原素材缺少有效文案/)
  // In whatever order the server lists them, these are the shots of the same source.
  learningTask(SILENT).record.matrixTaskShotList!.reverse()
  server.failNext(updateShot, { code: 500 })
  await tap('切换')
  await tap('确认')
  await see(/AI正在解析/)
  expect(dropped).toHaveLength(1)
  const { sourceVideoUrl } = learningTask(SILENT).record
  expect(requests).toMatchObject(Array(2).fill({ ...common, sourceVideoType: 1, sourceVideoUrl }))
})

it('ends when the server has taken that, and lets the source be handed in anew', async () => {
  await openPage(EDITOR, { cutId: PARSING })
  await see(/AI正在解析\d+%/)
  server.failNext(cancelParse(PARSING), { code: 500 })
  await tap('取消解析')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await see(/AI正在解析/)
  await tap('取消解析')
  await waitFor(() => expect(toastText()).toBe('取消成功'))
  await tap('确认')
  await see(/AI正在解析/)
  loseAnswer(cancelParse(PARSING))
  await tap('取消解析')
  await waitFor(() => expect(page().queryByText(/AI正在解析/)).toBeNull())
})

it('waits no longer for a source that another phone has given up', async () => {
  await openPage(EDITOR, { cutId: PARSING })
  await see(/AI正在解析\d+%/)
  await SERVICE.POSTREQUEST(cancelParse(PARSING), {})
  // The page asks at once when it is shown again.
  setInFront(false)
  setInFront(true)
  await waitFor(() => expect(page().queryByText(/AI正在解析/)).toBeNull())
})

it('asks no faster while the task is behind its progress', async () => {
  const record = { sourceVideoParseStatus: 2 } as const
  const questions = bodiesAt(getProgress(OPEN))
  Object.assign(learningTask(OPEN).record, record)
  server.failNext(getProgress(OPEN), { code: 0, data: 100 })
  await openPage(EDITOR, { cutId: OPEN })
  await see('AI正在解析100%')
  expect(questions).toHaveLength(1)
})

it('goes on without the member, who gives the task a name to be found by', async () => {
  Object.assign(learningTask(PARSING), { name: { zh: '', en: '' } })
  await openPage(EDITOR, { cutId: PARSING })
  await tap('后台运行')
  await see('给您的矩阵取个标题吧！')
  await fill('输入标题', '露营')
  await tap('取消')
  await see(/AI正在解析\d+%/)
  await tap('后台运行')
  await waitFor(() => expect(page().getByPlaceholderText('输入标题')).toHaveProperty('value', '露营'))
  await fill('输入标题', '')
  await tap('确定')
  expect(routes()).toEqual([EDITOR])
  await fill('输入标题', '香水')
  const release = holdNext(videoRename)
  await tap('确定')
  // As the phone's back key does, while the page takes no taps.
  page().getByText('取消').click()
  await see(/AI正在解析/)
  release()
  await waitFor(() => expect(learningTask(PARSING).record.name).toBe('香水'))
  await allAnswered()
  expect(routes()).toEqual([EDITOR])
  await tap('后台运行')
  await waitFor(() => expect(routes()).toEqual([LIST]))
})

import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { back, open, stack } from '@/platform/pages'
import {
  beSignedIn,
  bodiesAt,
  failVideos,
  fill,
  openPage,
  page,
  pick,
  pickFile,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { setEndInView } from '@tests/intersection'
import { holdNext, learningTask, loseAnswer, server, signFiles } from '@tests/server'

const EDITOR = 'pages/video/learningMatrix/setCamera/index'
const FIGURE = 'pages/video/learningMatrix/chooseImage/index'
const { other, setCamera } = API.video.learningMatrix
/** Nothing is reworked in it yet. */
const BLENDER = 700
/** It was made of a text. */
const CANDLE = 683

const record = (id = BLENDER) => learningTask(id).record
const shots = (id = BLENDER) => record(id).matrixTaskShotList!
const openEditor = async (cutId = BLENDER) => {
  await openPage(EDITOR, { cutId })
  await see(`分镜${shots(cutId).length}`)
}
/** Of the shot at this place. */
const tapOf = async (place: number, text: string) =>
  userEvent.click((await waitFor(() => page().getAllByText(text)))[place]!)
const videosOf = (place: number, id = BLENDER) =>
  shots(id)[place]!.matrixTaskShotMaterialList!.map(({ userUploadVideoUrl: url }) => url)

beforeEach(() => {
  beSignedIn()
  failVideos()
  setEndInView(true)
})

it('quotes a source once, though the server signs its address anew with each answer', async () => {
  signFiles()
  await openEditor()
  await tapOf(1, '替换镜头模式')
  await tapOf(0, '引用画面')
  await see('已上传5秒/不低于5秒')
  await tapOf(0, '引用画面')
  expect(toastText()).toBe('该视频已存在引用列表中')
})

it('takes own videos for a shot, from other shots and the source too, and leads on when they last long enough', async () => {
  await openEditor()
  await tapOf(1, '替换镜头模式')
  await see('已上传0秒/不低于5秒')
  await tap('下一步')
  expect(toastText()).toBe('镜头2中已上传秒数不能低于5秒')

  await tapOf(0, '引用画面')
  await see('已上传5秒/不低于5秒')
  await tapOf(0, '引用画面')
  expect(toastText()).toBe('该视频已存在引用列表中')
  await userEvent.click(page().getByLabelText('添加视频素材'))
  await userEvent.click(await waitFor(() => page().getByLabelText('小风扇 街头实拍')))
  await waitFor(() => expect(videosOf(1)).toHaveLength(2))
  expect(videosOf(1)[0]).toBe(shots()[1]!.shotVideoUrl)

  await tapOf(0, '替换镜头模式')
  for (let time = 0; time < 2; time++) {
    if (time) await userEvent.click(page().getAllByLabelText('添加视频素材')[0]!)
    else await tap('添加视频素材')
    await tap('复用镜头素材')
    await tap('第2个镜头')
    await waitFor(() => expect(videosOf(0)).toEqual(videosOf(1)))
  }
  await userEvent.click(page().getAllByLabelText('删除 替换视频1')[0]!)
  await tap('确定')
  await waitFor(() => expect(videosOf(0)).toEqual([videosOf(1)[1]]))

  server.failNext(setCamera.update, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(routes()).toEqual([EDITOR])
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([EDITOR, FIGURE]))
  expect(record()).toMatchObject({ step: 4, checkUploadTime: true })
  expect(shots().map(({ shotType }) => shotType)).toEqual([1, 1, 1, 1])
})

it('lets the member replace the last own video of a shot', async () => {
  shots()[0]!.matrixTaskShotMaterialList = [{ userUploadVideoUrl: 'own.mp4', userUploadVideoNumberTime: 5 }]
  await openEditor()
  await userEvent.click(page().getByLabelText('删除 替换视频1'))
  await tap('确定')
  await see('添加视频素材')
  await see('已上传0秒/不低于5秒')
  await waitFor(() => expect(videosOf(0)).toEqual([]))
})

it('needs a picture for marked elements, and then counts the shot as one of elements', async () => {
  const [, shot] = shots()
  const frame = { coverPic: 'a.png', canvasWidth: 9, canvasHeight: 16, extractFrame: 0, markers: [] }
  Object.assign(shot!, { replaceElementConfigList: [frame] })
  await openEditor()
  await pick('镜头组 共4个', '已完成镜头')
  const scrolled = vi.spyOn(Element.prototype, 'scrollIntoView')
  await tap('下一步')
  expect(toastText()).toBe('请上传镜头2中替换的元素')
  await waitFor(() => expect(scrolled).toHaveBeenCalled())
  expect(scrolled.mock.contexts[0]).toBe(page().getByText('分镜2').closest('.part'))
  await userEvent.click(page().getByLabelText('上传替换元素'))
  const marks = bodiesAt(other.isUpdate)
  const saves = bodiesAt(setCamera.update)
  await userEvent.click(await waitFor(() => page().getByLabelText('香水')))
  await see('已完成')
  await waitFor(() => expect(saves).toHaveLength(1))
  expect(marks).toEqual([{ id: shot!.id, isUpdate: 1 }])
  expect(shots()[1]).toMatchObject({ isUpdate: 1, shotType: 2, replaceElementConfigList: [frame] })

  await pick('镜头组 共4个', '已完成镜头')
  await waitFor(() => expect(page().queryByText('分镜1')).toBeNull())
  await see('分镜2')
  await tapOf(0, '替换镜头模式')
  await waitFor(() => expect(shots()[1]!.shotType).toBe(1))

  // As the member has left it on another phone since.
  shots()[1]!.shotType = 2
  await openEditor()
  expect(page().queryByText('替换视频')).toBeNull()
})

it('needs own videos for every shot of a text, whose lengths it knows wherever they come from', async () => {
  const media = HTMLMediaElement.prototype
  vi.spyOn(media, 'duration', 'get').mockReturnValue(5.02)
  vi.spyOn(media, 'src', 'set').mockImplementation(function (this: HTMLMediaElement) {
    queueMicrotask(() => this.onloadedmetadata?.(new Event('loadedmetadata')))
  })
  shots(CANDLE)[0]!.matrixTaskShotMaterialList = [{ userUploadVideoUrl: 'from-the-library.mp4' }]
  await openEditor(CANDLE)
  await see('已上传5秒/不低于5秒')
  expect(page().queryByText('替换元素模式')).toBeNull()

  server.failNext(API.video.aigc.lastList('VIDEO', 10), { code: 500 })
  await tapOf(0, '添加视频素材')
  await tap('本机视频')
  server.failNext(API.common.uploadVideo, { code: 500 })
  await tap('从相册选取')
  await pickFile('video', 'lamp.mp4')
  await see('重试')
  expect(toastText()).not.toBe('上传成功')
  await tap('重试')
  await waitFor(() => expect(videosOf(1, CANDLE)).toHaveLength(1))
  expect(toastText()).toBe('上传成功')
  expect(shots(CANDLE)[1]!.matrixTaskShotMaterialList).toMatchObject([
    { userUploadVideoNumberTime: 5, userUploadVideoFormatTime: '00:05' },
  ])

  await tap('下一步')
  expect(toastText()).toBe('镜头3中已上传秒数不能低于5秒')
  await tap('添加视频素材')
  await tap('素材库')
  await waitFor(() => expect(routes()).toEqual([EDITOR, 'pages/my/materialLibrary/index']))
  const query = {
    type: '0',
    number: '1',
    id: String(CANDLE),
    pageUrl: 'learningMatrixSetCamera',
    curIndex: '2',
  }
  expect(stack().at(-1)!.query).toEqual(query)
  shots(CANDLE)[2]!.matrixTaskShotMaterialList!.push({ userUploadVideoUrl: 'picked.mp4' })
  back()
  await waitFor(() => expect(page().getAllByText('已完成')).toHaveLength(3))
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([EDITOR, FIGURE]))
})

it('takes no taps until it has what the library has put into a shot', async () => {
  await openEditor()
  await tapOf(0, '替换镜头模式')
  open('pages/common/questons/index')
  shots()[0]!.matrixTaskShotMaterialList = [
    { userUploadVideoUrl: 'picked.mp4', userUploadVideoNumberTime: 5 },
  ]
  const release = holdNext(other.detail(BLENDER))
  back()
  await waitFor(() => expect(notices.loading).toBeDefined())
  release()
  await see('已上传5秒/不低于5秒')
  expect(notices.loading).toBeUndefined()
})

it('does not lead on without the shots that another phone has given up', async () => {
  await openEditor()
  const { step } = record()
  Object.assign(record(), { matrixTaskShotList: [], sourceVideoParseStatus: undefined })
  await tap('下一步')
  await see('提交原视频')
  expect([toastText(), record().step, routes()]).toEqual(['暂无镜头信息', step, [EDITOR]])
})

it('sends the last state of a switch, and speaks no lines over the sound of the source', async () => {
  const lips = bodiesAt(setCamera.aiPeople)
  const voices = bodiesAt(setCamera.sourceTimbre)
  await openEditor()
  const [first] = shots()
  const [lipSync] = page().getAllByRole('switch', { name: 'AI唇形同步' })
  const voice = page().getByRole('switch', { name: '使用原片主播音色' })
  for (let taps = 0; taps < 3; taps++) {
    lipSync!.click()
    voice.click()
    await nextTick()
  }
  await waitFor(() => expect(lips).toEqual([{ startAiPeople: 1, id: first!.id }]))
  await waitFor(() => expect(voices).toEqual([{ useSourceVideoTimbre: 1, id: BLENDER }]))

  await tapOf(0, '台词')
  await fill('请输入内容', 'Every night.')
  await tap('重新仿写')
  await waitFor(() => expect(shots()[0]!.matrixTaskShotTextList![0]!.userTranslateText).toBe('Every night.'))
  await tap('关闭')
  await tapOf(0, '引用音频')
  await waitFor(() => expect(shots()[0]!.useSourceAudio).toBe(1))
  await tapOf(0, '台词')
  expect(page().queryByText('台词编辑')).toBeNull()
})

it('sets the music and what becomes of the source, and saves them when the page is left', async () => {
  await openEditor()
  await userEvent.click(page().getByLabelText('播放'))
  expect(toastText()).toBe('暂无播放的音频')
  await userEvent.click(page().getByLabelText('选择音乐'))
  await userEvent.click((await waitFor(() => page().getAllByText('使用')))[0]!)
  await waitFor(() => expect(record()).toMatchObject({ useMusic: 2 }))
  expect(record().userUploadBackgroundMusic).toBeTruthy()
  await userEvent.click(page().getByLabelText('不使用背景音乐'))
  await see('选择音乐')
  await userEvent.type(page().getAllByRole('textbox')[0]!, '换成夜晚')
  await tap('查看')
  await tap('译文')
  await see(/Three months of everyday use/)
  await openPage('pages/common/questons/index')
  await waitFor(() => expect(record()).toMatchObject({ useMusic: 3, replaceDesc: '换成夜晚' }))
})

it.each([false, true])(
  'gives up the shots for another source for good; is the answer lost: %s',
  async (isLost) => {
    if (isLost) loseAnswer(setCamera.reapply(BLENDER))
    await openEditor()
    await tapOf(0, '替换镜头模式')
    const release = holdNext(setCamera.update)
    await tap('引用画面')
    await tap('重新解析')
    await tap('确认继续')
    release()
    await waitFor(() => expect(toastText()).toBe('取消成功'))
    await see('提交原视频')
    await openPage('pages/common/questons/index')
    expect(shots()).toEqual([])
  },
)

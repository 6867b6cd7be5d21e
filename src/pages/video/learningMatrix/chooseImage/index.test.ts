import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { back, open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { LayerType, StickerBusinessType, type EditorLayer } from '@/types/layer'
import { MakingType } from '@/types/video'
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
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { take } from '@tests/component'
import { demo, holdNext, learningTask, server } from '@tests/server'
import { useMatrixTask } from '../../parts/learning/task'

const FIGURE = 'pages/video/learningMatrix/chooseImage/index'
const RECORDING = 'pages/video/learningMatrix/chooseImage/add'
const CANVAS = 'pages/video/learningMatrix/material/index'
const ORDER = 'pages/video/learningMatrix/lists/index'
const { updatePublish } = API.video.learningMatrix.other
const SELLING = 21

const marked = () =>
  page()
    .queryAllByRole('radio', { checked: true })
    .map(({ textContent }) => textContent)
const canGoOn = () =>
  waitFor(() => expect(page().getByText('下一步').closest('[aria-disabled=true]')).toBeNull())

beforeEach(() => {
  beSignedIn()
  failVideos()
})

it('needs a voice but no figure, and goes on once the server has both', async () => {
  const saves = bodiesAt(updatePublish)
  await openPage(FIGURE, { cutId: 682 })
  await tap('热情带货')
  await see('露比')
  await tap('下一步')
  expect(toastText()).toBe('请选择音色')
  await tap('露比')
  await canGoOn()
  server.failNext(updatePublish, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([FIGURE])
  await tap('添加素材')
  await waitFor(() => expect(routes()).toEqual([FIGURE, ORDER]))
  const voice = { timbreType: SELLING, timbreIds: 501, timbreMaking: MakingType.library }
  expect(saves.at(-1)).toEqual({ id: 682, step: 5, ...voice })
})

it('shows what a task has, and leads a figure of the library to its background', async () => {
  await openPage(FIGURE, { cutId: 681 })
  await waitFor(() => expect(marked()).toEqual(['露比', '免费莉莉']))
  await tap('生活达人')
  await tap('普丽娅')
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([FIGURE, CANVAS]))
  expect(learningTask(681).record).toMatchObject({
    peopleType: 12,
    peopleId: 306,
    peopleName: '普丽娅',
    usePeople: 1,
  })
  expect(learningTask(681).record.peoplePicUrl).toMatch(/priya/)
})

it('has all that was changed in the task stored before its background opens', async () => {
  const { update } = API.video.learningMatrix.setCamera
  await openPage('pages/common/questons/index', { cutId: 681 })
  const shots = take(useMatrixTask)
  await shots.load()
  shots.data!.replaceDesc = 'A blue vase'
  server.failNext(update, { code: 500 })
  expect(await shots.store()).toBe(false)
  open(FIGURE, { cutId: 681 })
  await waitFor(() => expect(marked()).toEqual(['露比', '免费莉莉']))
  server.failNext(update, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes().at(-1)).toBe(FIGURE)
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(CANVAS))
  expect(learningTask(681).record.replaceDesc).toBe('A blue vase')
})

it('leaves the figure that another phone has chosen meanwhile', async () => {
  const { record } = learningTask(681)
  await openPage(FIGURE, { cutId: 681 })
  await waitFor(() => expect(marked()).toEqual(['露比', '免费莉莉']))
  record.peopleId = 306
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([FIGURE, CANVAS]))
  expect(record).toMatchObject({ peopleId: 306, step: 5 })
})

it('takes a figure out again, and off the canvas of the videos', async () => {
  const canvas = [LayerType.base, LayerType.person].map((type, uid) => ({ uid, type, aiEditor: {} }))
  demo().layers.set(`${StickerBusinessType.matrixBackground}/681`, canvas as EditorLayer[])
  await openPage(FIGURE, { cutId: 681 })
  await waitFor(() => expect(marked()).toEqual(['露比', '免费莉莉']))
  await tap('莉莉')
  expect(marked()).toEqual(['露比'])
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([FIGURE, ORDER]))
  expect(learningTask(681).record).toMatchObject({ usePeople: 0, peopleName: '', peoplePicUrl: '' })
  await tap('确认')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/learningMatrix/detail/index'))
  expect(canvas).toMatchObject([{ type: LayerType.base }])
})

it('takes a video of the member in place of the figure, once it has a name', async () => {
  await openPage(FIGURE, { cutId: 681 })
  await tap('定制形象')
  await tap('添加定制')
  await tap('从相册选取')
  server.failNext(API.common.uploadVideo, { code: 500 })
  await pickFile('me', 'me.mp4')
  await see('上传失败')
  expect(page().queryByText('给您的形象取个新名字')).toBeNull()
  await tap('重试')
  await see('给您的形象取个新名字')
  userBack()
  await tap('下一步')
  await fill('请输入数字人名称', '小莫')
  await tap('确定')
  expect(routes()).toEqual([FIGURE])
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([FIGURE, CANVAS]))
  const { record } = learningTask(681)
  expect(record).toMatchObject({
    peopleMaking: MakingType.own,
    peopleType: -1,
    peopleId: '',
    peopleName: '小莫',
  })
  expect(record.peopleMakingSource).toMatch(/^http.*\.mp4$/)

  back()
  // It is among the figures of the member now, too.
  const [chosen] = await waitFor(() => page().getAllByText('小莫'))
  chosen!.click()
  await tap('确定')
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([FIGURE, ORDER]))
  expect(record).toMatchObject({ usePeople: 0, peopleName: '', peopleMakingSource: '' })
})

it('speaks with a recording that was made meanwhile, and keeps the figure chosen before', async () => {
  Object.assign(demo().detail, { authImg: 'https://x/face.png', verifyVideoUrl: 'https://x/face.mp4' })
  const { record } = learningTask(682)
  Object.assign(record, { timbreType: -1 })
  await openPage(FIGURE, { cutId: 682 })
  await tap('莉莉')
  ;(await waitFor(() => page().getByLabelText('添加'))).click()
  await waitFor(() => expect(routes()).toEqual([FIGURE, RECORDING]))
  const recording = { timbreMakingSource: 'https://x/me.mp3', timbreName: '我的声音' }
  Object.assign(record, recording, { timbreMaking: MakingType.own })
  back()
  await waitFor(() => expect(marked()).toEqual(['我的声音', '免费莉莉']))
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([FIGURE, CANVAS]))
  expect(record).toMatchObject({ ...recording, timbreMaking: MakingType.own, peopleName: '莉莉' })
})

it('takes no taps until it has what was changed in the shots above it', async () => {
  await openPage(FIGURE, { cutId: 681 })
  await waitFor(() => expect(marked()).toEqual(['露比', '免费莉莉']))
  await tap('设置镜头')
  await waitFor(() => expect(routes()).toHaveLength(2))
  const release = holdNext(API.video.learningMatrix.other.detail(681))
  back()
  await waitFor(() => expect(notices.loading).toBeDefined())
  release()
  await waitFor(() => expect(notices.loading).toBeUndefined())
})

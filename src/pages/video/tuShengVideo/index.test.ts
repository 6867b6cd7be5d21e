import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back } from '@/platform/pages'
import { VideoSource, VideoStatus, type AigcTask } from '@/types/video'
import { beSignedIn, fill, openPage, page, routes, see, stopTime, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const INPUT = 'pages/video/tuShengVideo/index'
const REFERENCES = 'pages/video/tuShengVideo/referenceDiagram/index'
const FRAMES = 'pages/video/tuShengVideo/firstAndLastFrames/index'

const video = () => demo().videos[0]!
const record = () => video().record
const pictures = () => demo().materials.filter(({ kind }) => kind === 'PIC')
const touch = async (name: string) => userEvent.click(await waitFor(() => page().getByLabelText(name)))
const describeScene = async (text: string) => {
  const field = await waitFor(() => page().getAllByPlaceholderText(/^请输入视频生成的提示词/)[0]!)
  await fill(field.getAttribute('placeholder')!, text)
}

/** What the server does in a while is done, and the member looks again. */
async function finish() {
  video().job!.begun = 0
  await openPage(routes().at(-1) as typeof INPUT, { id: 7 })
}

beforeEach(() => {
  stopTime()
  beSignedIn()
  const draft = { videoSource: VideoSource.imageToVideo, status: VideoStatus.making }
  demo().videos.unshift({
    id: 7,
    name: { zh: '杯子', en: '' },
    product: 'tumbler',
    record: draft,
  })
})

it('two pictures become a video, after one scene was drawn again', async () => {
  await openPage(INPUT, { id: 7 })
  await tap('视频比例')
  await tap('16:9')
  await tap('确定')
  expect(toastText()).toBe('')
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('请选择参考图'))
  const [first, second, third] = pictures()
  await touch('添加参考图')
  for (const { title } of [first!, second!, third!]) await touch(title.zh)
  await waitFor(() => expect(record().referencePicList).toEqual([second!.url, third!.url]))
  await tap('取消')
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('请填写场景里面的场景描述'))
  await describeScene('清晨的厨房')
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([REFERENCES]))
  await see(/^选择场景图\(生成中\.\.\.\d+%\)$/)
  expect(page().queryByText('生成视频')).toBeNull()

  await finish()
  await touch('选择场景图2')
  await tap('重新生成')
  await see(/生成中/)
  await finish()
  await tap('开始生成')
  await waitFor(() => expect(toastText()).toBe('请选择场景1里面的场景图'))
  await touch('选择场景图1')
  const { url } = record().sceneList![0]!.prePicUrlListVo![0]!
  server.failNext(API.video.aigc.useImg, { code: 500 })
  await tap('开始生成')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  await touch('选择场景图2')
  await touch('选择场景图1')
  await tap('开始生成')
  await see('生成视频')
  expect(record().sceneList).toMatchObject([{ sceneInfo: '清晨的厨房', usePic: url }])

  await finish()
  await tap('去配音')
  await waitFor(() => expect(routes()).toEqual(['pages/video/generation/text']))
})

it('two frames become a video in one scene', async () => {
  const scene = { sceneInfo: '杯子转动', useSoundEffect: 0 }
  record().sceneList = [1, 2, 3].map((sceneIndex) => ({ ...scene, sceneIndex }))
  await openPage(INPUT, { id: 7 })
  await see('场景3')
  await tap('首尾帧模式')
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('请选择尾帧图'))
  const [first, last] = pictures()
  await tap('尾帧图')
  await touch(last!.title.zh)
  await tap('取消')
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('请选择首帧图'))
  await tap('首帧图')
  await touch(first!.title.zh)
  await tap('取消')
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([FRAMES]))
  await see(/^生成中 \d+ %$/)
  expect(record()).toMatchObject({ generatorRule: 1, firstImg: first!.url, lastImg: last!.url })
  expect(record().sceneList).toHaveLength(1)

  await finish()
  await tap('重新生成')
  await waitFor(() => expect(routes()).toEqual([FRAMES, INPUT]))
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([FRAMES, FRAMES]))
  back()
  await see(/^生成中 \d+ %$/)
})

it('what was typed stays while pictures are taken from the library', async () => {
  await openPage(INPUT, { id: 7 })
  await describeScene('清晨的厨房')
  await touch('添加参考图')
  await tap('素材库')
  await waitFor(() => expect(routes()).toEqual([INPUT, 'pages/my/materialLibrary/index']))
  record().referencePicList = ['a.png']
  back()
  await waitFor(() => page().getByLabelText('参考图 1'))
  expect(page().getByDisplayValue('清晨的厨房')).toBeTruthy()
})

it.each<[string, Partial<AigcTask>, string[], string[]]>([
  [
    'fails while pictures are drawn',
    { status: 3, rate: -1, showReGeneratorButton: true },
    ['生成失败', '重新生成'],
    ['生成视频'],
  ],
  ['can be described anew', { status: 2, showReEditButton: true }, ['重新编辑', '去配音'], ['开始生成']],
  [
    'waits for the member',
    { status: 1, needUseImg: 1, showStartGeneratorButton: 1 },
    ['开始生成'],
    ['去配音'],
  ],
])('a video that %s says what can be done', async (_, state, shown, hidden) => {
  Object.assign(record(), { sceneList: [{ sceneIndex: 1 }], ...state })
  await openPage(REFERENCES, { id: 7 })
  for (const text of shown) await see(text)
  for (const text of hidden) expect(page().queryByText(text)).toBeNull()
})

it('a start whose answer is lost is followed all the same', async () => {
  const sceneList = [{ sceneIndex: 1, usePic: 'a.png' }]
  Object.assign(record(), { status: 1, needUseImg: 1, showStartGeneratorButton: 1, sceneList })
  await openPage(REFERENCES, { id: 7 })
  await see('开始生成')
  server.failNext(API.video.aigc.useImg, { status: 502 })
  Object.assign(record(), { showStartGeneratorButton: 0, startingStatus: 1 })
  await tap('开始生成')
  await see('生成视频')
})

it('a video whose dubbing has begun leads on to it', async () => {
  Object.assign(record(), { status: VideoStatus.generated, startMixing: 1 })
  server.failNext(API.video.aigc.mixingStart(7), { code: 500 })
  await openPage(REFERENCES, { id: 7 })
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  await tap('去配音')
  await waitFor(() => expect(routes()).toEqual(['pages/video/generation/text']))
})

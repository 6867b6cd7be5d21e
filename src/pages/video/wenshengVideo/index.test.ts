import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { VideoSource, VideoStatus } from '@/types/video'
import { beSignedIn, fill, openPage, page, routes, see, stopTime, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const INPUT = 'pages/video/wenshengVideo/index'
const PROGRESS = 'pages/video/wenshengVideo/videoGeneration/index'
const HINT = /^请输入视频生成的提示词，例如/

const videos = () => demo().videos
const record = () => videos()[0]!.record

beforeEach(() => {
  stopTime()
  beSignedIn()
  const draft = { videoSource: VideoSource.textToVideo, status: VideoStatus.making }
  videos().unshift({ id: 7, name: { zh: '夜灯', en: '' }, product: 'candle', record: draft })
})

const describeScene = async (text: string) => {
  await see('开始生成')
  await waitFor(() => page().getByPlaceholderText(HINT))
  await fill(page().getByPlaceholderText(HINT).getAttribute('placeholder')!, text)
}

it('a described video is made, and goes on to its dubbing', async () => {
  server.failNext(API.video.generation.videoSize, { code: 500 })
  await openPage(INPUT, { shortVideoId: 7 })
  await tap('重试')
  await see('9:16')
  await tap('开始生成')
  await see('场景描述不能为空')
  const isGrey = async () => (await see('开始生成')).closest('button')!.getAttribute('aria-disabled')
  expect(await isGrey()).toBe('true')
  await describeScene('一盏灯')
  await tap('请选择场景模板')
  await tap('产品特写')
  await see('当前所选场景提示词模板：[产品特写]')
  expect(await isGrey()).toBe('false')
  await tap('开始生成')
  await waitFor(() => expect(routes()).toEqual([PROGRESS]))
  await see(/^生成中 \d+ %$/)
  await see('可以离开此页，制作不会中断')
  expect(record()).toMatchObject({ videoSize: 1, sceneList: [{ sceneInfo: expect.stringMatching(/^柔和/) }] })

  videos()[0]!.job!.begun = 0
  await openPage(PROGRESS, { shortVideoId: 7 })
  await tap('去配音')
  await waitFor(() => expect(routes()).toEqual(['pages/video/generation/text']))
  expect(record().startMixing).toBe(1)

  // Its lines are still to come, but it needs no other description.
  record().status = VideoStatus.making
  record().sceneList![0]!.soundEffectDesc = '雨声'
  await openPage(PROGRESS, { shortVideoId: 7 })
  await see('雨声')
  expect(page().queryByText('音效')).toBeNull()
  expect(routes()).toEqual([PROGRESS])
})

it('what was described is stored on leaving, and after a refused start as well', async () => {
  await openPage('pages/common/questons/index')
  open(INPUT, { shortVideoId: 7 })
  await describeScene('A lam')
  setInFront(false)
  await waitFor(() => expect(record().sceneList?.[0]?.sceneInfo).toBe('A lam'))
  setInFront(true)
  await describeScene('A lamp')
  server.failNext(API.video.aigc.submitTask, { code: 500 })
  await tap('开始生成')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(record().status).toBe(VideoStatus.making)
  back()
  await waitFor(() => expect(record().sceneList?.[0]?.sceneInfo).toBe('A lamp'))
})

it('nothing is stored of a record that never came, nor of a running one', async () => {
  record().sceneList = [{ sceneIndex: 1, sceneInfo: 'stored' }]
  server.failNext(API.video.aigc.detail(7), { code: 500 })
  await openPage('pages/common/questons/index')
  open(INPUT, { shortVideoId: 7 })
  await see('重试')
  back()
  record().status = VideoStatus.generating
  open(INPUT, { shortVideoId: 7 })
  await waitFor(() => expect(routes().at(-1)).toBe(PROGRESS))
  expect(record().sceneList).toEqual([{ sceneIndex: 1, sceneInfo: 'stored' }])
})

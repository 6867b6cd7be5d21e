import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { GeneratorRule, VideoSource, VideoStatus, type AigcTask } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'
import { hearSounds } from '@tests/sound'

const { textToVideo, imageToVideo, imagesAndText, replacement } = VideoSource

const videoOf = (kind: VideoSource) =>
  demo().videos.find(({ record }) => record.videoSource === kind && record.step === 4)!

const openDetail = (videoSource: VideoSource, record: Partial<AigcTask> = {}) => {
  const video = videoOf(videoSource)
  Object.assign(video.record, record)
  return openPage('pages/video/aigcDetail/index', { id: video.id, videoSource })
}

beforeEach(beSignedIn)

it('shows the voice and the lines of a dubbed video, and how far it is', async () => {
  const heard = hearSounds()
  await openDetail(textToVideo, { status: VideoStatus.generating, rate: 0, translateTextContent: '' })
  await see('生成中 0 %')
  for (const text of ['英语', '台词译文', '2026-03-02 20:21:30']) page().getByText(text)
  expect(page().queryByRole('button', { name: '播放' })).toBeNull()
  await tap('奥利维亚')
  expect(heard()).toEqual(['olivia.mp3'])
  await tap('奥利维亚')
  expect(heard()).toEqual([])
  await userEvent.click(page().getByRole('button', { name: '返回' }))
  await waitFor(() => expect(routes()).toEqual(['pages/video/index']))
})

it.each<[VideoSource, Partial<AigcTask>, string[]]>([
  [textToVideo, {}, ['场景描述', '音效', '雨声，火柴划过的声音', '配置参数', '9:16']],
  [imageToVideo, {}, ['参考图', '视频比例', '场景设置（共2个）', '场景2', '香水瓶立在花丛里，晨雾散开']],
  [imageToVideo, { generatorRule: GeneratorRule.frames }, ['首帧图', '尾帧图', '9:16']],
  [imagesAndText, {}, ['草地上的野餐布，杯壁上挂着水珠']],
  [replacement, {}, ['替换类型', '商品', '替换类型的图片']],
  [replacement, { sceneList: undefined }, ['商品']],
])(
  'shows what a video of kind %i was made from, whatever becomes of its dubbing: %j',
  async (kind, record, texts) => {
    await openDetail(kind, { status: VideoStatus.failed, rate: -1, ...record })
    await see('生成失败')
    await tap('生成详情')
    for (const text of [...texts, '2026-03-02 20:14:05']) await see(text)
    page().getByRole('button', { name: '播放' })
    expect(page().queryByText('生成失败')).toBeNull()
  },
)

it('tells when it cannot load, and tries again', async () => {
  server.failNext(API.video.aigc.detail(videoOf(textToVideo).id), { code: 500 })
  await openDetail(textToVideo)
  await tap('重试')
  await see('配音详情')
  await see('音色')
})

import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open } from '@/platform/pages'
import { VideoStatus, type AigcTask } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'
import { hearSounds } from '@tests/sound'

const STITCHED = 'pages/video/aigcDetail/videoStitchingDetail'
const { generating, generated, failed } = VideoStatus

const video = () => demo().videos.find(({ name }) => name.zh === '一盏灯的三个夜晚')!

const openResult = (record: Partial<AigcTask> = {}) => {
  Object.assign(video().record, record)
  return openPage(STITCHED, { id: video().id })
}

beforeEach(beSignedIn)

it('shows what a video was stitched from, and plays its music or its voice', async () => {
  const heard = hearSounds()
  const { sceneList } = video().record
  sceneList![1]!.transitionCommand = '转场名称'
  await openResult({ useFilterName: '无滤镜' })
  await see('镜头设置(3)')
  for (const text of ['无滤镜...', '9:16', '镜头3', '叠化', '英语', '台词译文', '2026-03-02 20:22:18'])
    page().getByText(text)
  expect(page().getAllByText('无转场').length).toBe(1)
  await tap('背景音乐')
  await tap('奥利维亚')
  expect(heard()).toEqual(['olivia.mp3'])
  open('pages/common/questons/index')
  expect(heard()).toEqual([])
})

it.each([
  ['that is being made', { status: generating, rate: 40 }, '生成中 40 %', [false, false]],
  ['that is done', { status: generated }, undefined, [true, true]],
  ['that has failed', { status: failed, rate: -1, timbreId: 0 }, '生成失败', [true, false]],
])('offers what can be done with a video %s', async (_, record, state, [again, play]) => {
  await openResult({ ...record, videoUrl: record.status === generated ? 'a.mp4' : undefined })
  await see('全篇设置')
  if (state) page().getByText(state)
  expect(Boolean(page().queryByText('重新生成'))).toBe(again)
  expect(Boolean(page().queryByRole('button', { name: '播放' }))).toBe(play)
  expect(Boolean(page().queryByText('台词原文'))).toBe(record.status !== failed)
})

it('has a video made again and follows it, unless the server refuses', async () => {
  await openResult()
  server.failNext(API.video.aigc.retryGenerator, { code: 500 })
  await tap('重新生成')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(video().record.status).toBe(generated)
  await tap('重新生成')
  await see(/^生成中 \d+ %$/)

  video().job!.begun = 0
  open('pages/common/questons/index')
  back()
  await tap('重新编辑')
  await see('重新编辑会覆盖已生成的效果图，确认继续吗？')
  await tap('确认')
  await waitFor(() => expect(routes()).toEqual(['pages/video/videoStitching/index']))
})

import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { setVerifyStatus } from '@/config/session'
import { back, open, stack } from '@/platform/pages'
import { NOT_CHOSEN, VideoSource, VideoStatus } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'
import { hearSounds } from '@tests/sound'

const MUSIC = 'pages/video/music/index'
const CITY_WALK = 802
const SLOW_MORNING = 803

const video = () => demo().videos[0]!
/** The button beside a track, which chooses it. */
const choiceOf = async (name: string) => (await see(name)).closest('button')!.nextElementSibling!
const use = async (name: string) => userEvent.click(await choiceOf(name))

beforeEach(() => {
  beSignedIn()
  video().record = { videoType: 1, step: 5, bgMusicId: SLOW_MORNING }
})

it.each([
  ['a track', () => use('城市漫步'), CITY_WALK],
  ['the track it has', () => tap('已使用'), SLOW_MORNING],
  ['no other track', () => tap('跳过'), SLOW_MORNING],
])('gives the video %s and leads to its overview', async (_, choose, bgMusicId) => {
  await openPage(MUSIC, { id: video().id })
  await choose()
  await waitFor(() => expect(routes()).toEqual([MUSIC, 'pages/video/all/index']))
  expect(video().record).toMatchObject({ bgMusicId, step: 7 })
  back()
  expect((await choiceOf(bgMusicId === CITY_WALK ? '城市漫步' : '慢慢早晨')).textContent).toBe('已使用')
})

it('leads back to the overview that has opened it, and takes no later step away', async () => {
  video().record.step = 9
  await openPage('pages/common/questons/index')
  open(MUSIC, { id: video().id, isBack: 1 })
  await use('城市漫步')
  await waitFor(() => expect(routes()).toEqual(['pages/common/questons/index']))
  expect(video().record).toMatchObject({ bgMusicId: CITY_WALK, step: 9 })
})

it('clears the music once the server has agreed', async () => {
  await openPage(MUSIC, { id: video().id })
  const clear = async () => {
    await tap('清空背景音乐')
    await tap('确定')
  }
  server.failNext(API.video.edit, { code: 500 })
  await clear()
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(page().getByText('已使用')).toBeTruthy()
  await clear()
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  expect(page().queryByText('清空背景音乐')).toBeNull()
  expect(video().record.bgMusicId).toBe(NOT_CHOSEN)
})

it('can be skipped when there is no music', async () => {
  server.failNext(API.video.music.customList, { data: undefined })
  await openPage(MUSIC, { id: video().id })
  await see('没有数据哦～')
  await tap('跳过')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/all/index'))
})

it('plays one track at a time, stops it by its mark, and plays none beneath another page', async () => {
  const heard = hearSounds()
  const playing = () => page().queryByRole('button', { pressed: true })
  await openPage(MUSIC, { id: video().id })
  await tap('阳光面')
  await tap('城市漫步')
  await tap('城市漫步')
  expect([heard(), playing()?.getAttribute('aria-label')]).toEqual([['city-walk.mp3'], '播放 城市漫步'])
  await userEvent.click(playing()!)
  expect([heard(), playing()]).toEqual([[], null])
  await userEvent.click(page().getByRole('button', { name: '播放 城市漫步' }))
  expect(heard()).toEqual(['city-walk.mp3'])
  open('pages/common/questons/index')
  expect(heard()).toEqual([])
})

const { generation, textToVideo, driving, stitching } = VideoSource

it.each([
  [textToVideo, 'pages/video/aigcDetail/index'],
  [driving, 'pages/video/aigcDetail/AiDrivenDetail'],
  [stitching, 'pages/video/aigcDetail/videoStitchingDetail'],
])('has a video of kind %i mixed with its track and shows how far it is', async (videoSource, route) => {
  video().record = { videoSource, startMixing: 1, step: 3 }
  await openPage(MUSIC, { id: video().id, from: 'generation' })
  await use('城市漫步')
  const query = { id: String(video().id), videoSource: String(videoSource) }
  await waitFor(() => expect(stack()).toEqual([{ route, query }]))
  expect(video().record).toMatchObject({ bgMusicId: CITY_WALK, step: 4, status: VideoStatus.generating })
})

it('mixes a video anew whose mixing has failed, from the history', async () => {
  const failed = { startMixing: 1, step: 4, mixingSubmitTime: '2026-03-02 20:21:30', rate: 100 }
  video().record = { videoSource: textToVideo, status: VideoStatus.failed, ...failed }
  demo().videos = [video()]
  setVerifyStatus(0)
  await openPage('pages/video/index')
  await tap('生成失败')
  await tap('跳过')
  await waitFor(() => expect(routes()).toEqual(['pages/video/aigcDetail/index']))
  expect(video().record.status).toBe(VideoStatus.generating)
})

it('mixes nothing without the track that was chosen, and without a choice saves nothing', async () => {
  video().record = { videoSource: generation, startMixing: 1, step: 3 }
  await openPage(MUSIC, { id: video().id, from: 'generation' })
  server.failNext(API.video.generation.musicByAi, { code: 500 })
  await use('城市漫步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(video().record.status).toBeUndefined()
  await tap('跳过')
  await waitFor(() => expect(routes()).toEqual(['pages/video/index']))
  expect(video().record).toMatchObject({ step: 3, status: VideoStatus.generating })
  expect(video().record.bgMusicId).toBeUndefined()
})

it('mixes nothing once the member has gone back to the materials', async () => {
  video().record = { videoSource: driving, startMixing: 1, step: 3 }
  await openPage(MUSIC, { id: video().id, from: 'generation' })
  const { fetch } = server
  let save = () => {}
  server.fetch = async (request) => {
    if (new URL(request.url).pathname === API.video.generation.musicByAi)
      await new Promise<void>((resolve) => (save = resolve))
    return fetch(request)
  }
  await use('城市漫步')
  await userEvent.click(page().getByLabelText('返回'))
  await waitFor(() => expect(routes()).toEqual(['pages/video/material/index']))
  save()
  await waitFor(() => expect(video().record.bgMusicId).toBe(CITY_WALK))
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(video().record.status).toBeUndefined()
})

it('leads on where the answer to the start of the mixing was lost', async () => {
  video().record = { videoSource: driving, startMixing: 1, step: 4 }
  await openPage(MUSIC, { id: video().id, from: 'generation' })
  await see('城市漫步')
  const { generatorMxing } = API.video.generation
  server.failNext(generatorMxing, { status: 504 })
  await tap('跳过')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  expect(routes()).toEqual([MUSIC])
  video().record.status = VideoStatus.generating
  server.failNext(generatorMxing, { status: 504 })
  await tap('跳过')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/aigcDetail/AiDrivenDetail'))
})

import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { open } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { userBack } from '@/platform/pages/start'
import { getStorageValue } from '@/platform/storage'
import { VideoStatus } from '@/types/video'
import {
  beSignedIn,
  failVideos,
  openPage,
  page,
  pickFile,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { topPage } from '@tests/component'
import { demo, server } from '@tests/server'

const OPENER = 'pages/common/policy/index'
const HERE = 'pages/video/edit/index'
const NEXT = 'pages/video/timbre/index'
const SAVED = 'https://media.test/own.mp4'
const { making, unpaid } = VideoStatus

const video = () => demo().videos[0]!
const shown = () => topPage().querySelector('video')?.getAttribute('src')
const uploads = () => [...server.world.uploads.values()].filter(({ file }) => file).length

async function openStep(record: Partial<ReturnType<typeof video>['record']> = {}) {
  video().record = { videoType: 0, shotType: 1, status: making, step: 1, videoSize: 2, ...record }
  await openPage(OPENER)
  open(HERE, { id: video().id })
  await see(record.peopleMakingSource ? '重新选取' : '相册选取')
}

async function pick(content = 'a walk') {
  await tap('相册选取')
  await pickFile(content, 'walk.mp4')
  await see('重新选取')
}

beforeEach(() => {
  beSignedIn()
  failVideos()
})

it('stores the picked video and saves it as the picture of the record', async () => {
  await openStep()
  expect(page().queryByText('下一步')).toBeNull()
  await pick()
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([OPENER, HERE, NEXT]))
  const { peopleMakingSource = '' } = video().record
  expect(await (await fetch(peopleMakingSource)).text()).toBe('a walk')
  expect(video().record).toMatchObject({ videoSize: 2, peopleMaking: 1, step: 2 })
  expect(getStorageValue('jump')).toBe(0)
})

it('asks the server for nothing when the saved video stays, and takes no later step away', async () => {
  await openStep({ peopleMakingSource: SAVED, step: 7 })
  expect(shown()).toBe(SAVED)
  server.failNext(API.video.edit, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(NEXT))
  expect(video().record.step).toBe(7)
})

it('keeps what was picked through another app, a refused upload and a refused save, and sends it once', async () => {
  await openStep({ peopleMakingSource: SAVED })
  await tap('重新选取')
  await pickFile('a new walk', 'new.mp4')
  await waitFor(() => expect(shown()).toMatch(/new\.mp4$/))
  setInFront(false)
  setInFront(true)
  server.failNext('/', { status: 403 })
  await tap('下一步')
  await see('上传失败')
  await tap('取消')
  server.failNext(API.video.edit, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(shown()).toMatch(/new\.mp4$/)
  server.failNext('/', { status: 403 })
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(NEXT))
  expect(video().record.peopleMakingSource).toMatch(/\.mp4$/)
  expect(video().record.peopleMakingSource).not.toBe(SAVED)
})

it('leaves the video that another phone has chosen since', async () => {
  await openStep()
  await pick()
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(NEXT))
  video().record.peopleMakingSource = SAVED
  userBack()
  await waitFor(() => expect(shown()).toBe(SAVED))
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(NEXT))
  expect(video().record.peopleMakingSource).toBe(SAVED)
})

it.each([
  [6020, '请录制您授权的形象一致的人脸', '好的'],
  [6053, '为了保证您的合法权益，请进行形象授权', '取消'],
])('explains the refused check %i and lets the member try again', async (code, text, button) => {
  await openStep()
  await pick()
  server.failNext(API.video.edit, { code })
  await tap('下一步')
  await see(text)
  await tap(button)
  expect(routes().at(-1)).toBe(HERE)
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(NEXT))
})

it('gives a record without a format the upright one', async () => {
  await openStep({ videoSize: undefined })
  await waitFor(() => expect(video().record.videoSize).toBe(1))
})

it.each([
  ['a draft with a video', { peopleMakingSource: SAVED }, true],
  ['a draft without one', {}, false],
  ['a video that awaits its payment', { peopleMakingSource: SAVED, status: unpaid }, false],
])('is left with a question for %s: %j %s', async (_, record, asks) => {
  await openStep(record)
  userBack()
  if (asks) await tap('直接退出')
  await waitFor(() => expect(routes()).toEqual([OPENER]))
})

it('leads back, not on, a member who leaves while the video is on its way', async () => {
  await openStep()
  await pick()
  page().getByText('下一步').click()
  userBack()
  await waitFor(() => expect(video().record.peopleMakingSource).toBeTruthy())
  await tap('保存')
  await waitFor(() => expect(routes()).toEqual([OPENER]))
})

it('saves before it is left, and nothing more once the member has left without saving', async () => {
  await openStep()
  await pick()
  server.failNext('/', 'silence')
  await tap('下一步')
  userBack()
  await tap('直接退出')
  await waitFor(() => expect(routes()).toEqual([OPENER]))
  expect([uploads(), toastText()]).toEqual([0, ''])

  open(HERE, { id: video().id })
  await pick()
  userBack()
  await tap('保存')
  await waitFor(() => expect(routes()).toEqual([OPENER]))
  expect(video().record.peopleMakingSource).toBeTruthy()
})

import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { back, open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import {
  beSignedIn,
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
import { demo, holdNext, server } from '@tests/server'

const HERE = 'pages/video/people/add'
const NEXT = 'pages/video/text/index'

const video = () => demo().videos[0]!

beforeEach(() => {
  beSignedIn()
  failVideos()
  video().record = { videoType: 1, status: 0, step: 1, peopleMakingSource: 'earlier.mp4' }
})

it('keeps a film through a look at the camera, a name that is given up and a tap on the way back', async () => {
  await openPage('pages/common/questons/index')
  open(HERE, { id: video().id })
  await tap('相机录制')
  await pickFile('me', 'me.mp4')
  await tap('重新录制')
  await waitFor(() => document.querySelector('input[type=file]')!.dispatchEvent(new Event('cancel')))
  const answer = holdNext(API.common.cosSignUpload)
  await tap('下一步')
  await fill('输入名字', '小莫')
  await tap('确定')
  await waitFor(() => expect(notices.loading).toBeTruthy())
  userBack()
  await waitFor(() => expect(notices.loading).toBeUndefined())
  answer()
  userBack()
  await see(/录制的内容还没有保存/)
  await tap('取消')
  await tap('下一步')
  await tap('确定')
  await waitFor(() => expect(routes().at(-1)).toBe(NEXT))
  expect(video().record.peopleMakingSource).toMatch(/^http.*\.mp4$/)
})

async function pick() {
  await tap('相册选取')
  await pickFile('me', 'me.mp4')
  await see('重新选取')
}

it('saves the video under the name that the member gives the figure', async () => {
  await openPage(HERE, { id: video().id })
  await pick()
  await tap('下一步')
  await waitFor(() => expect(page().getByDisplayValue(/^我的形象/)).toBeTruthy())
  await fill('输入名字', '小莫')
  server.failNext(API.video.edit, { code: 500 })
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  server.failNext(API.video.edit, { code: 6020 })
  await tap('确定')
  await tap('好的')
  expect(page().queryByText('给您的形象取个新名字')).toBeNull()
  await tap('下一步')
  await fill('输入名字', '小莫')
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([HERE, NEXT]))
  expect(video().record).toMatchObject({ peopleMaking: 0, peopleName: '小莫', videoSize: 1, step: 2 })
  expect(video().record.peopleMakingSource).toMatch(/^http.*\.mp4$/)

  // As one of the member's figures, it can be chosen from the library.
  Object.assign(video().record, { peopleMaking: 1, peopleName: undefined })
  await openPage(HERE, { id: video().id })
  await pick()
  await tap('下一步')
  await fill('输入名字', '小花')
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([HERE, NEXT]))
  expect(video().record).toMatchObject({ peopleMaking: 0, peopleName: '小花' })
})

it('asks for no name when the figure has one, and leads back to who only changes the figure', async () => {
  video().record.peopleName = '小莫'
  await openPage(HERE, { id: video().id })
  await pick()
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([HERE, NEXT]))
  expect(video().record.peopleName).toBe('小莫')
  back()
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([HERE, NEXT]))

  await openPage('pages/common/questons/index')
  open('pages/video/people/index', { id: video().id, isBack: 1 })
  open(HERE, { id: video().id, isBack: 1 })
  await pick()
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual(['pages/common/questons/index']))
})

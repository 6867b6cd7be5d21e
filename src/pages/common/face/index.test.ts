import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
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
import { demo, server } from '@tests/server'

const OPENER = 'pages/common/policy/index'

beforeEach(async () => {
  failVideos()
  beSignedIn()
  await openPage(OPENER)
  open('pages/common/face/index')
  await see('进入录制')
  expect(page().queryByText('下一步')).toBeNull()
  await tap('进入录制')
  await pickFile('the sentence', 'me.mp4')
  await see('重新录制')
})

it('keeps the recording when the server fails, and goes back when it is accepted', async () => {
  server.failNext(API.common.faceAuth, { code: -1 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  await tap('下一步')
  await see('授权成功')
  expect(demo().detail.verifyVideoUrl).toMatch(/\.mp4$/)
  await tap('确定')
  expect(routes()).toEqual([OPENER])
})

it('gives up a recording only for another one, or when the member says so', async () => {
  await tap('重新录制')
  await waitFor(() => document.querySelector('input[type=file]')!.dispatchEvent(new Event('cancel')))
  userBack()
  await see(/录制的内容还没有保存/)
  await tap('取消')
  await see('下一步')
  userBack()
  await tap('直接退出')
  expect(routes()).toEqual([OPENER])
})

it('begins anew after a refused recording', async () => {
  server.failNext(API.common.faceAuth, { code: 0 })
  await tap('下一步')
  await see('授权失败')
  await tap('确定')
  await see('进入录制')
  expect(page().queryByText('下一步')).toBeNull()
})

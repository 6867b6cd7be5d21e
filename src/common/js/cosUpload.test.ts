import { beforeEach, expect, test } from 'vitest'
import { watch } from 'vue'
import { store } from '@/app/store'
import { API } from '@/config/api'
import { localFile } from '@/platform/files'
import { notices } from '@/platform/notice'
import { back, open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { beSignedIn, openPage, page, pathsAsked, routes, see, tap, waitFor } from '@tests/app'
import { holdNext, server, setOffline } from '@tests/server'
import { encodeRfc3986, uploadMedia, uploadPick } from './cosUpload'

const clip = () => localFile(new File(['the clip'], 'My clip (1).MP4'), 'My clip (1).MP4')

beforeEach(() => {
  beSignedIn()
  store.setLan('en')
})

test('a file is stored, step by step, under the digest of its content and keeps its own name for the page', async () => {
  const shown: string[] = []
  watch(
    () => notices.loading?.text,
    (text) => text && shown.push(text),
    { flush: 'sync' },
  )
  const file = await uploadMedia({ path: clip() }, 'video')
  expect(shown).toEqual(['0%', '25%', '50%', '75%', '99%'])
  expect(file?.name).toBe('My clip (1).MP4')
  expect(file?.url).toMatch(/\/[0-9a-f]{32}\.MP4$/)
  expect(await (await fetch(file?.url ?? '')).text()).toBe('the clip')
  expect((await uploadMedia({ path: clip() }, 'video'))?.url).toBe(file?.url)
  expect(notices.loading).toBeUndefined()
})

test('a picture comes with its size, one that nobody can read not at all', async () => {
  const picture = (name: string) => ({ path: localFile(new File(['x'], name), name) })
  const size = { width: 640, height: 320 }
  expect(await uploadMedia(picture('a.png'), 'image')).toMatchObject({ name: 'a.png', ...size })
  expect(await uploadMedia(picture('a.heic'), 'image')).toBeUndefined()
  expect(notices.toast?.text).toBe('上传失败')
})

test.each([
  ['the store refuses the file', () => server.failNext('/', { status: 403 })],
  ['the signature is refused', () => server.failNext(API.common.cosSignUpload, { code: 500 })],
  ['the network is gone', () => setOffline(true)],
])('a file is not lost when %s: the member can send it again, or give it up', async (_, fail) => {
  await openPage('pages/common/questons/index')
  const file = { path: clip() }
  fail()
  const given = uploadMedia(file, 'video')
  await tap('取消')
  expect(await given).toBeUndefined()
  await waitFor(() => expect(page().queryByText('上传失败')).toBeNull())

  fail()
  const stored = uploadMedia(file, 'video')
  await see('上传失败')
  setOffline(false)
  await tap('重试')
  expect(await (await fetch((await stored)?.url ?? '')).text()).toBe('the clip')
  expect(notices.loading).toBeUndefined()
})

test('an upload that is given up ends at once, though the server still has to answer, and leaves the next alone', async () => {
  const asked = pathsAsked()
  const answer = holdNext(API.common.cosSignUpload)
  const end = new AbortController()
  const given = uploadMedia({ path: clip() }, 'video', end.signal)
  await waitFor(() => expect(asked).toEqual([API.common.cosSignUpload]))
  end.abort()
  expect([await given, notices.loading]).toEqual([undefined, undefined])
  answer()
  expect((await uploadMedia({ path: clip() }, 'video'))?.url).toMatch(/MP4$/)
  expect(asked.filter((path) => path === '/')).toHaveLength(1)
})

test('who leaves while a film is being stored is asked, and goes on storing it or gives it up', async () => {
  const HELP = 'pages/common/questons/index'
  const film = () => uploadPick({ path: clip(), name: 'film.mp4', isOnlyHere: true }, 'video')
  await openPage(HELP)
  open(HELP)
  const answer = holdNext(API.common.cosSignUpload)
  const stored = film()
  back()
  await tap('取消')
  answer()
  expect((await stored)?.url).toMatch(/mp4$/)

  const answerLate = holdNext(API.common.cosSignUpload)
  const storedMeanwhile = film()
  back()
  await see(/录制的内容还没有保存/)
  answerLate()
  await storedMeanwhile
  await waitFor(() => expect(page().queryByRole('dialog')).toBeNull())

  holdNext(API.common.cosSignUpload)
  const givenUp = film()
  userBack()
  await tap('直接退出')
  expect([await givenUp, routes()]).toEqual([undefined, [HELP]])
})

test('keys are encoded as the store signs them', () => {
  expect(encodeRfc3986("a-b_c.d~ (1)!*'/é")).toBe('a-b_c.d~%20%281%29%21%2A%27%2F%C3%A9')
})

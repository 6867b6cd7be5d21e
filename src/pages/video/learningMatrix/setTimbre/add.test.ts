import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { userBack } from '@/platform/pages/start'
import { MakingType } from '@/types/video'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { plugInMicrophone, record } from '@tests/microphone'
import { demo, holdNext, server } from '@tests/server'

const ADD = 'pages/video/learningMatrix/setTimbre/add'
const ORDER = 'pages/video/learningMatrix/lists/index'
const { updatePublish, videoRename } = API.video.learningMatrix.other

const task = () => demo().learningTasks.find(({ id }) => id === 682)!
const voice = {
  timbreMaking: MakingType.own,
  timbreMakingSource: expect.stringMatching(/\/files\/.*\.wav$/) as string,
  timbreName: '小满',
}

beforeEach(() => {
  beSignedIn()
  plugInMicrophone()
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

async function saveAs(name: string) {
  await tap('下一步')
  await fill('请输入名字', name)
  await tap('确定')
}

it.each([
  [6021, '请录制您授权的形象一致的声音', '好的'],
  [6053, '为了保证您的合法权益，请进行形象授权', '取消'],
])('gives a task its recorded voice, also after a refusal with code %i', async (code, text, button) => {
  await openPage(ADD, { id: task().id, type: 2, curVideoType: 3 })
  await record()
  server.failNext(updatePublish, { code })
  await saveAs('小满')
  await see(text)
  await tap(button)
  expect(routes()).toEqual([ADD])
  await saveAs('小满')
  await waitFor(() => expect(routes()).toEqual([ADD, ORDER]))
  expect(task().record).toMatchObject(voice)
})

it('says why another voice is not taken', async () => {
  await openPage(ADD, { id: task().id, type: 2 })
  await record()
  server.failNext(updatePublish, { code: 6020 })
  await saveAs('小满')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(routes()).toEqual([ADD])
})

it('names the task together with its voice', async () => {
  await openPage(ADD, { id: task().id, type: 3, curVideoType: 3 })
  await record()
  await saveAs('小满')
  const title = await waitFor(() => page().getByPlaceholderText('输入标题'))
  expect(title).toHaveProperty('value', '保温杯 找个好声音')
  await fill('输入标题', '')
  await tap('确定')
  expect(routes()).toEqual([ADD])
  await fill('输入标题', '夏天')
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([ORDER]))
  expect(task().record).toMatchObject({ ...voice, name: '夏天' })
})

it('leaves the voice as it was when the dialog is closed before the name is saved', async () => {
  const updates = bodiesAt(updatePublish)
  await openPage(ADD, { id: task().id, type: 3, curVideoType: 3 })
  await record()
  await saveAs('小满')
  await waitFor(() => page().getByPlaceholderText('输入标题'))
  const answer = holdNext(videoRename)
  await tap('确定')
  userBack()
  answer()
  await saveAs('小满')
  await waitFor(() => page().getByPlaceholderText('输入标题'))
  expect(routes()).toEqual([ADD])
  expect(updates).toEqual([])
})

it('leads back to the figure of the task once the server has the voice', async () => {
  const FROM = 'pages/video/learningMatrix/chooseImage/add'
  await openPage(FROM, { id: task().id, type: 2, curVideoType: 3 })
  await record()
  server.failNext(API.video.learningMatrix.setCamera.update, { code: 500 })
  await saveAs('小满')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(routes()).toEqual([FROM])
  await tap('确定')
  await waitFor(() => expect(routes()).not.toContain(FROM))
  expect(task().record).toMatchObject(voice)
})

it('can be the page of the website, which closes itself', async () => {
  const FRAMED = 'pages/video/learningMatrix/setTimbre/addTimbre'
  await openPage(FRAMED, { detail: 'x', id: 682 })
  const frame = await waitFor(() => page().getByTitle<HTMLIFrameElement>('录制音频'))
  expect(frame.src).toContain(`#/${ADD}?detail=x&id=682`)
  const source = {}
  Object.defineProperty(frame, 'contentWindow', { value: source })
  const data = { kind: 'message', message: { action: 'goBack' } }
  dispatchEvent(Object.assign(new Event('message'), { data, origin: new URL(frame.src).origin, source }))
  await waitFor(() => expect(routes()).not.toContain(FRAMED))
})

import { beforeEach, expect, it } from 'vitest'
import type { Route } from '@/app/pages'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { take } from '@tests/component'
import { plugInMicrophone, record, saveVoiceAs, voiceNamed } from '@tests/microphone'
import { holdNext, learningTask, server } from '@tests/server'
import { useMatrixTask } from '../../parts/learning/task'

const ADD = 'pages/video/learningMatrix/setTimbre/add'
const FIGURE_ADD = 'pages/video/learningMatrix/chooseImage/add'
const ORDER = 'pages/video/learningMatrix/lists/index'
const { updatePublish, videoRename } = API.video.learningMatrix.other
const updateAll = API.video.learningMatrix.setCamera.update

const task = () => learningTask(682)
const voice = voiceNamed('小满')

beforeEach(() => {
  beSignedIn()
  plugInMicrophone()
})

it.each<[code: number, from: Route, path: string, text: string, button: string]>([
  [6021, ADD, updatePublish, '请录制您授权的形象一致的声音', '好的'],
  [6053, ADD, updatePublish, '为了保证您的合法权益，请进行形象授权', '取消'],
  [6021, FIGURE_ADD, updateAll, '请录制您授权的形象一致的声音', '好的'],
])(
  'explains refusal %i of a recorded voice on %s, and takes it then',
  async (code, from, path, text, button) => {
    await openPage(from, { id: task().id, type: 2, curVideoType: 3 })
    await record()
    server.failNext(path, { code })
    await saveVoiceAs('小满')
    await see(text)
    await tap(button)
    expect(routes()).toEqual([from])
    await saveVoiceAs('小满')
    await waitFor(() => expect(routes().at(-1)).not.toBe(from))
    expect(task().record).toMatchObject(voice)
  },
)

it.each([ADD, FIGURE_ADD] as const)(
  'keeps the new voice, though the shots are still being saved with the old one: %s',
  async (route) => {
    await openPage('pages/common/questons/index', { cutId: 682 })
    const shots = take(useMatrixTask)
    await shots.load()
    shots.data!.replaceDesc = 'A blue vase'
    const save = holdNext(updateAll, 'request')
    const saving = shots.store()
    open(route, { id: 682, type: 2, curVideoType: 3 })
    await record()
    await saveVoiceAs('小满')
    await waitFor(() => expect(notices.loading).toBeDefined())
    save()
    await waitFor(() => expect(routes().at(-1)).not.toBe(route))
    expect(await saving).toBe(true)
    expect(task().record).toMatchObject({ ...voice, replaceDesc: 'A blue vase' })
  },
)

it.each([ADD, FIGURE_ADD] as const)('records no voice for nothing: %s', async (route) => {
  await openPage(route)
  await see('没有数据哦～')
  expect(page().queryByText('按住说话')).toBeNull()
})

it('says why another voice is not taken', async () => {
  await openPage(ADD, { id: task().id, type: 2 })
  await record()
  server.failNext(updatePublish, { code: 6020 })
  await saveVoiceAs('小满')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(routes()).toEqual([ADD])
})

it('names the task together with its voice', async () => {
  await openPage(ADD, { id: task().id, type: 3, curVideoType: 3 })
  await record()
  await saveVoiceAs('小满')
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
  await saveVoiceAs('小满')
  await waitFor(() => page().getByPlaceholderText('输入标题'))
  const answer = holdNext(videoRename)
  await tap('确定')
  userBack()
  answer()
  await saveVoiceAs('小满')
  await waitFor(() => page().getByPlaceholderText('输入标题'))
  expect(routes()).toEqual([ADD])
  expect(updates).toEqual([])
})

it('leads back to the figure of the task once the server has the voice', async () => {
  await openPage(FIGURE_ADD, { id: task().id, type: 2, curVideoType: 3 })
  await record()
  server.failNext(updateAll, { code: 500 })
  await saveVoiceAs('小满')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(routes()).toEqual([FIGURE_ADD])
  await tap('确定')
  await waitFor(() => expect(routes()).not.toContain(FIGURE_ADD))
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

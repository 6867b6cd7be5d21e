import { beforeEach, expect, it, vi } from 'vitest'
import userEvent from '@testing-library/user-event'
import { API } from '@/config/api'
import {
  beSignedIn,
  bodiesAt,
  openPage,
  page,
  pick,
  pickFile,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { plugInCamera } from '@tests/camera'
import { layOutCanvas } from '@tests/canvas'
import { aiServer, bindLiveDevices, pc } from '@tests/liveDevices'
import { demo, holdNext, loseAnswer, server, signFiles } from '@tests/server'
import type { LiveLayer } from '@/types/live'

const SHOW = 'pages/control/show'
const { control, device, live } = API.live
/** Published, with a theme of three layers and a virtual background. */
const SESSION = { sn: '1001No2' }
const ARROW = 4203

const stored = () => demo().liveSessions[1]!
const layer = (id = ARROW) => pc().layers.find((one) => one.id === id)?.aiEditor
const idsOf = (layers: LiveLayer[] = []) => layers.map(({ id }) => id)
const click = (name: string) => userEvent.click(page().getByLabelText(name))

async function openRoom(query: Record<string, string> = SESSION) {
  await openPage(SHOW, query)
  await see('对齐')
  await waitFor(() => expect(pc().layers).not.toEqual([]))
}

beforeEach(() => {
  beSignedIn()
  bindLiveDevices()
})

it('counts quick taps together, and leaves what was done last on the PC and in the session', async () => {
  await openRoom()
  const sent = bodiesAt(device.pcLayersTransform) as LiveLayer[]
  const answer = holdNext(device.pcLayersTransform)
  await click('→')
  for (let i = 0; i < 3; i++) await click('→')
  await tap('向右旋转')
  answer()
  await waitFor(() => expect(layer()).toMatchObject({ positionLeft: '154', angle: '1' }))
  expect(sent).toHaveLength(2)
  await tap('播前策划')
  await waitFor(() => expect(routes()).toEqual(['pages/control/v2/session']))
  expect(stored().editorLayers?.at(-1)).toMatchObject({ aiEditor: layer() })
})

it('aligns a layer as it was turned, also while the PC has yet to answer', async () => {
  await openRoom()
  const answer = holdNext(device.pcLayersTransform)
  await tap('向右旋转')
  await tap('对齐')
  await tap('顶部对齐')
  answer()
  await waitFor(() => expect(layer()).toMatchObject({ positionLeft: '150', positionTop: '0', angle: '1' }))
})

it('has the PC show the room as it is, after an answer was lost', async () => {
  await openRoom()
  loseAnswer(device.pcLayersRemove)
  await click('删除')
  await tap('确定')
  await waitFor(() => expect(toastText()).toMatch(/^连接失败/))
  expect(idsOf(pc().layers)).toEqual([4201, 4202])
  await click('↑')
  await waitFor(() => expect(layer()).toMatchObject({ positionTop: '519' }))
  expect(idsOf(pc().layers)).toEqual([4201, 4202, ARROW])
})

it('takes no layers from the PC before those of the theme are known', async () => {
  const bodies = bodiesAt(device.pcLayersInit)
  server.failNext(control.themeList, { code: 500 })
  await openPage(SHOW, SESSION)
  await see('图层')
  expect(page().queryByText('没有数据哦～')).toBeNull()
  await tap('重试')
  await see('对齐')
  await waitFor(() => expect(idsOf(pc().layers)).toEqual([4201, 4202, ARROW]))
  expect(bodies).toHaveLength(1)
})

it('gives its layers back to a PC that was started anew', async () => {
  await openRoom()
  pc().layers = []
  await tap('向右旋转')
  await waitFor(() => expect(idsOf(pc().layers)).toEqual([4201, 4202, ARROW]))
  expect(layer()).toMatchObject({ angle: '1' })
})

it('lays a new picture on top, which nobody has to pick again after a lost answer', async () => {
  layOutCanvas()
  await openRoom()
  await userEvent.click(page().getAllByText('图层').at(-1)!)
  await tap('添加')
  loseAnswer(device.pcLayersAdd)
  await pickFile('a', 'logo.png')
  await see('上传失败')
  await tap('重试')
  await see('logo.png')
  expect(pc().layers).toHaveLength(4)
  expect(pc().layers[3]).toMatchObject({ new: 1, aiEditor: { positionWidth: '200' } })
  await userEvent.click(page().getAllByText('下移')[0]!)
  await waitFor(() => expect(idsOf(pc().layers).at(-1)).toBe(ARROW))
  await tap('播中提示')
  await waitFor(() => expect(routes()).toEqual(['pages/control/components/tips']))
  expect(pc().layers).toMatchObject(stored().editorLayers!)
})

it('starts the live with the room as the member sees it', async () => {
  plugInCamera()
  await openRoom()
  await tap('温馨客厅')
  await waitFor(() => expect(idsOf(pc().layers)).toEqual([4101, 4102]))
  server.failNext(control.updateThemeV2, { code: 500 })
  await tap('开播')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([SHOW])
  aiServer().isLive = true
  await tap('开播')
  await waitFor(() => expect(toastText()).toMatch(/^当前通道已有直播/))
  expect(stored()).toMatchObject({ topicId: 41, bgUrl: '' })
  aiServer().isLive = false
  await tap('开播')
  await waitFor(() => expect(routes()).toEqual(['pages/control/components/tips']))
  expect(toastText()).toBe('操作成功')
})

it('reads the room anew for another account of the session', async () => {
  stored().accounts.push({ shortVideoAccountId: 601, languageId: 153 })
  await openRoom()
  await tap('温馨客厅')
  await waitFor(() => expect(idsOf(pc().layers)).toEqual([4101, 4102]))
  await pick('直播账号', 'cosy.corner - 英语')
  await waitFor(() => expect(idsOf(pc().layers)).toEqual([4201, 4202, ARROW]))
  expect(page().getByRole('radio', { checked: true, name: /^限时抢购/ })).toBeTruthy()
})

const storedAngle = (id = ARROW) => stored().editorLayers?.find((one) => one.id === id)?.aiEditor?.angle

async function turnAndLoseAnswer() {
  await tap('向右旋转')
  loseAnswer(control.updateThemeV2)
  await tap('播前策划')
  await waitFor(() => expect(toastText()).toMatch(/网络/))
  expect([routes(), storedAngle()]).toEqual([[SHOW], '1'])
}

it.each([
  ['at once', () => {}],
  ['when the room is opened again', openRoom],
])('leaves a layer as it was, which is turned back %s after a save without an answer', async (_, go) => {
  await openRoom()
  await turnAndLoseAnswer()
  await go()
  await tap('向左旋转')
  await tap('播前策划')
  await waitFor(() => expect(routes()).toEqual(['pages/control/v2/session']))
  expect(storedAngle()).toBe('0')
})

it('gives up what is not saved when the room is read anew, and shows what the session has', async () => {
  stored().accounts.push({ shortVideoAccountId: 601, languageId: 153 })
  await openRoom()
  await turnAndLoseAnswer()
  await tap('向左旋转')
  await waitFor(() => expect(layer()).toMatchObject({ angle: '0' }))
  await pick('直播账号', 'cosy.corner - 英语')
  await waitFor(() => expect(layer()).toMatchObject({ angle: '1' }))
})

it('keeps what another phone has changed of the room meanwhile', async () => {
  await openRoom()
  await tap('向右旋转')
  const theirs = stored().editorLayers ?? structuredClone(pc().layers)
  theirs.find(({ id }) => id === 4201)!.aiEditor!.angle = '30'
  Object.assign(stored(), { bgUrl: 'theirs.webp', editorLayers: theirs })
  await tap('播前策划')
  await waitFor(() => expect(routes()).toEqual(['pages/control/v2/session']))
  expect([stored().bgUrl, storedAngle(4201), storedAngle()]).toEqual(['theirs.webp', '30', '1'])
})

it('marks the background of the session, though the server signs its address anew', async () => {
  stored().bgUrl = `${server.world.base}/media/backgrounds/aurora.webp`
  signFiles()
  await openRoom()
  expect(page().getByRole('radio', { name: '背景 2', checked: true })).toBeTruthy()
})

it('tells the AI live server again of a background that it has not confirmed', async () => {
  await openRoom()
  const backgrounds = page().getByRole('radiogroup', { name: '背景' }).querySelectorAll('[role=radio]')
  loseAnswer(live.updateBg)
  server.failNext(live.updateBg, { status: 503 })
  await userEvent.click(backgrounds[1]!)
  await waitFor(() => expect(toastText()).toMatch(/^连接失败/))
  await tap('播前策划')
  await waitFor(() => expect(routes()).toEqual(['pages/control/v2/session']))
  expect(stored().bgUrl).toMatch(/aurora/)
  expect(aiServer().virtualBackground).toBe(stored().bgUrl)
})

it('tells the AI live server nothing more of a background that went with its theme', async () => {
  await openRoom()
  const sent = bodiesAt(live.updateBg)
  loseAnswer(live.updateBg)
  await userEvent.click(page().getByRole('radiogroup', { name: '背景' }).querySelector('[role=radio]')!)
  await waitFor(() => expect(toastText()).toMatch(/^连接失败/))
  await tap('温馨客厅')
  await tap('播前策划')
  await waitFor(() => expect(routes()).toEqual(['pages/control/v2/session']))
  expect(sent).toHaveLength(1)
})

it('has the session keep the room of a member who leaves, also when it refuses at first', async () => {
  const leave = async () => {
    await click('返回')
    await tap('确定')
    await waitFor(() => expect(routes()).toEqual(['pages/home/index']))
  }
  await openRoom()
  server.failNext(control.updateThemeV2, { code: 500 })
  await click('→')
  await leave()
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  pc().layers = []
  await openRoom()
  expect(layer()).toMatchObject({ positionLeft: '151' })
  await leave()
  await waitFor(() => expect(stored().editorLayers?.at(-1)).toMatchObject({ aiEditor: layer() }))
})

it('starts nothing for a member who is about to leave', async () => {
  await openRoom()
  const answer = holdNext(control.updateThemeV2)
  const checks = vi.spyOn(globalThis, 'fetch')
  await tap('开播')
  await userEvent.click(page().getByLabelText('返回'))
  await see('确认退出摇控器吗？')
  answer()
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual(['pages/home/index']))
  expect(checks).not.toBeCalledWith(expect.stringContaining(device.liveStatus), expect.anything())
})

it('leaves the PC alone when its room comes after the member has gone on', async () => {
  const answer = holdNext(control.sessionInfo(SESSION.sn))
  await openPage(SHOW, SESSION)
  await openRoom({ sn: '1001No1' })
  answer()
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(idsOf(pc().layers)).toEqual([4101, 4102])
})

it.each([
  ['moves by an arrow', '↖', { operation: 1, x: -0.01, y: -0.01 }],
  ['shrinks by the slider', '−', { operation: 2, value: expect.closeTo(0.01) as number }],
  ['grows by two taps together', '+', { operation: 2, value: 1.02 }],
])('%s the figure that the AI live server draws', async (_, button, command) => {
  await openRoom()
  const sent = bodiesAt(device.moveCommand)
  await tap('人物')
  await tap('缩放')
  await click(button)
  if (button === '+') await click(button)
  await waitFor(() => expect(sent).toEqual([{ liveSessionNo: SESSION.sn, ...command }]))
})

it('tells whether the figure was mirrored', async () => {
  await openRoom()
  await tap('人物')
  server.failNext(device.moveCommand, { data: { code: 1, msg: '形象未就绪' } })
  await tap('镜像')
  await waitFor(() => expect(toastText()).toBe('形象未就绪'))
  await tap('镜像')
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  expect(aiServer().figure.isMirrored).toBe(true)
})

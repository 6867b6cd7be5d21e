import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { hasPassed } from '@/components/forms/times'
import { STORAGE } from '@/config/storage'
import { toast } from '@/platform/notice'
import { back, open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { sleep } from '@/platform/sleep'
import { getStorageValue, removeStorageValue } from '@/platform/storage'
import type { SavedLiveSession } from '@/types/live'
import {
  beSignedIn,
  bodiesAt,
  openPage,
  page,
  pathsAsked,
  reopenPage,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { aiServer, bindLiveDevices, pc } from '@tests/liveDevices'
import { demo, holdNext, loseAnswer, server } from '@tests/server'

const EDITOR = 'pages/control/v2/session-edit'
const { control, device, live } = API.live
const SESSION = { sn: '1001No1' }

const saves = () => bodiesAt(control.sessionCreateOrUpdate) as SavedLiveSession[]
const drawer = (title: string) => within(page().getByRole('dialog', { name: title }))

/** Into the first field of a drawer. */
async function type(title: string, text: string) {
  const [field] = await waitFor(() => drawer(title).getAllByRole('textbox'))
  await userEvent.type(field!, text)
}

const textsOf = (session?: SavedLiveSession) =>
  session?.sceneList?.flatMap(({ sceneTextList = [] }) => sceneTextList) ?? []

beforeEach(() => {
  beSignedIn()
  bindLiveDevices()
})

it('leads from the publication to the prompts once the program is ready', async () => {
  aiServer().asksUntilReady = 1
  await openPage(EDITOR, SESSION)
  await tap('发布')
  await tap('立即开播')
  await see(/AI内容生成中/)
  await waitFor(() => expect(routes()).toEqual(['pages/control/components/tips']))
})

it.each([
  ['is asked whether to leave, and tells who may stay', () => void userBack(), '操作未完成，如需继续请重试'],
  ['has followed a notification', () => open('pages/message/index'), '操作未完成，如需继续请重试'],
  ['saves to leave', () => userBack() && tap('确定'), '操作成功'],
])('publishes nothing while the member %s', async (_, goAway, told) => {
  await openPage('pages/control/v2/session')
  open(EDITOR, SESSION)
  await see('发布')
  const paths = pathsAsked()
  const first = holdNext(control.sessionCreateOrUpdate)
  await tap('发布')
  await waitFor(() => expect(paths).toContain(control.sessionCreateOrUpdate))
  const second = holdNext(control.sessionCreateOrUpdate)
  await goAway()
  first()
  await waitFor(() => expect(toastText()).toBe(told))
  second()
  await sleep(300)
  expect(paths).not.toContain(control.sendSession(SESSION.sn))
})

it('publishes for who comes back to it from a notification that was opened while it was saved to be left', async () => {
  await openPage('pages/control/v2/session')
  open(EDITOR, SESSION)
  await see('发布')
  const paths = pathsAsked()
  const release = holdNext(control.sessionCreateOrUpdate)
  userBack()
  await tap('确定')
  await waitFor(() => expect(paths).toContain(control.sessionCreateOrUpdate))
  open('pages/message/index')
  release()
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  await sleep(100)
  back()
  await tap('发布')
  await waitFor(() => expect(paths).toContain(control.sendSession(SESSION.sn)))
})

it.each([
  ['of an AI anchor is published, and closes', '1001No5', 'pages/control/v2/session'],
  ['is published, and leads no further', SESSION.sn, EDITOR],
])('tells who is asked whether to leave that a live %s', async (_, sn, last) => {
  await openPage('pages/control/v2/session')
  open(EDITOR, { sn })
  await see('发布')
  const paths = pathsAsked()
  const release = holdNext(control.sendSession(sn))
  await tap('发布')
  await waitFor(() => expect(paths).toContain(control.sendSession(sn)))
  toast('...')
  userBack()
  release()
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  expect(routes().at(-1)).toBe(last)
})

it('hands the program to the machine as the server has written it', async () => {
  const program = [{ liveSessionNo: SESSION.sn, productId: null }]
  server.failNext(control.sendSession(SESSION.sn), { data: program })
  const programs = bodiesAt(device.publish)
  await openPage(EDITOR, SESSION)
  await tap('发布')
  await waitFor(() => expect(programs).toEqual([program]))
})

it('leads to the decoration without asking the devices, but not while their PC is on air', async () => {
  await openPage(EDITOR, SESSION)
  await tap('发布')
  await see('先装修直播间')
  removeStorageValue(STORAGE.liveFindDevice)
  const next = demo().liveSessions[1]!
  Object.assign(next, { liveStatus: '1', liveDeviceId: pc().id })
  await tap('先装修直播间')
  await waitFor(() => expect(toastText()).toBe('AI设备占用'))
  expect(routes()).toEqual([EDITOR])
  next.liveStatus = '2'
  await tap('先装修直播间')
  await waitFor(() => expect(routes()).toEqual(['pages/control/show']))
})

const fail = (path: string, data: unknown) => () => server.failNext(path, { data })

it.each([
  ['the AI live server is on air', fail(device.liveStatus, { status: 1 }), /^当前通道已有直播正在进行/],
  ['the AI live server is silent', () => loseAnswer(device.liveStatus), /^连接失败/],
  ['the PC is on air', () => server.failNext(live.liveStatus(pc().id), { data: 1 }), /^AI设备占用$/],
  ['there is no program', fail(device.programReady, { code: -1 }), /请先发布场次节目$/],
  ['the program has failed', fail(device.programReady, { code: 1, msg: '音色不可用' }), /^音色不可用$/],
])('tells why a live does not begin: %s', async (_, prepare, reason) => {
  await openPage(EDITOR, SESSION)
  await tap('发布')
  await see('立即开播')
  prepare()
  await tap('立即开播')
  await waitFor(() => expect(toastText()).toMatch(reason))
  await waitFor(() => expect(page().queryByText(/AI内容生成中/)).toBeNull())
  expect(routes()).toEqual([EDITOR])
})

it('explains once why a virtual background is photographed first', async () => {
  for (const isKnown of [false, true]) {
    await openPage(EDITOR, { sn: '1001No2' })
    await tap('发布')
    if (!isKnown) {
      await see('请拍摄一张背景照片，协助AI抠图')
      await tap('不再提示')
      await tap('确定')
    }
    await waitFor(() => expect(routes()).toEqual(['pages/control/snap']))
  }
  expect(getStorageValue(STORAGE.snapAgreement)).toBe('1')
})

it('has the scenes translated anew for another language', async () => {
  await openPage(EDITOR, SESSION)
  const sent = saves()
  await tap('英语')
  await tap('法语')
  await see('更改语言将重新翻译文案，确认继续吗？')
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  const [session] = sent
  expect(session?.accountLanguageList).toEqual([expect.objectContaining({ languageId: '157' })])
  expect(textsOf(session).some(({ translateText }) => translateText)).toBe(false)
  // What the server has made of them is kept.
  await tap('保存')
  await waitFor(() => expect(textsOf(sent[1]).every(({ translateText }) => translateText)).toBe(true))
})

it.each([
  ['the one before it', 0, ['闲聊！']],
  ['it', 1, ['夜灯', '闲聊！']],
])(
  'a scene takes no place of another after a reload where a phone has deleted %s',
  async (_, deleted, names) => {
    const { sceneList = [] } = demo().liveSessions[0]!
    sceneList.forEach((scene, place) => (scene.sceneName = ['夜灯', '闲聊'][place]))
    await openPage(EDITOR, SESSION)
    await waitFor(() => userEvent.click(page().getAllByText('编辑')[1]!))
    await type('编辑场景', '！')
    // On another phone.
    sceneList.splice(deleted, 1)
    await reopenPage(EDITOR, SESSION)
    await userEvent.click(await waitFor(() => drawer('编辑场景').getByText('保存')))
    const sent = saves()
    await tap('保存')
    await waitFor(() => expect(sent).toHaveLength(1))
    expect(sent[0]!.sceneList!.map(({ sceneName }) => sceneName)).toEqual(names)
  },
)

it('deletes the scene that the member has chosen, though another phone has moved it meanwhile', async () => {
  const scenes = () => page().getAllByText(/^(关灯后的第一盏灯|开场聊天)$/)
  await openPage(EDITOR, SESSION)
  const sent = saves()
  const saved = holdNext(control.sessionCreateOrUpdate)
  await tap('发布')
  await waitFor(() => expect(sent).toHaveLength(1))
  demo().liveSessions[0]!.sceneList!.reverse()
  const news = holdNext(control.sessionInfo(SESSION.sn))
  saved()
  await tap('取消')
  await userEvent.click(page().getAllByText('删除')[0]!)
  await see('确定')
  news()
  await waitFor(() => expect(scenes()[0]!.textContent).toBe('开场聊天'))
  await tap('确定')
  await waitFor(() => expect(scenes()).toHaveLength(1))
  expect(scenes()[0]!.textContent).toBe('开场聊天')
})

/** Appends to the name of a scene, and to its text. */
async function write(place: number, { name = '', text = '' }) {
  await userEvent.click(page().getAllByText('编辑')[place]!)
  if (name) await type('编辑场景', name)
  if (text) {
    await userEvent.click(drawer('编辑场景').getByText('场景文案'))
    await type('场景文案', text)
    await tap('完成')
  }
  await userEvent.click(drawer('编辑场景').getByText('保存'))
}

it('keeps what another phone has saved of the session meanwhile, also of its scenes', async () => {
  await openPage(EDITOR, SESSION)
  await see('开场聊天')
  await write(1, { name: '！' })
  const session = demo().liveSessions[0]!
  const [first, second] = session.sceneList!
  session.title = '改过的标题'
  Object.assign(first!.sceneTextList![0]!, { realText: '另一部手机写的' })
  session.sceneList!.push({ ...second!, id: 9, sceneName: '抽奖' })
  await tap('保存')
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  expect(session.title).toBe('改过的标题')
  expect(session.sceneList!.map(({ sceneName }) => sceneName)).toEqual([
    '关灯后的第一盏灯',
    '开场聊天！',
    '抽奖',
  ])
  expect(session.sceneList![0]!.sceneTextList![0]!.realText).toBe('另一部手机写的')
})

it('has a text translated into the language that another phone has chosen meanwhile', async () => {
  await openPage(EDITOR, SESSION)
  await see('开场聊天')
  await write(1, { text: '！' })
  const session = demo().liveSessions[0]!
  session.accounts[0]!.languageId = 157
  const sent = saves()
  await tap('保存')
  await waitFor(() => expect(sent).toHaveLength(1))
  const texts = textsOf(sent[0])
  expect(texts.at(-1)).toMatchObject({ realText: expect.stringMatching(/！$/) as string, translateText: '' })
  expect(texts.slice(0, -1).every(({ translateText }) => translateText)).toBe(true)
})

it('publishes a live of an AI anchor at any time: it may wait for the end of the last one', async () => {
  const published = pathsAsked()
  const saved = saves()
  demo().liveSessions[4]!.liveTime = '2026-12-31 10:00'
  server.failNext(control.sendSession('1001No5'), { code: 500 })
  await openPage(EDITOR, { sn: '1001No5' })
  await tap('发布')
  await waitFor(() => expect(published).toContain(control.sendSession('1001No5')))
  page()
    .getByRole('button', { name: /^开播时间/ })
    .focus()
  await userEvent.keyboard('{Enter}')
  await tap('确定')
  await tap('发布')
  await waitFor(() => expect(saved.map(({ liveTime = '' }) => hasPassed(liveTime))).toEqual([true, false]))
})

it('makes a new session with its first scene', async () => {
  await openPage(EDITOR, { ay: 1 })
  const sent = saves()
  await waitFor(() =>
    expect(page().getByPlaceholderText('请输入')).toHaveProperty('value', expect.stringMatching(/直播/)),
  )
  await tap('添加')
  expect(toastText()).toBe('请先选择直播账号')
  await tap('保存')
  await see('请选择')
  expect(sent).toEqual([])

  await tap('选择')
  await tap('cosy.corner.home')
  await tap('确定')
  await tap('添加')
  await type('编辑场景', '开场')
  const mayGoOn = () =>
    drawer('编辑场景').getByText('保存').closest('button')!.getAttribute('aria-disabled') !== 'true'
  await tap('选择音色')
  await tap('Ruby')
  await tap('确认')
  expect(mayGoOn()).toBe(false)
  await tap('场景文案')
  await type('场景文案', '大家好')
  await tap('直播译文')
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  await tap('完成')
  expect(mayGoOn()).toBe(true)
  const scrolled = vi.spyOn(Element.prototype, 'scrollIntoView')
  await userEvent.click(drawer('编辑场景').getByText('保存'))
  await see('大家好')
  expect(scrolled.mock.contexts[0]).toHaveProperty('textContent', expect.stringContaining('大家好'))

  await tap('保存')
  await waitFor(() => expect(sent).toHaveLength(1))
  const { liveSessionNo, aiDeviceId, liveDeviceId, sceneList } = sent[0]!
  expect([liveSessionNo, aiDeviceId, liveDeviceId]).toEqual([
    expect.stringMatching(/^1001No/),
    aiServer().id,
    pc().id,
  ])
  expect(sceneList).toEqual([
    expect.objectContaining({ sceneName: '开场', liveTimbreId: 'Ruby', sellGoodsFlag: 0, liveSessionNo }),
  ])
  expect(textsOf(sent[0])).toEqual([
    {
      languageId: '157',
      languageName: '法语',
      realText: '大家好',
      translateText: expect.stringMatching(/./) as string,
    },
  ])
})

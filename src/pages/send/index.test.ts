import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { requestSendTab } from '@/common/js/sendTab'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { notices } from '@/platform/notice'
import { openTab, stack } from '@/platform/pages'
import { back as userBack, setInFront } from '@/platform/pages/stack'
import { setStorageValue } from '@/platform/storage'
import {
  beSignedIn,
  failVideos,
  fill,
  openPage,
  page,
  pathsAsked,
  pickFile,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { setEndInView } from '@tests/intersection'
import { demo, holdNext, loseAnswer, server, signFiles } from '@tests/server'

const SEND = 'pages/send/index'
const TAKE_GOODS = 'pages/send/post/take-goods'
const BUNNY = '睡前仪式感：小兔子拍拍灯'

beforeEach(() => {
  beSignedIn()
  setEndInView(true)
})
afterEach(() => setEndInView(false))

const next = () => page().getByRole('button', { name: '下一步' })
const hasChosen = () => next().getAttribute('aria-disabled') === 'false'
const card = async (title: string) => within((await see(title)).closest<HTMLElement>('.creation')!)
const titles = () =>
  page()
    .getAllByRole('article')
    .filter(({ classList }) => classList.contains('creation'))
    .map(({ textContent }) => textContent)

async function choose(title: string, entry: string): Promise<void> {
  const { getByRole, findByText } = await card(title)
  await userEvent.click(getByRole('button', { name: '更多' }))
  await userEvent.click(await findByText(entry))
}

it('goes on with the chosen video, which an app switch leaves and a search forgets', async () => {
  demo().videos.find(({ id }) => id === 300)!.record.videoPlayTime = '12:05'
  await openPage(SEND)
  await see('床头蘑菇灯 30 秒讲解')
  await userEvent.click(next())
  expect(toastText()).toBe('请选择视频')
  await tap('床头蘑菇灯 30 秒讲解')
  setInFront(false)
  setInFront(true)
  await waitFor(() => expect(hasChosen()).toBe(true))
  await userEvent.click(next())
  expect(stack().at(-1)).toEqual({ route: TAKE_GOODS, query: { vId: '300', local: 'false', dur: '725' } })

  openTab(SEND)
  await waitFor(() => expect(hasChosen()).toBe(false))
  await userEvent.click(page().getByRole('radio', { name: '床头蘑菇灯 30 秒讲解' }))
  await waitFor(() => expect(hasChosen()).toBe(true))
  await fill('请输入视频标题', '耳机')
  await userEvent.click(page().getByRole('button', { name: '搜索' }))
  await waitFor(() => expect(page().queryByText('床头蘑菇灯 30 秒讲解')).toBeNull())
  expect(hasChosen()).toBe(false)
})

it('publishes a video from the phone once the server has taken it, which lists it once', async () => {
  signFiles()
  failVideos()
  await openPage(SEND)
  const { videos } = demo()
  const before = videos.length
  server.failNext(API.send.localUpload, { code: 500 })
  await userEvent.click(page().getByRole('button', { name: '上传视频' }))
  await pickFile('a video', 'lamp.mp4')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([SEND])
  await see(/刚拍摄/)
  loseAnswer(API.send.localUpload)
  const answer = holdNext(API.send.localUpload)
  await tap('重试')
  userBack()
  await see(/录制的内容还没有保存/)
  answer()
  await waitFor(() => expect(videos).toHaveLength(before + 1))
  await tap('重试')
  await waitFor(() => expect(routes()).toEqual([SEND, TAKE_GOODS]))
  expect(videos).toHaveLength(before + 1)
  expect(stack().at(-1)?.query).toMatchObject({ vId: String(videos[0]!.id), local: 'true' })
  expect(videos[0]!.record.videoUrl).toMatch(/\/files\/.+\.mp4$/)
})

it('is left by who goes back while a video from the phone is being stored, and means it', async () => {
  failVideos()
  await openPage(SEND)
  const asked = pathsAsked()
  const goOut = vi.spyOn(history, 'back').mockReturnValue()
  holdNext(API.common.cosSignUpload)
  await userEvent.click(page().getByRole('button', { name: '上传视频' }))
  await pickFile('a video', 'lamp.mp4')
  await waitFor(() => expect(asked).toContain(API.common.cosSignUpload))
  userBack(1, 'user')
  await tap('直接退出')
  await waitFor(() => expect(goOut).toHaveBeenCalledOnce())
  // This time it closes the page.
  expect(userBack(1, 'user')).toBe(false)
})

it('sends a video from the phone without a sign of it on the tab that the member looks at meanwhile', async () => {
  failVideos()
  await openPage(SEND)
  const asked = pathsAsked()
  const answer = holdNext(API.common.cosSignUpload)
  await userEvent.click(page().getByRole('button', { name: '上传视频' }))
  await pickFile('a video', 'lamp.mp4')
  openTab('pages/video/guide')
  await waitFor(() => expect(asked).toContain(API.common.cosSignUpload))
  expect(notices.loading).toBeUndefined()
  openTab(SEND)
  expect(notices.loading?.text).toBe('0%')
  answer()
  await waitFor(() => expect(routes()).toEqual([SEND, TAKE_GOODS]))
})

it('opens once with the list that another page has asked for', async () => {
  requestSendTab(2)
  await openPage(SEND)
  await see(BUNNY)
  await tap('选择视频')
  openTab('pages/home/index')
  openTab(SEND)
  await see('床头蘑菇灯 30 秒讲解')
})

it('sorts releases by commission in turn, and finds them by platform and text', async () => {
  await openPage(SEND)
  await tap('我的发布')
  await see(BUNNY)
  await tap('按佣金')
  await waitFor(() => expect(titles()[0]).toContain('曼谷四十度'))
  await tap('按佣金')
  await waitFor(() => expect(titles()[0]).toContain('雨后花园'))
  expect(titles()[1]).toContain('床头蘑菇灯')
  await tap('按佣金')
  await waitFor(() => expect(titles()[1]).toContain('雨后花园'))

  await userEvent.click(page().getByRole('button', { name: '搜索' }))
  await fill('视频介绍/标题', '兔子灯')
  await userEvent.click(page().getAllByRole('button', { name: '搜索' }).at(-1)!)
  await waitFor(() => expect(titles()).toHaveLength(1))
  await tap('Tiktok')
  await tap('Instagram')
  await see('没有数据哦～')
})

it('finds the releases of some days, those to come among them, until the days are taken away', async () => {
  demo().releases[0]!.submitted = Date.now()
  requestSendTab(2)
  await openPage(SEND)
  await see('雨后花园的味道')
  await tap('发布日期')
  const tapDay = async (day: number) => {
    const days = await waitFor(() => page().getAllByRole('gridcell'))
    await userEvent.click(days.find(({ textContent }) => textContent === String(day))!)
  }
  await tapDay(new Date().getDate())
  await userEvent.click(document.querySelector('.van-calendar .van-icon-arrow')!)
  await tapDay(1)
  await tap('确认')
  await waitFor(() => expect(titles()).toHaveLength(1))
  await see(BUNNY)
  await userEvent.click(page().getByRole('button', { name: '删除' }))
  await see('雨后花园的味道')
})

it.each([
  [
    BUNNY,
    '带货提示',
    'pages/send/releaseInformation/index',
    { videoPublishId: '88', shortVideoId: '300', platform: 'tiktok' },
  ],
  ['兔子灯 20 条', '带货提示', 'pages/video/matrix/information/index', { mixCutId: '695' }],
  ['兔子灯 20 条', '查看矩阵', 'pages/video/matrixList/index', { cutId: '695' }],
  [BUNNY, '发布详情', 'pages/send/list/detail/index', { vId: '88' }],
] as const)('leads from "%s" by "%s" to %s', async (title, entry, route, query) => {
  requestSendTab(2)
  await openPage(SEND)
  await choose(title, entry)
  expect(stack().at(-1)).toEqual({ route, query })
})

it('offers no selling tips for a video that sells nothing', async () => {
  requestSendTab(2)
  await openPage(SEND)
  const { getByRole, queryByText } = await card('早晨的第一缕香')
  await userEvent.click(getByRole('button', { name: '更多' }))
  await waitFor(() => expect(queryByText('发布详情')).toBeTruthy())
  expect([queryByText('带货提示'), queryByText('查看矩阵')]).toEqual([null, null])
})

it('keeps a release that the server refuses to delete', async () => {
  requestSendTab(2)
  await openPage(SEND)
  server.failNext(API.send.delete, { code: 500 })
  await choose(BUNNY, '删除')
  await see('删除视频')
  await tap('确定删除')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await choose(BUNNY, '删除')
  await tap('确定删除')
  await waitFor(() => expect(page().queryByText(BUNNY)).toBeNull())
})

it('lists nothing before the platforms are known, and asks for them again', async () => {
  requestSendTab(2)
  server.failNext(API.send.platformList, { code: 500 })
  await openPage(SEND)
  await tap('重试')
  await see(BUNNY)
})

it('lists releases while it asks for the platforms again, and leaves one that is no longer offered', async () => {
  setStorageValue(STORAGE.platforms, [
    { dictLabel: 'Tiktok', dictValue: 'tiktok' },
    { dictLabel: 'Gone', dictValue: 'gone' },
  ])
  const release = holdNext(API.send.platformList)
  await openPage('pages/send/list/index')
  await see(BUNNY)
  await tap('Gone')
  await see('没有数据哦～')
  release()
  await see(BUNNY)
})

it('shows the releases of the platform in its address, and leads to the tabs', async () => {
  await openPage('pages/send/list/index', { platform: 'youtube' })
  await see('一周深度体验')
  expect(page().getByRole('tab', { selected: true }).textContent).toContain('Youtube')
  await tap('Instagram')
  await see('未命名')
  userBack(1, 'user')
  expect(routes()).toEqual(['pages/home/index'])
  await openPage('pages/send/list/index')
  await see(BUNNY)
  await userEvent.click(page().getByRole('button', { name: '发布' }))
  expect(routes()).toEqual([SEND])
})

import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, stack } from '@/platform/pages'
import {
  beSignedIn,
  bodiesAt,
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
import { setEndInView } from '@tests/intersection'
import { demo, holdNext, loseAnswer, server, setOffline, signFiles } from '@tests/server'

const SHOTS = 'pages/video/matrix/setCamera/index'
const PERFUME = 702
const { updateShot, addShotVideo, shotList, addShot } = API.video.matrix

const task = () => demo().mixCutTasks.find(({ id }) => id === PERFUME)!
const openShots = () => openPage(SHOTS, { cutId: PERFUME })
const fields = () => page().getAllByPlaceholderText('请输入...') as HTMLTextAreaElement[]
async function menuOf(number: number) {
  const head = (await see(`镜头${number}`)).parentElement!
  await userEvent.click(head.querySelector('button')!)
}
const busy = '服务器繁忙，请稍后再试'

beforeEach(() => {
  beSignedIn()
  setEndInView(true)
})

/** As a task stands that comes from its accounts. */
function emptyTask() {
  const { shots } = task()
  shots.splice(0)
  return shots
}

it('gives a new task a shot, which is stored while it is written, and leads on to the voices', async () => {
  const shots = emptyTask()
  await openShots()
  await see('镜头1')
  expect(shots).toHaveLength(1)
  const isReady = () => page().getByText('下一步').closest('button')!.getAttribute('aria-disabled') !== 'true'
  expect(isReady()).toBe(false)
  await tap('下一步')
  expect(toastText()).toBe('')

  await fill('请输入...', '只有十一个字的一段文案')
  expect(isReady()).toBe(true)
  await tap('下一步')
  expect(toastText()).toBe('请至少输入12个字符')
  await userEvent.type(fields()[0]!, '。')
  await waitFor(() => expect(shots[0]!.shotText).toBe('只有十一个字的一段文案。'))
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([SHOTS, 'pages/video/matrix/setTimbre/index']))
  expect(task().record.step).toBe(3)
})

it('goes on only when the server has taken every shot, also an emptied text', async () => {
  await openShots()
  await see('镜头2')
  // What is written is also saved without a tap, sooner or later.
  for (let time = 0; time < 5; time++) server.failNext(updateShot, { code: 500 })
  // The accounts have texts of their own.
  await userEvent.clear(fields()[1]!)
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe(busy))
  expect(routes()).toEqual([SHOTS])
  server.world.faults.splice(0)
  expect(task().shots[1]!.shotText).toBeTruthy()
  setOffline(true)
  await tap('重试')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  const openTexts = () => userEvent.click(page().getAllByText('矩阵文案')[1]!)
  await openTexts()
  setOffline(false)
  await tap('重试')
  await waitFor(() => expect(task().shots[1]!.shotText).toBe(''))
  await waitFor(() => expect(page().queryByText('重试')).toBeNull())
  await openTexts()
  await waitFor(() => expect(routes()).toEqual([SHOTS, 'pages/video/matrix/setText/index']))
  expect(stack().at(-1)!.query).toEqual({ shotId: String(task().shots[1]!.id), cutId: String(PERFUME) })
})

it('goes on with a shot in which only one account has something to say', async () => {
  const [shot] = task().shots
  shot!.shotText = ''
  for (const text of shot!.mixCutShotTextList!.slice(1)) text.mixCutText = ''
  await openShots()
  await see('镜头2')
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([SHOTS, 'pages/video/matrix/setTimbre/index']))
})

it('sends what could not be saved when the page was left with the next visit', async () => {
  await openShots()
  await see('镜头2')
  setOffline(true)
  await userEvent.clear(fields()[0]!)
  await userEvent.type(fields()[0]!, '这段文案还没有到达服务器。')
  await openPage('pages/common/questons/index')
  setOffline(false)
  await openShots()
  await waitFor(() => expect(fields()[0]!.value).toBe('这段文案还没有到达服务器。'))
  await waitFor(() => expect(task().shots[0]!.shotText).toBe('这段文案还没有到达服务器。'))
})

it('takes five videos, counting those under way, each with a request of its own', async () => {
  failVideos()
  emptyTask()
  await openShots()
  await tap('点击添加视频')
  await see('常用素材')
  const [shot] = task().shots
  const path = addShotVideo(PERFUME, shot!.id)
  const sent = bodiesAt(path) as { mixCutShotStuffList: unknown[] }[]
  const tiles = page().getAllByRole('button', { pressed: false })
  const release = holdNext(path)
  for (let i = 0; i < 5; i++) await userEvent.click(tiles[i % tiles.length]!)
  await userEvent.click(tiles[0]!)
  expect(toastText()).toBe('仅支持选择5个视频')
  release()
  await waitFor(() => expect(shot!.mixCutShotStuffList).toHaveLength(5))
  expect(sent.map(({ mixCutShotStuffList }) => mixCutShotStuffList.length)).toEqual([1, 1, 1, 1, 1])
  for (const way of ['从相册选取', '素材库']) {
    await tap(way)
    expect(toastText()).toBe('仅支持选择5个视频')
  }
  expect(document.querySelector('input[type=file]')).toBeNull()
  expect(routes()).toEqual([SHOTS])
})

it('has a video once, though the answer was lost and the member picks it again', async () => {
  signFiles()
  emptyTask()
  await openShots()
  await tap('点击添加视频')
  await see('常用素材')
  const [shot] = task().shots
  const [tile] = page().getAllByRole('button', { pressed: false })
  loseAnswer(addShotVideo(PERFUME, shot!.id))
  server.failNext(shotList(PERFUME), { code: 500 })
  await userEvent.click(tile!)
  await waitFor(() => expect(toastText()).toBe(busy))
  await waitFor(() => expect(tile!.getAttribute('aria-pressed')).toBe('false'))
  await userEvent.click(tile!)
  await waitFor(() => expect(page().getAllByRole('button', { pressed: true })).toHaveLength(1))
  await waitFor(() => expect(page().queryByText('点击添加视频')).toBeNull())
  expect(shot!.mixCutShotStuffList).toHaveLength(1)
})

it('adds a video of the phone, and shows none that the server has refused', async () => {
  failVideos()
  emptyTask()
  await openShots()
  await tap('点击添加视频')
  server.failNext(addShotVideo(PERFUME, task().shots[0]!.id), { code: 500 })
  await tap('从相册选取')
  await pickFile('video', 'lamp.mp4')
  await waitFor(() => expect(toastText()).toBe(busy))
  await tap('点击添加视频')
  await tap('从相册选取')
  await pickFile('video', 'lamp.mp4')
  await waitFor(() => expect(page().queryByText('点击添加视频')).toBeNull())
  expect(task().shots[0]!.mixCutShotStuffList).toHaveLength(1)
})

it('shows what was picked elsewhere, and takes no more where that is too much', async () => {
  await openShots()
  await menuOf(2)
  await tap('添加视频')
  await tap('素材库')
  await waitFor(() => expect(routes()).toEqual([SHOTS, 'pages/my/materialLibrary/index']))
  const shot = task().shots[1]!
  const query = {
    type: '0',
    number: '4',
    cutId: String(PERFUME),
    shotId: String(shot.id),
    pageUrl: 'setCamera',
  }
  expect(stack().at(-1)!.query).toEqual(query)
  for (let n = 0; n < 5; n++) shot.mixCutShotStuffList!.push({ url: `${n}.mp4`, fileName: `新素材${n}` })
  back()
  await see('新素材0')
  await menuOf(2)
  await tap('添加视频')
  expect(toastText()).toBe('仅支持选择5个视频')
})

it('shows no shot that another phone has deleted', async () => {
  await openShots()
  await see('镜头2')
  task().shots.shift()
  await menuOf(1)
  await tap('删除镜头')
  await waitFor(() => expect(toastText()).toMatch(/不存在/))
  await waitFor(() => expect(page().queryByText('镜头2')).toBeNull())
})

it('has up to ten shots, and deletes one at once', async () => {
  await openShots()
  await see('镜头2')
  const [first] = task().shots
  await menuOf(1)
  await tap('删除镜头')
  await waitFor(() => expect(toastText()).toBe('删除成功'))
  expect(task().shots).not.toContain(first)
  expect(page().queryByText('镜头2')).toBeNull()
  for (let i = 2; i <= 4; i++) {
    await tap('添加镜头')
    await waitFor(() => expect(task().shots).toHaveLength(i))
    await waitFor(() => expect(page().queryAllByLabelText('更多').length).toBe(i))
  }
  const adding = bodiesAt(addShot(PERFUME))
  while (task().shots.length < 10) task().shots.push({ id: 1000 + task().shots.length, shotTime: 5 })
  await openShots()
  await tap('添加镜头')
  expect(adding).toEqual([])
})

it('has the text of a shot written by AI', async () => {
  emptyTask()
  await openShots()
  await tap('AI生成')
  await tap('确定')
  expect(toastText()).toBe('请输入引导信息')
  await tap('AI生成')
  await fill('请输入引导信息', '夏天的香水')
  server.failNext(API.video.text.aiText, { code: 500 })
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe(busy))
  expect(fields()[0]!.value).toBe('')
  await tap('AI生成')
  await tap('确定')
  await waitFor(() => expect(fields()[0]!.value).toContain('夏天的香水'))
  await waitFor(() =>
    expect(task().shots[0]).toMatchObject({ shotPrompt: '夏天的香水', shotText: fields()[0]!.value }),
  )
})

it('leads back to earlier steps in its own place, and tries again when nothing came', async () => {
  server.failNext(shotList(PERFUME), { code: 500 })
  await openShots()
  await tap('重试')
  await see('镜头2')
  await tap('选择音色')
  expect(routes()).toEqual([SHOTS])
  await tap('选择账号')
  await waitFor(() => expect(routes()).toEqual(['pages/video/matrix/accounts/index']))
})

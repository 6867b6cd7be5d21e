import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { call } from '../tests/call'
import { demo, server } from '../tests/server'
import type {
  LearningSummary,
  MatrixTask,
  MatrixTaskProgress,
  MatrixTaskShot,
  ParseProgress,
} from '../src/types/learningMatrix'
import { MixType, type MatrixTaskRow, type MatrixVideo, type PlatformAccountGroup } from '../src/types/matrix'
import { OrderType, PayType, REMAKE_CHARGE, type OrderInfo } from '../src/types/order'
import { placeDemoOrders } from './orders'

const { other, setCamera } = API.video.learningMatrix

const data = async <T>(path: string, body?: object) => (await call<T>(path, body)).data!
const isTaken = async (path: string, body: object = {}) => (await call(path, body)).code === 0

beforeEach(() => wait(0))

const wait = (seconds: number) =>
  void vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + seconds * 1000 })

const task = (id: number) => data<MatrixTask>(other.detail(id), {})
const statusOf = async (id: number) =>
  (await data<MatrixTaskRow[]>(`${API.video.matrix.list}?pageSize=50`)).find((row) => row.id === id)?.status

/** A task with three accounts. */
async function newTask(): Promise<number> {
  const id = await data<number>(other.add, { sourceVideoLanguageId: 'zh-CN' })
  expect(await isTaken(other.updatePublish, { id, step: 2, publishType: 1 })).toBe(false)
  expect(await isTaken(other.updatePublish, { id, step: 2, publishType: 1, productId: 5001 })).toBe(true)
  const groups = await data<PlatformAccountGroup[]>(other.accounts(id))
  expect(groups.map(({ platform }) => platform)).toEqual(['tiktok', 'youtube', 'instagram'])
  const chooseAccountIdList = [{ id: 601 }, { id: 602 }, { id: 608 }]
  expect(await isTaken(other.saveAccount(id), { chooseAccountIdList, step: 3 })).toBe(true)
  return id
}

const hand = (id: number, source: object) => isTaken(other.updateShot, { id, step: 3, ...source })
const link = (name: string) => ({ sourceVideoType: 2, sourceVideoLink: `https://videos.example/${name}` })

it('takes a source apart in a few seconds, for the accounts that were chosen before', async () => {
  const id = await newTask()
  expect(await hand(id, { sourceVideoType: 2, sourceVideoLink: 'no link' })).toBe(false)
  expect(await hand(id, { ...link('hit'), expertShotCount: '3', sceneType: '2' })).toBe(true)
  const rate = () => data<ParseProgress>(other.getProgress(id), {})
  expect([await rate(), await statusOf(id)]).toEqual([0, '10'])
  expect(await isTaken(other.saveAccount(id), { chooseAccountIdList: [{ id: 606 }] })).toBe(false)
  wait(5)
  expect(await rate()).toBe(62)
  wait(5)
  expect([await rate(), await statusOf(id)]).toEqual([100, '8'])

  const { matrixTaskShotList: shots = [], ...record } = await task(id)
  expect(record).toMatchObject({ sourceVideoParseStatus: 3, allowUpdateOneAndTwo: false, title: '' })
  expect(shots).toHaveLength(3)
  expect(shots[0]?.matrixTaskShotTextList?.map((text) => text.accountLanguageName)).toEqual([
    ...['英语', '英语', '法语'],
  ])
  expect(shots[1]?.waitConfirmPicList).toHaveLength(2)
})

it.each([
  ['a link that cannot be followed', link('fail'), { sourceVideoLinkErrorInfo: '该链接的视频无法下载' }],
  ['a text that fails', { sourceVideoType: 3, splitText: '失败' }, { sourceVideoParseStatus: 4 }],
  [
    'a silent source',
    { ...link('silent'), shotSplitConfig: 2 },
    { splitResult: 1, sourceVideoParseStatus: 3 },
  ],
])('tells what became of %s', async (_, source, found) => {
  const id = await newTask()
  await hand(id, source)
  wait(9)
  expect(await task(id)).toMatchObject(found)
})

it('keeps what the member changes in shots, but not what only the server knows', async () => {
  const record = await task(684)
  const [shot] = record.matrixTaskShotList as [MatrixTaskShot]
  shot.replaceImg = 'mug.png'
  await call(setCamera.update, { ...record, step: 4, status: '5', sourceVideoParseStatus: 1 })
  await call(setCamera.aiPeople, { id: shot.id, startAiPeople: 1 })
  const again = { id: shot.id, matrixTaskId: 684, reGeneratorIndex: 0, resubmitPrompt: '更亮' }
  const picture = await data<string>(setCamera.resubmitShot, again)
  expect(await isTaken(setCamera.resubmitShot, { ...again, resubmitPrompt: 'fail' })).toBe(false)
  const { step, status, sourceVideoParseStatus, matrixTaskShotList } = await task(684)
  expect({ step, status, sourceVideoParseStatus }).toEqual({
    step: 4,
    status: '8',
    sourceVideoParseStatus: 3,
  })
  expect(matrixTaskShotList?.[0]).toMatchObject({
    startAiPeople: 1,
    replaceImg: 'mug.png',
    waitConfirmPicList: [{ replacePic: picture }],
  })
})

it('makes the videos of a submitted task account by account, and publishes them once they are paid', async () => {
  const order = { orderType: OrderType.learningMatrix, mixCutId: 680 }
  const price = await data<OrderInfo>(API.common.calcPrice, order)
  expect(price.orderDetails?.map(({ chargeType }) => chargeType)).toEqual([REMAKE_CHARGE, REMAKE_CHARGE])
  expect([await isTaken(other.submit(680)), await isTaken(other.submit(680))]).toEqual([true, false])
  expect(await isTaken(other.updatePublish, { id: 680, step: 5 })).toBe(false)

  const info = () => data<LearningSummary>(other.matrixDetail(680))
  const states = async () =>
    (await info()).matrixTaskAccountList.map(({ status, rate }) => `${status} ${rate}`)
  const [first] = (await info()).matrixTaskAccountList
  expect(await data<MatrixTaskProgress>(other.progress(first!.id))).toEqual({ status: 1, progress: 0 })
  wait(7)
  expect(await states()).toEqual(['2 0', '1 40', '1 0'])
  wait(60)
  expect(await states()).toEqual(['2 0', '3 -1', '2 0'])
  expect(await statusOf(680)).toBe('4')

  const accounts = (await task(680)).matrixTaskAccountList
  const request = { id: 680, configStatus: 1, configType: 1, publishTimeConfig: 2, publishTarget: 1 }
  const publish = () => isTaken(other.publishNew, { ...request, matrixTaskAccountList: accounts })
  expect(await publish()).toBe(false)
  const orderNo = async () => (await data<OrderInfo>(API.common.calcPrice, order)).orderNo!
  await call(API.common.cancelPay(await orderNo()), {})
  expect(await isTaken(other.submit(680))).toBe(true)
  expect(await isTaken(API.common.pay(await orderNo(), PayType.beans))).toBe(true)
  expect([await statusOf(680), await publish(), await publish()]).toEqual(['5', true, false])
  wait(10)
  expect(await statusOf(680)).toBe('6')
  const videos = await data<MatrixVideo[]>(other.matrixList(680))
  expect(videos.map(({ publishStatus }) => publishStatus)).toEqual([4, undefined, 4])
})

it('has demo tasks that stay as they are', async () => {
  placeDemoOrders(server.world)
  const seeded = demo().learningTasks.map(({ id, record }) => ({ id, status: record.status }))
  const rows = await data<MatrixTaskRow[]>(`${API.video.matrix.list}?pageSize=50`)
  const learning = rows.filter(({ mixType }) => mixType === MixType.learning)
  expect(seeded.length).toBeGreaterThan(10)
  expect(learning).toMatchObject(seeded)
})

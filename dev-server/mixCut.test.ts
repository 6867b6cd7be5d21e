import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { call } from '../tests/call'
import { demo } from '../tests/server'
import {
  ConfigStatus,
  type MatrixAccountGroup,
  type MatrixTaskRow,
  type MatrixVideo,
  type PlatformAccountGroup,
} from '../src/types/matrix'
import { MixCutStep, type MixCutShot, type MixCutShotText } from '../src/types/mixCut'
import { LENGTH_CHARGE, OrderType, PayType, type OrderInfo } from '../src/types/order'
import { MakingType } from '../src/types/video'
import { MATRIX_RELEASE, type VideoPublishSellDetail } from '../src/types/videoPublish'
import { startMatrixJob } from './matrixVideos'
import { manyAccounts } from './seed/accounts'
import { timeText } from './seed/text'

const { matrix } = API.video

const data = async <T>(path: string, body?: object) => (await call<T>(path, body)).data!
const isGot = async (path: string) => (await call(path)).code === 0
const isTaken = async (path: string, body: object) => (await call(path, body)).code === 0

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))

const MUSHROOM_LAMP = 5001
const MASTER = 601
const FOLLOWER = 602
const EXPIRED = 605
const FRENCH = 608

/** A task that sells a lamp. */
async function newTask(): Promise<number> {
  const id = await data<number>(matrix.add, {})
  const goods = { id, step: MixCutStep.goods, publishType: 1, configStatus: ConfigStatus.open }
  expect(await isTaken(matrix.updatePublish, goods)).toBe(false)
  expect(await isTaken(matrix.updatePublish, { ...goods, productPublishId: MUSHROOM_LAMP })).toBe(true)
  return id
}

const choose = (id: number, accounts: number[]) =>
  isTaken(matrix.saveAccount(id), { chooseAccountIdList: accounts.map((account) => ({ id: account })) })

it('offers the accounts that can publish the product, and keeps the choice', async () => {
  const id = await newTask()
  expect([await choose(id, []), await choose(id, [MASTER, EXPIRED])]).toEqual([false, false])
  expect(await choose(id, [FOLLOWER, FRENCH])).toBe(true)
  const groups = await data<PlatformAccountGroup[]>(matrix.accounts(id))
  expect(groups.map(({ platform }) => platform)).toEqual(['tiktok', 'youtube', 'instagram'])
  const [master] = groups[0]!.shortVideoAccountList!
  expect(master).toMatchObject({ id: MASTER, choose: false, childList: [{ id: FOLLOWER, choose: true }] })
})

it('takes ten shots with five materials each, and a text of every account in its language', async () => {
  const id = await newTask()
  await choose(id, [MASTER, FRENCH])
  for (let n = 0; n < 10; n++) await call(matrix.addShot(id), {})
  expect(await isTaken(matrix.addShot(id), {})).toBe(false)
  const [shot, ...others] = await data<MixCutShot[]>(matrix.shotList(id))
  expect(others).toHaveLength(9)

  const stuff = (count: number) => ({ mixCutShotStuffList: Array(count).fill({ url: 'a.mp4' }) })
  expect(await isTaken(matrix.addShotVideo(id, shot!.id), stuff(4))).toBe(true)
  expect(await isTaken(matrix.addShotVideo(id, shot!.id), stuff(2))).toBe(false)

  const texts = await data<MixCutShotText[]>(matrix.textList(shot!.id), {})
  expect(texts.map(({ languageName }) => languageName)).toEqual(['英语', '法语'])
  const written = texts.map((text) => ({ ...text, mixCutText: 'Une petite lampe' }))
  expect(await isTaken(matrix.addText(shot!.id), { mixCutShotTextList: texts })).toBe(false)
  expect(await isTaken(matrix.addText(shot!.id), { mixCutShotTextList: written })).toBe(true)

  await call(matrix.updateShot, { ...shot, shotTime: 12, mixCutShotTextList: [], mixCutShotStuffList: [] })
  const [saved] = await data<MixCutShot[]>(matrix.shotList(id))
  expect(saved).toMatchObject({ shotTime: 12, mixCutShotTextList: written, ...stuff(4) })
})

it('asks the price of what the task is now, takes it once, and changes nothing any more', async () => {
  const id = await newTask()
  const order = { orderType: OrderType.mixCut, mixCutId: id }
  expect(await isTaken(API.common.calcPrice, order)).toBe(false)
  await choose(id, [MASTER, FOLLOWER, FRENCH])
  await call(matrix.addShot(id), {})
  const voice = { id, step: MixCutStep.voice, timbreMaking: MakingType.library, name: '夏天' }
  expect(await isTaken(matrix.update, { ...voice, timbreIds: '504' })).toBe(false)
  expect(await isTaken(matrix.update, { ...voice, timbreIds: '504,503' })).toBe(true)

  const price = await data<OrderInfo>(API.common.calcPrice, order)
  expect(price).toMatchObject({
    timbreName: '',
    chooseTimbreName: expect.stringMatching(/^米娅,麦克斯/) as string,
  })
  // Pages show no lines but these.
  expect(price.orderDetails).toMatchObject([
    { chargeType: LENGTH_CHARGE, priceDesc: 'tiktok 2 条 × 5 秒 · 200 豆' },
    { chargeType: LENGTH_CHARGE, priceDesc: 'instagram 1 条 × 5 秒 · 100 豆' },
  ])
  const before = await data<OrderInfo>(API.common.saveOrder, order)
  expect(await data<OrderInfo>(API.common.calcPrice, order)).toMatchObject({
    exitsOrder: true,
    orderNo: before.orderNo,
  })

  await choose(id, [MASTER])
  expect(await isTaken(API.common.pay(before.orderNo!, PayType.beans), {})).toBe(false)
  const { orderNo, aiOrder } = await data<OrderInfo>(API.common.saveOrder, order)
  expect(aiOrder?.shouldBalancePrice).toBe(100)
  expect(await isTaken(API.common.pay(orderNo!, PayType.beans), {})).toBe(true)
  expect(await isTaken(API.common.saveOrder, order)).toBe(false)
  expect(await choose(id, [FOLLOWER])).toBe(false)
  expect(demo().wallet.digitalCoinBalance).toBe(5000 - 100)
  const [row] = await data<MatrixTaskRow[]>(matrix.list)
  expect(row).toMatchObject({ id, name: '夏天', status: '1', videoLanguage: '英语' })
})

const AN_HOUR = 3_600_000

it('makes the videos of a paid task one by one, loses one, and publishes each once', async () => {
  const [task] = demo().mixCutTasks.filter(({ record }) => record.status === '4')
  const { id } = task!
  const { orderNo } = await data<OrderInfo>(API.common.saveOrder, {
    orderType: OrderType.mixCut,
    mixCutId: id,
  })
  await call(API.common.pay(orderNo!, PayType.beans), {})
  const videos = () => data<MatrixVideo[]>(matrix.matrixList(id))
  const states = async () => (await videos()).map(({ status, publishStatus }) => [status, publishStatus])
  const status = async () => (await data<MatrixTaskRow[]>(matrix.list)).find((row) => row.id === id)?.status
  expect(await videos()).toMatchObject([{ status: '1', rate: 0 }, { status: '0' }, { status: '0' }])

  vi.setSystemTime(Date.now() + 6000)
  expect(await videos()).toMatchObject([
    { status: '2', showPublishButton: true },
    { status: '1', rate: 20 },
    {},
  ])
  expect(await status()).toBe('1')
  vi.setSystemTime(Date.now() + 60_000)
  expect(await states()).toEqual([
    ['2', 1],
    ['3', undefined],
    ['2', 1],
  ])
  expect(await status()).toBe('5')

  const [first, , last] = await videos()
  expect(await isGot(matrix.matrixListPub(first!.shortVideoPublishPlatformId!))).toBe(true)
  expect(await isGot(matrix.matrixListPub(first!.shortVideoPublishPlatformId!))).toBe(false)
  const publishTime = timeText(new Date(Date.now() + AN_HOUR))
  const accounts = await data<MatrixAccountGroup[]>(matrix.chooseAccount(id))
  const request = {
    id,
    configStatus: ConfigStatus.done,
    publishTarget: 1,
    taskType: 2,
    publishTime,
    mixCutAccountList: accounts.flatMap(({ mixCutAccountList }) => mixCutAccountList),
  }
  expect([await isTaken(matrix.updateNew, request), await isTaken(matrix.updateNew, request)]).toEqual([
    true,
    false,
  ])
  expect(await status()).toBe('7')
  vi.setSystemTime(Date.now() + AN_HOUR / 2)
  expect(await states()).toEqual([
    ['2', 4],
    ['3', undefined],
    ['2', 3],
  ])
  vi.setSystemTime(Date.now() + AN_HOUR)
  expect(await status()).toBe('6')

  const [release] = demo().releases
  expect(release).toMatchObject({ type: MATRIX_RELEASE, videoId: id })
  expect(release!.publications.map((one) => one.id)).toEqual([
    first!.shortVideoPublishPlatformId,
    last!.shortVideoPublishPlatformId,
  ])
})

it('makes sixty videos within a minute', async () => {
  demo().accounts = manyAccounts(60)
  const id = await newTask()
  expect(
    await choose(
      id,
      demo().accounts.map((account) => account.id),
    ),
  ).toBe(true)
  const task = demo().mixCutTasks[0]!
  startMatrixJob(task)
  vi.setSystemTime(Date.now() + 60_000)
  const videos = await data<MatrixVideo[]>(matrix.generatorList(id))
  expect(new Set(videos.map((video) => video.id)).size).toBe(59)
})

it('shares the sales of a task among its videos', async () => {
  const videos = await data<MatrixVideo[]>(matrix.matrixList(695))
  const sales = videos.map(({ shortVideoPublishPlatformId: id }) =>
    data<VideoPublishSellDetail>(`${API.send.sellDetail}?videoPublishId=${id}`),
  )
  const profits = (await Promise.all(sales)).map(({ profit }) => profit!)
  expect(videos.map(({ accumulatedProfit }) => accumulatedProfit)).toEqual(profits)
  const release = demo().releases.find(({ videoId }) => videoId === 695)!
  const { profit } = await data<VideoPublishSellDetail>(`${API.send.sellDetail}?videoPublishId=${release.id}`)
  expect(profits.reduce((sum, one) => sum + one, 0)).toBeCloseTo(profit!)
})

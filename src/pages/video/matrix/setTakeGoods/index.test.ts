import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { back, open } from '@/platform/pages'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { MatrixTaskStatus } from '@/types/matrix'
import { PublishType } from '@/types/publication'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, loseAnswer, server } from '@tests/server'

const BEFORE = 'pages/common/questons/index'
const GOODS = 'pages/video/matrix/setTakeGoods/index'
const ACCOUNTS = 'pages/video/matrix/accounts/index'
const PICKER = 'pages/common/publishSelectGoods/index'
const EARBUDS = 5004

/** Has its goods, and nothing else yet. */
const SAVED = 692
const NEW = 1
const task = (id: number) => demo().mixCutTasks.find((one) => one.id === id)

beforeEach(async () => {
  beSignedIn()
  setStorageValue(STORAGE.verifyStatus, 0)
  const record = { status: MatrixTaskStatus.making }
  demo().mixCutTasks.push({ id: NEW, name: { zh: '', en: '' }, accounts: [], shots: [], videos: [], record })
  await openPage(BEFORE)
})

async function openGoods(cutId: number) {
  open(GOODS, { cutId })
  await see('带货视频')
}

const next = () => page().getByText('下一步').closest('button')!
const canGoOn = () => next().getAttribute('aria-disabled') !== 'true'
const leave = async () => userEvent.click(page().getByLabelText('返回'))

async function pickEarbuds() {
  await tap('点击添加选品')
  await userEvent.click(await page().findByRole('checkbox', { name: /耳机/ }))
  await tap('添加')
  await see(/耳机/)
}

it('goes on with the product that was picked, and finds it again when the bar of steps leads back', async () => {
  const saves = bodiesAt(API.video.matrix.updatePublish)
  await openGoods(SAVED)
  expect(canGoOn()).toBe(false)
  await tap('下一步')
  expect([routes().at(-1), toastText(), saves]).toEqual([GOODS, '', []])

  await pickEarbuds()
  expect(getStorageValue(STORAGE.post)).toBe('')
  server.failNext(API.video.matrix.updatePublish, { code: 6021 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([BEFORE, GOODS, ACCOUNTS]))
  const publishType = PublishType.selling
  expect(saves.at(-1)).toEqual({
    id: SAVED,
    step: 1,
    publishType,
    configStatus: 2,
    productPublishId: EARBUDS,
  })
  back()
  await see(/耳机/)
  expect(canGoOn()).toBe(true)

  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(ACCOUNTS))
  await tap('发布目标')
  await see(/耳机/)
  expect([routes(), canGoOn()]).toEqual([[BEFORE, GOODS], true])
  // On this step the bar leads nowhere.
  await tap('发布目标')
  await tap('选择账号')
  expect(routes()).toEqual([BEFORE, GOODS])
})

it('needs no product to draw visitors, and gives up the one that was picked', async () => {
  const saves = bodiesAt(API.video.matrix.updatePublish)
  await openGoods(NEW)
  await tap('带货视频')
  await pickEarbuds()
  await tap('引流视频')
  await tap('带货视频')
  await see('点击添加选品')
  await pickEarbuds()
  await userEvent.click(page().getByLabelText('删除'))
  await see('点击添加选品')
  await tap('引流视频')
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(ACCOUNTS))
  expect(saves).toEqual([{ id: NEW, step: 1, publishType: PublishType.traffic, configStatus: 2 }])
})

it('leaves what another phone has chosen meanwhile, where nothing was chosen here', async () => {
  const { record } = task(NEW)!
  record.publishType = PublishType.traffic
  await openGoods(NEW)
  Object.assign(record, { publishType: PublishType.selling, productPublishId: EARBUDS })
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(ACCOUNTS))
  expect(record).toMatchObject({ publishType: PublishType.selling, productPublishId: EARBUDS })
})

it('takes a product for this task only, also into an older copy of the step', async () => {
  setStorageValue(STORAGE.post, { cutId: String(NEW), selectProduct: { productId: 1, title: '旧商品' } })
  await openGoods(NEW)
  open(GOODS, { cutId: NEW })
  await tap('带货视频')
  await tap('点击添加选品')
  await waitFor(() => expect(routes().at(-1)).toBe(PICKER))
  const draft = getStorageValue(STORAGE.post) as object
  setStorageValue(STORAGE.post, { ...draft, selectProduct: { productId: 2, title: '新商品' } })
  back(2)
  await see('新商品')
  expect(page().queryByText('旧商品')).toBeNull()
  open(BEFORE)
  setStorageValue(STORAGE.post, { cutId: String(SAVED), selectProduct: { productId: 3, title: '别的商品' } })
  back()
  await see('新商品')
})

it.each([
  ['deletes a new task without a choice', NEW, [], undefined],
  ['deletes a new task that is not to be saved', NEW, ['引流视频', '@back', '直接退出'], undefined],
  ['saves a new task', NEW, ['引流视频', '@back', '保存'], PublishType.traffic],
  ['keeps a task that was saved before', SAVED, [], PublishType.selling],
  ['keeps it without the changes', SAVED, ['引流视频', '@back', '直接退出'], PublishType.selling],
])('when left %s', async (_, id, taps, publishType) => {
  await openGoods(id)
  for (const text of taps) await (text === '@back' ? leave() : tap(text))
  if (!taps.length) await leave()
  await waitFor(() => expect(routes()).toEqual([BEFORE]))
  expect(task(id)?.record.publishType).toBe(publishType)
  expect(task(id) !== undefined).toBe(publishType !== undefined)
})

it('keeps a task that another tab has gone on with', async () => {
  await openGoods(NEW)
  task(NEW)!.record.publishType = PublishType.traffic
  await leave()
  await waitFor(() => expect(routes()).toEqual([BEFORE]))
  expect(task(NEW)).toBeDefined()
})

it.each([
  ['its deletion is not answered', () => loseAnswer(API.video.matrix.deleteMatrix(NEW))],
  ['another phone has deleted it', () => void (demo().mixCutTasks = [])],
])('leaves a task that is gone, where %s', async (_, prepare) => {
  await openGoods(NEW)
  prepare()
  await leave()
  await waitFor(() => expect(routes()).toEqual([BEFORE]))
  expect(task(NEW)).toBeUndefined()
})

it('holds nobody back where the server does not delete the task', async () => {
  await openGoods(NEW)
  server.failNext(API.video.matrix.deleteMatrix(NEW), { code: 500 })
  await leave()
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([BEFORE, GOODS])
  await leave()
  await waitFor(() => expect(routes()).toEqual([BEFORE]))
})

import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { back, open } from '@/platform/pages'
import { setStorageValue } from '@/platform/storage'
import { MatrixTaskStatus } from '@/types/matrix'
import { PublishType } from '@/types/publication'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { holdNext, learningTask, server } from '@tests/server'

const BEFORE = 'pages/common/questons/index'
const GOODS = 'pages/video/learningMatrix/setTakeGoods/index'
const ACCOUNTS = 'pages/video/learningMatrix/accounts/index'
const EARBUDS = 5004

const { deleteMatrix, detail, learningProductMylist, updatePublish } = API.video.learningMatrix.other
const NEW = 689
/** Its product was saved. */
const SAVED = 688
const HANDED_IN = 699

beforeEach(async () => {
  beSignedIn()
  setStorageValue(STORAGE.verifyStatus, 0)
  await openPage(BEFORE)
})

async function openGoods(cutId: number) {
  open(GOODS, { cutId })
  await see('带货视频')
}

const leave = async () => userEvent.click(page().getByLabelText('返回'))

it('saves the product that was picked among those of the member, and goes on to the accounts', async () => {
  const saves = bodiesAt(updatePublish)
  const lists = bodiesAt(learningProductMylist)
  await openGoods(SAVED)
  await tap('下一步')
  expect([routes().at(-1), saves, toastText()]).toEqual([GOODS, [], '请选择商品'])

  await tap('点击添加选品')
  await userEvent.click(await page().findByRole('checkbox', { name: /耳机/ }))
  expect(lists).toEqual([{ pageNum: 1, pageSize: 10, saleSort: 2, profitSort: 2 }])
  await tap('添加')
  await see(/耳机/)
  server.failNext(updatePublish, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes().at(-1)).toBe(GOODS)
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([BEFORE, GOODS, ACCOUNTS]))
  expect(saves.at(-1)).toEqual({ id: SAVED, step: 2, publishType: PublishType.selling, productId: EARBUDS })
})

it('goes on at once with videos that only draw visitors', async () => {
  const saves = bodiesAt(updatePublish)
  await openGoods(NEW)
  await tap('引流视频')
  await waitFor(() => expect(routes()).toEqual([BEFORE, GOODS, ACCOUNTS]))
  expect(saves).toEqual([{ id: NEW, step: 2, publishType: PublishType.traffic }])
  back()
  await leave()
  await waitFor(() => expect(routes()).toEqual([BEFORE]))
  expect(learningTask(NEW)?.record.publishType).toBe(PublishType.traffic)
})

it('leaves what another phone has chosen meanwhile, where nothing was chosen here', async () => {
  const { record } = learningTask(NEW)
  record.publishType = PublishType.traffic
  await openGoods(NEW)
  Object.assign(record, { publishType: PublishType.selling, productId: EARBUDS })
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(ACCOUNTS))
  expect(record).toMatchObject({ publishType: PublishType.selling, productId: EARBUDS })
})

it('leads on without a save once the source was handed in, but not before that is known', async () => {
  const saves = bodiesAt(updatePublish)
  const release = holdNext(detail(HANDED_IN))
  open(GOODS, { cutId: HANDED_IN })
  await see('设置发布类型')
  expect(page().queryByText('下一步')).toBeNull()
  release()
  await see(/不能再修改/)
  expect(page().queryByText('引流视频')).toBeNull()
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([BEFORE, GOODS, ACCOUNTS]))
  expect([saves, learningTask(HANDED_IN)?.record.status]).toEqual([[], MatrixTaskStatus.parsing])
})

it('deletes a task that was never saved when it is left', async () => {
  const deletions = bodiesAt(deleteMatrix(NEW))
  await openGoods(NEW)
  await leave()
  await waitFor(() => expect(routes()).toEqual([BEFORE]))
  expect([deletions.length, learningTask(NEW)]).toEqual([1, undefined])
})

import { beforeEach, expect, it } from 'vitest'
import { STORAGE } from '@/config/storage'
import { userBack } from '@/platform/pages/start'
import { setStorageValue } from '@/platform/storage'
import { MatrixTaskStatus } from '@/types/matrix'
import { walletOf } from '../../../../../dev-server/ledger'
import { findMember } from '../../../../../dev-server/world'
import { openPage, page, routes, see, signInAs, tap, waitFor } from '../../../../../tests/app'
import { loseAnswer, server } from '../../../../../tests/server'

const REVIEW = 'pages/video/matrix/lists/index'
const LAMP = 697
const HISTORY = ['pages/video/index']

const member = () => findMember(server.world, 'emma')!
const lamp = () => member().mixCutTasks.find(({ id }) => id === LAMP)
const beans = () => walletOf(member()).digitalCoinBalance

beforeEach(() => signInAs('emma'))

it('names the beans before it takes them, unless the member wants no more questions', async () => {
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  await tap('确认')
  await see(/^本次制作需要消费\d+智慧豆$/)
  await tap('以后每次确认，不再提示')
  await waitFor(() => expect(routes()).toEqual(HISTORY))
  expect(lamp()!.record.status).toBe(MatrixTaskStatus.generating)
  expect(member().detail.orderCoinTips).toBe(1)
})

it('takes the beans once though the answer is lost', async () => {
  setStorageValue(STORAGE.orderCoinTips, 1)
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  const had = beans()
  const { fetch } = server
  server.fetch = (request) => {
    const { pathname } = new URL(request.url)
    if (/order\/pay\/[^/]+\/4$/.test(pathname)) loseAnswer(pathname)
    return fetch(request)
  }
  await tap('确认')
  // The payment page finds out what became of it.
  await waitFor(() => expect(routes().at(-1)).toBe('pages/common/pay/index'))
  await see(/支付成功/)
  expect(lamp()!.record.status).toBe(MatrixTaskStatus.generating)
  expect(had - beans()).toBe(server.world.orders.at(-1)?.price.shouldBalancePrice)
})

it.each([
  ['不保留', undefined],
  ['保留', MatrixTaskStatus.unpaid],
])('asks about the task before it is left: %s', async (answer, status) => {
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  userBack()
  await tap(answer)
  await waitFor(() => expect(routes()).toEqual(HISTORY))
  expect(lamp()?.record.status).toBe(status)
})

it('orders nothing before the price has been seen', async () => {
  server.failNext('/digital/order/price', { code: 500 })
  await openPage(REVIEW, { cutId: LAMP })
  await tap('重试')
  await see('参与账号')
  expect(page().queryByText(/本次制作需要消费/)).toBeNull()
})

import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { open, stack } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { setStorageValue } from '@/platform/storage'
import { OrderStatus, type SampleOrder } from '@/types/sale'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, waitFor } from '@tests/app'
import { server } from '@tests/server'

const SAMPLES = 'pages/product/sampleOrder/index'
const STORE = 'pages/product/index'
const MESSAGES = 'pages/message/index'

beforeEach(() => {
  beSignedIn()
  setStorageValue(STORAGE.verifyStatus, 0)
})

it('lists the samples by their state, and opens one', async () => {
  const bodies = bodiesAt(API.product.myOrderList)
  await openPage(SAMPLES)
  await see(/香薰/)
  await userEvent.click(page().getByRole('tab', { name: '已发货' }))
  await see(/蘑菇/)
  expect(bodies).toEqual([
    { isSample: '1', orderStatus: null, pageNum: 1, pageSize: 10 },
    { isSample: '1', orderStatus: '3', pageNum: 1, pageSize: 10 },
  ])
  await tap(/蘑菇/)
  expect(stack().at(-1)).toEqual({ route: 'pages/order/detail/index', query: { p: 'order', no: 'QS70007' } })
})

it.each([
  [OrderStatus.unpaid, false, false],
  [OrderStatus.awaitingShipment, true, false],
  [OrderStatus.shipped, true, true],
  [OrderStatus.cancelled, false, true],
])('of state %s names it: %s, and has a parcel: %s', async (orderStatus, isNamed, hasParcel) => {
  const order: SampleOrder = { orderNo: 'Q1', orderStatus, orderDetails: [] }
  server.failNext(API.product.myOrderList, { data: [order] })
  await openPage(SAMPLES)
  const card = await page().findByRole('article')
  expect(/待发货|已发货/.test(card.textContent)).toBe(isNamed)
  expect(card.textContent.includes('物流单号')).toBe(hasParcel)
})

describe('the way back', () => {
  const top = () => stack().at(-1)

  it('leads to a new store where there is none', async () => {
    await openPage(MESSAGES)
    open(SAMPLES)
    await see('全部')
    await userEvent.click(page().getByLabelText('返回'))
    expect(routes()).toEqual([MESSAGES, STORE])
    expect(top()?.query).toEqual({ isSample: '1' })
  })

  it('leads to the hall of the nearest store, which goes on as it was where it shows that', async () => {
    const bodies = bodiesAt(API.product.commonList)
    await openPage(STORE)
    await tap('按销量')
    open('pages/product/detail/index')
    open(SAMPLES)
    await see('全部')
    userBack()
    expect(routes()).toEqual([STORE])
    await waitFor(() => expect(bodies.at(-1)).toMatchObject({ saleSort: 1 }))

    await tap('我的选品')
    open(SAMPLES)
    await see('全部')
    userBack()
    await see('按销售方')
    await waitFor(() => expect(bodies.at(-1)).toMatchObject({ saleSort: 2 }))
  })

  it('finds the hall in a store that has not been built again since a reload', async () => {
    await openPage(MESSAGES)
    open(STORE, { tab: 'my', sp: 'msg' })
    open(SAMPLES)
    await see('全部')
    userBack()
    await see('按销售方')
    expect(top()?.query).toEqual({ tab: 'activity', sp: 'msg' })
  })
})

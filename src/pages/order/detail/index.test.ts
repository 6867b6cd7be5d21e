import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import type { AfterSaleDetail, OrderLine, SalesOrderDetail } from '@/types/sale'
import { areas } from '@dev-server/seed/areas'
import { beSignedIn, openPage, page, see, tap, waitFor } from '@tests/app'
import { server } from '@tests/server'

const DETAIL = 'pages/order/detail/index'

beforeEach(beSignedIn)

/** What stands beside a label; a label that stands twice counts where it stands last. */
const valueOf = (label: string) => page().getAllByText(label).at(-1)!.nextElementSibling!.textContent

const open = (data: Partial<SalesOrderDetail>) => {
  server.failNext(API.order.detail, { data })
  return openPage(DETAIL, { p: 'order', no: 'A1' })
}

it.each<[shown: string, Partial<SalesOrderDetail>]>([
  ['待发货', { orderSource: 'tazb', orderStatus: '2', orderShipStatus: '1' }],
  ['已发货', { orderSource: 'tazb', orderStatus: '3', orderShipStatus: '0' }],
  ['', { orderSource: 'tazb', orderStatus: '4', orderShipStatus: '1' }],
  ['发货超时', { orderSource: 'tiktok', orderStatus: '2', orderShipStatus: '2' }],
  ['8', { orderSource: 'tiktok', orderStatus: '2', orderShipStatus: '8' }],
])('says "%s" of the shipping of %j', async (shown, order) => {
  await open(order)
  await see('发货状态')
  expect(valueOf('发货状态')).toBe(shown)
})

it('names the regions of a buyer in China, and keeps the id of one that it cannot name', async () => {
  const { id } = areas.find(({ name }) => name === '浙江省')!
  await open({ buyerCountry: '1', buyerState: String(id), buyerCity: '99999999' })
  await see('浙江省')
  expect(valueOf('国家')).toBe('中国')
  await waitFor(() => expect(valueOf('城市')).toBe('99999999'))
  await open({ buyerCountry: 'Italy', buyerState: 'Lazio' })
  await see('Lazio')
  expect(valueOf('城市')).toBe('')
})

it('sums up what a buyer sends back in the currency of its lines', async () => {
  const show = (currency?: string, warehousingType: unknown = 1, lines = 1) => {
    const line = { id: 1, itemName: '灯', itemPriceCurrency: currency, itemPrice: 10, qtyOrdered: 2 }
    const data = {
      warehousingType,
      totalPrice: 20,
      afterSaleDetails: Array<OrderLine>(lines).fill(line),
    } as AfterSaleDetail
    server.failNext(API.order.afterSale.detail, { data })
    return openPage(DETAIL, { p: 'af', no: 'AS1' })
  }
  await show('€')
  await see('€ 20.00')
  await see('售后详情')
  expect(valueOf('入库状态')).toBe('待入库')
  expect(page().queryByText('查看物流')).toBeNull()
  await show(undefined, '1')
  await see('￥ 20.00')
  expect(valueOf('入库状态')).toBe('1')
  await show('€', 1, 0)
  await see('售后信息')
  expect(page().queryByText(/合计/)).toBeNull()
})

it('asks again after a refusal, and shows nothing as known until then', async () => {
  server.failNext(API.order.detail, { code: 500 })
  await openPage(DETAIL, { p: 'order', no: 'QO88410799' })
  await see('重试')
  expect(page().queryByText('基本信息')).toBeNull()
  await tap('重试')
  await see('QO88410799')
})

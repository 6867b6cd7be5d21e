import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, stack } from '@/platform/pages'
import { OrderStatus, type SalesOrder } from '@/types/sale'
import { statusOf } from '@dev-server/seed/sales'
import { beSignedIn, bodiesAt, fill, openPage, page, see, tap, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const ORDERS = 'pages/order/index'

beforeEach(beSignedIn)

const rows = () => page().getAllByRole('article')

/** The filter stands above the rows, which name their own. */
async function pickStatus(from: string, to: string) {
  await userEvent.click(page().getAllByText(from)[0]!)
  const wheel = await waitFor(() => page().getByText(to, { selector: '.van-picker *' }))
  await userEvent.click(wheel)
  await tap('确定')
}

describe('sales orders', () => {
  it('are filtered by status and number, and asked for in the form that the server knows', async () => {
    const asked = bodiesAt(API.order.list)
    await openPage(ORDERS)
    await see(/QO88410802/)
    await pickStatus('所有状态', '已取消')
    const cancelled = demo().sales.filter((sale) => statusOf(sale) === OrderStatus.cancelled)
    await waitFor(() => expect(rows()).toHaveLength(cancelled.length))
    await fill('请输入订单编号', cancelled[1]!.orderNo)
    await userEvent.click(page().getByLabelText('搜索'))
    await waitFor(() => expect(rows()).toHaveLength(1))
    await pickStatus('已取消', '所有状态')
    await fill('请输入订单编号', '')
    await userEvent.click(page().getByLabelText('搜索'))
    await waitFor(() => expect(rows().length).toBeGreaterThanOrEqual(10))

    const first = { pageNum: 1, pageSize: 10, isSample: '0' }
    const { orderNo } = cancelled[1]!
    expect(asked.slice(0, 5)).toEqual([
      first,
      { ...first, orderStatus: '5' },
      { ...first, orderStatus: '5', orderNo },
      { ...first, orderNo },
      first,
    ])
  })

  it('are those that a message tells of, whatever else is looked for', async () => {
    await openPage('pages/message/index')
    const [soldTwo] = await page().findAllByText('查看订单')
    const asked = bodiesAt(API.order.list)
    await userEvent.click(soldTwo!)
    await see(/QO88410801/)
    await see(/QO88410802/)
    expect(rows()).toHaveLength(2)
    await pickStatus('所有状态', '已完成')
    await see('没有数据哦～')
    expect(asked).toMatchObject(Array(2).fill({ orderNoList: 'QO88410801,QO88410802' }))
  })

  it('show where their parcel is, and lead to it and to all that is known of them', async () => {
    const trackingJsonData =
      '{"items":[{"dateTime":"2027-01-02 08:00","status":"正在派送","location":"奥斯汀"}]}'
    const order: SalesOrder = {
      orderNo: 'A1',
      orderStatus: '9',
      orderSource: 'shop',
      buyerFullname: '林',
      createTime: '',
      totalPriceCurrency: '$',
      totalPrice: 1234.5,
      profit: 12345,
      trackingJsonData,
    }
    server.failNext(API.order.list, { data: [order] })
    await openPage(ORDERS)
    await see('9')
    await see(/：shop/)
    await see('$ 1,234.50')
    await see('￥1.2345w')
    await see('正在派送 · 奥斯汀')
    await tap('查看物流')
    expect(stack().at(-1)).toEqual({
      route: 'pages/order/logistics/index',
      query: { logJson: trackingJsonData },
    })
    back()
    await tap(/A1/)
    expect(stack().at(-1)).toEqual({ route: 'pages/order/detail/index', query: { p: 'order', no: 'A1' } })
  })
})

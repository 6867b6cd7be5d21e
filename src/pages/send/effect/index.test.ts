import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { beSignedIn, openPage, page, see, tap } from '@tests/app'
import { server } from '@tests/server'

const EFFECT = 'pages/send/effect/index'

beforeEach(beSignedIn)

it('sums up what a release has sold, and lists the orders of its first set', async () => {
  const order = (orderNo: string) => ({ orderNo, orderPrice: 19.9, orderStatus: '已完成', profit: 3 })
  const data = {
    orderCount: 2,
    saleCount: 3,
    saleAmount: 12345,
    profit: 0,
    videoPublishProductSellDetail: {
      title: '夜灯',
      platform: 'TikTok',
      marketPriceCurrency: '$',
      marketPrice: 13.9,
    },
    videoPublishSellKpiDetail: [{ saleOrderList: [order('A1')] }, { saleOrderList: [order('B1')] }],
  }
  server.failNext(API.send.sellDetail, { data })
  await openPage(EFFECT, { vId: 88 })
  await see('￥1.2345w')
  await see('￥0.00')
  await see('$ 13.9')
  await see('A1')
  expect(page().queryByText('B1')).toBeNull()
  expect(document.querySelector('img[src="static/home/tiktok.png"]')).toBeNull()
})

it('shows no product where none was sold, and asks again after a refusal', async () => {
  server.failNext(API.send.sellDetail, { code: 500 })
  await openPage(EFFECT, { vId: 84 })
  expect(page().queryByText('￥0.00')).toBeNull()
  await tap('重试')
  await see('暂无更多数据')
  expect(page().queryByText('带货商品')).toBeNull()
})

it('without a release asks for none', async () => {
  await openPage(EFFECT)
  await see('暂无更多数据')
})

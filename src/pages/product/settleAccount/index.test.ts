import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { OrderStatus } from '@/types/sale'
import { statusOf } from '@dev-server/seed/sales'
import { bodiesAt, fill, openPage, page, routes, see, signInAs, tap, toastText, waitFor } from '@tests/app'
import { server } from '@tests/server'

const PAY = '立即支付'
const emma = () => server.world.members.find(({ userName }) => userName === 'emma')!
const newest = () => emma().samples[0]!

/** Two colours of the lamp, and one that is no longer offered. */
const openSettlement = () =>
  openPage('pages/product/settleAccount/index', {
    productId: 5001,
    arr: JSON.stringify([50011, 99999, 50010]),
    title: '蘑菇小夜灯',
  })

const payButton = async () => (await see(PAY)).closest('button')!

beforeEach(() => signInAs('emma'))

it('sells samples to the stored address, where they stand among the orders once they are paid', async () => {
  const sent = bodiesAt(API.product.createSimpleOrder)
  await openSettlement()
  await see('林晓雯 139*****468')
  await see(/^中国,浙江省,杭州市,西湖区,文三路/)
  expect(
    page()
      .getAllByText(/x 1$/)
      .map(({ textContent }) => textContent),
  ).toEqual(['Cream x 1', 'Sunset orange x 1'])
  await tap(PAY)
  await see('￥41.80')
  expect(sent).toEqual([
    { addressId: 61, productId: 5001, skuList: [50011, 50010].map((skuId) => ({ skuId, qty: 1 })) },
  ])
  expect(statusOf(newest())).toBe(OrderStatus.unpaid)
  expect(page().queryByText(/智慧豆/)).toBeNull()

  await tap(/赏金支付/)
  await tap('确认支付')
  await see('支付成功')
  expect(emma().wallet.rewardPendingAmount).toBe(158.2)
  expect(statusOf(newest())).toBe(OrderStatus.awaitingShipment)
  expect(newest().buyer).toMatchObject({ name: '林晓雯', address: '西湖区 文三路 90 号 3 幢 1202' })
  await tap(/点击返回/)
  await waitFor(() => expect(routes()).toEqual(['pages/product/sampleOrder/index']))
})

it('sells nothing without an address, and takes the one that is saved next', async () => {
  emma().addresses = []
  await openSettlement()
  await see('添加收货地址')
  await waitFor(async () => expect((await payButton()).disabled).toBe(false))
  expect((await payButton()).getAttribute('aria-disabled')).toBe('true')
  await tap(PAY)
  expect(toastText()).toBe('添加收货地址')
  await tap('添加收货地址')
  await fill('请使用真实姓名', 'Emma')
  await fill('请输入您的电话号码', '123456')
  await fill('请输入或粘贴您的详细地址', '滨江路 8 号')
  await tap('保存地址信息')
  await see('Emma 123456')
  await see('中国,滨江路 8 号')
  expect((await payButton()).getAttribute('aria-disabled')).toBe('false')
})

it('sends nothing to an address that is not the one shown', async () => {
  await openSettlement()
  await see(/文三路/)
  const sent = bodiesAt(API.product.createSimpleOrder)
  emma().addresses[0]!.address = '滨江路 8 号'
  await tap(PAY)
  await see(/滨江路 8 号$/)
  expect(toastText()).toBe('收货地址有变化，请确认')
  expect(sent).toEqual([])
  await tap(PAY)
  await see('￥41.80')
})

it('sells samples for no price but the one shown', async () => {
  const skuDetailVOList = [50010, 50011].map((skuId) => ({
    skuId,
    skuDesc: '',
    marketPrice: 9.9,
    currency: '¥',
  }))
  server.failNext(`${API.product.dealerSelectionDetail}/5001`, { data: { skuDetailVOList } })
  const sent = bodiesAt(API.product.createSimpleOrder)
  await openSettlement()
  await see('¥ 19.80')
  await see(/文三路/)
  await tap(PAY)
  await see('¥ 41.80')
  expect(toastText()).toBe('价格有变化，请确认')
  expect(sent).toEqual([])
  // Their pictures have other addresses by now.
  server.world.base += '/new'
  await tap(PAY)
  await see('￥41.80')
})

it('sells nothing to an address that does not show its regions', async () => {
  server.failNext(API.common.getCommonAreaInfoById, { status: 503 })
  await openSettlement()
  await see('网络连接失败，请检查后重试')
  expect((await payButton()).disabled).toBe(true)
  await tap('重试')
  await see(/^中国,浙江省,杭州市,西湖区,文三路/)
})

it('names no price that did not come', async () => {
  server.failNext(`${API.product.dealerSelectionDetail}/5001`, { code: 500 })
  await openSettlement()
  await see('--')
  expect((await payButton()).disabled).toBe(true)
  await tap('重试')
  await see('¥ 41.80')
})

it('asks before it places an order again whose answer was lost', async () => {
  await openSettlement()
  await see('林晓雯 139*****468')
  const sent = bodiesAt(API.product.createSimpleOrder)
  server.failNext(API.product.createSimpleOrder, { code: 500 })
  await tap(PAY)
  await waitFor(() => expect(toastText()).toContain('服务器繁忙'))
  server.failNext(API.product.createSimpleOrder, { status: 503 })
  await tap(PAY)
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  await tap(PAY)
  await see(/订单可能已经生成/)
  await tap('取消')
  expect(sent).toHaveLength(2)
  await tap(PAY)
  await tap('再次下单')
  await see('￥41.80')
})

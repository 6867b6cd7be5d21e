import { beforeEach, expect, it } from 'vitest'
import { currentMember } from '@/common/js/attempts'
import { keepPayment } from '@/common/js/payment/attempts'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { notices } from '@/platform/notice'
import { back, open, stack } from '@/platform/pages'
import { OrderType, PayStatus, PayType } from '@/types/order'
import { VideoStatus } from '@/types/video'
import { placeOrder } from '@dev-server/orders'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, holdNext, loseAnswer, server } from '@tests/server'

const OPENER = 'pages/common/policy/index'
const HERE = 'pages/video/pay/index'

const video = () => demo().videos[0]!

async function openSettlement() {
  await openPage(OPENER)
  open(HERE, { id: video().id })
  await see('付费服务')
}

beforeEach(() => {
  beSignedIn()
  // A figure whose purchase has ended.
  video().record = { videoType: 1, status: 0, step: 7, peopleMaking: 1, peopleId: 306 }
})

it('shows what the video costs, service by service', async () => {
  await openSettlement()
  await see('1590 智慧豆或¥15.9')
  await tap('数字形象 · 普丽娅')
  await see('990 智慧豆或¥9.9')
  await see('1990 智慧豆或¥19.9')
})

it.each([
  [1590, '智慧豆支付'],
  [1589, '去支付'],
])('leads a member with %i beans on by "%s"', async (digitalCoinBalance, text) => {
  demo().wallet.digitalCoinBalance = digitalCoinBalance
  await openSettlement()
  server.failNext(API.common.saveOrder, { code: 500 })
  await tap(text)
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await waitFor(() => expect(notices.loading).toBeUndefined())
  const button = page().getByText(text)
  button.click()
  button.click()
  await waitFor(() => expect(routes()).toEqual([OPENER, HERE, 'pages/common/pay/index']))
  expect(server.world.orders).toHaveLength(1)
  const { orderNo: oNo } = server.world.orders[0]!
  expect(stack().at(-1)?.query).toEqual({ ot: '3', oNo, p: '15.9', b: '1590', isBPay: 'Y', shown: '1590' })
})

it('knows whether the beans suffice where the server writes numbers as texts', async () => {
  server.failNext(API.my.wallet.balance, { data: { digitalCoinBalance: '12000' } })
  server.failNext(API.common.calcPrice, { data: { aiOrder: { totalBalancePrice: '1590' } } })
  await openSettlement()
  await see('智慧豆支付')
})

it('takes no beans while it asks whether to leave, and sells a video once', async () => {
  const { digitalCoinBalance } = demo().wallet
  await openSettlement()
  const release = holdNext(API.common.saveOrder)
  await tap('智慧豆支付')
  await waitFor(() => expect(server.world.orders).toHaveLength(1))
  back()
  await see('确认退出吗？')
  release()
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(routes()).toEqual([OPENER, HERE])
  await tap('留下')
  await tap('智慧豆支付')
  await see('余额 5000 豆')
  const { orderNo } = server.world.orders[0]!
  expect(stack().at(-1)?.query).toEqual({ ot: '3', oNo: orderNo, p: '15.9', b: '1590' })
  expect(server.world.orders).toHaveLength(1)
  expect(demo().wallet.digitalCoinBalance).toBe(digitalCoinBalance)
})

it('goes on with the order whose answer was lost', async () => {
  await openSettlement()
  loseAnswer(API.common.saveOrder)
  await tap('智慧豆支付')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/common/pay/index'))
  expect(server.world.orders).toHaveLength(1)
})

it('orders a video anew that was changed since its order, at its new price', async () => {
  const { id } = video()
  placeOrder(server.world, demo(), { orderType: OrderType.video, shortVideoId: id })
  await SERVICE.POSTREQUEST(API.video.edit, { id, peopleId: 301 })
  await openSettlement()
  await tap('智慧豆支付')
  await waitFor(() => expect(stack().at(-1)?.query).toMatchObject({ b: '600', shown: '600' }))
})

it('sells no video that was paid in another tab', async () => {
  await openSettlement()
  video().record.status = VideoStatus.generating
  await tap('智慧豆支付')
  await waitFor(() => expect(routes()).toEqual([OPENER, 'pages/video/index']))
  expect(toastText()).toBe('已付款，无需再次支付')
  expect(server.world.orders).toEqual([])
})

it.each([
  [
    'the server tells',
    () =>
      server.failNext(API.common.checkPay('QV7', PayType.wechat), { data: { payStatus: PayStatus.paid } }),
  ],
  [
    'the server tells by the order alone',
    () => {
      keepPayment('QV7', PayType.beans, currentMember())
      server.failNext(API.common.checkPay('QV7', PayType.beans), { code: 500 })
      server.failNext(API.common.checkPay('QV7', PayType.wechat), { data: { payStatus: PayStatus.paid } })
    },
  ],
  ['this phone knows', () => keepPayment('QV7', PayType.beans, currentMember(), true)],
])('sells no video of which %s that it is paid, though its record does not say so yet', async (_, pay) => {
  await openSettlement()
  Object.assign(video().record, { status: VideoStatus.unpaid, orderNo: 'QV7', orderStatus: 2 })
  pay()
  await tap('智慧豆支付')
  await waitFor(() => expect(toastText()).toBe('已付款，无需再次支付'))
  expect(server.world.orders).toEqual([])
})

it('sells a video again whose making has failed', async () => {
  await openSettlement()
  Object.assign(video().record, { status: VideoStatus.failed, orderNo: 'QV7', orderStatus: 2 })
  server.failNext(API.common.checkPay('QV7', PayType.wechat), { data: { payStatus: PayStatus.paid } })
  await tap('智慧豆支付')
  await waitFor(() => expect(server.world.orders).toHaveLength(1))
})

it('offers no payment before price and balance are known, and asks for them again', async () => {
  for (const path of [API.common.calcPrice, API.my.wallet.balance, API.my.wallet.balance])
    server.failNext(path, { code: 500 })
  await openPage(HERE, { id: video().id })
  await tap('重试')
  await see('1590 智慧豆或¥15.9')
  expect(page().queryByText(/支付$/)).toBeNull()
  await tap('重试')
  await see('智慧豆支付')
})

it('is left for the history, and only after a question', async () => {
  await openSettlement()
  back()
  await tap('留下')
  await waitFor(() => expect(page().queryByText('留下')).toBeNull())
  expect(routes()).toEqual([OPENER, HERE])
  back()
  await tap('退出')
  await waitFor(() => expect(routes()).toEqual([OPENER, 'pages/video/index']))
})

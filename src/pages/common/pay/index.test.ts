import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { doSaveOrder } from '@/common/js/util'
import { API } from '@/config/api'
import { open, stack } from '@/platform/pages/stack'
import { sleep } from '@/platform/sleep'
import { OrderType, PayType } from '@/types/order'
import { VideoStatus } from '@/types/video'
import { beSignedIn, openPage, page, pathsAsked, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, holdNext, server } from '@tests/server'

const wallet = () => demo().wallet
const order = () => server.world.orders.at(-1)!

/** Buys the smallest bean package as far as the payment page. */
async function orderBeans() {
  await openPage('pages/my/charge/index')
  await tap('600豆')
  await tap('立即购买')
  await page().findByText('请选择付款方式')
}

const tapBack = async () => userEvent.click(page().getByLabelText('返回'))

beforeEach(beSignedIn)

it('sells beans for the reward balance and leads back', async () => {
  await orderBeans()
  expect(page().getByText('￥6.00')).toBeTruthy()
  await tap(/赏金支付/)
  await tap('确认支付')
  await page().findByText('您已经获得600智慧豆')
  expect(page().getByText('支付结果')).toBeTruthy()
  expect(wallet()).toMatchObject({ digitalCoinBalance: 5600, rewardPendingAmount: 194 })
  await tap(/点击返回/)
  expect(routes()).toEqual(['pages/my/charge/index'])
})

it('takes beans for a membership and leads to the mine tab', async () => {
  wallet().digitalCoinBalance = 8800
  await openPage('pages/common/package/index')
  await tap('季度会员')
  await tap('立即开通')
  await tap('确定')
  await tap(/智慧豆支付/)
  await tap('确认支付')
  await page().findByText('您已开通会员权益')
  expect(wallet().digitalCoinBalance).toBe(0)
  await tap(/点击返回/)
  expect(routes()).toEqual(['pages/my/index'])
})

it.each([
  ['paid', '支付成功'],
  ['perhaps paid', '付款结果待确认'],
])('does not lead back into the sale of a video that is %s', async (_, result) => {
  const [video] = demo().videos
  video!.record = { status: VideoStatus.making }
  await openPage('pages/video/index')
  open('pages/video/pay/index', { id: video!.id })
  const { fetch } = server
  server.fetch = async (request) => {
    const reply = await fetch(request)
    const isLost = result !== '支付成功' && /order\/(query\/)?pay\/QV/.test(request.url)
    return isLost ? new Response(null, { status: 503 }) : reply
  }
  // The balance covers it, so it is paid at once.
  await tap('智慧豆支付')
  await see(result)
  await tapBack()
  await waitFor(() => expect(routes()).toEqual(['pages/video/index']))
})

/** Opens a payment that begins by itself once the answer that this gives has come. */
async function orderWhileLoading() {
  const [video] = demo().videos
  video!.record = { status: VideoStatus.making }
  await openPage('pages/video/index')
  open('pages/video/pay/index', { id: video!.id })
  const release = holdNext(API.common.getOrderType(OrderType.video))
  await tap('智慧豆支付')
  await see(/需/)
  return release
}

it('pays nothing by itself while it asks whether to give up', async () => {
  const release = await orderWhileLoading()
  await tapBack()
  await see('要放弃本次支付吗？')
  release()
  // Longer than a payment that starts by itself waits.
  await sleep(300)
  expect(order().state).toBe('open')
  await tap('继续支付')
  await tap('确认支付')
  await see('支付成功')
})

it('asks before an order is given up, and cancels it', async () => {
  await orderBeans()
  await tapBack()
  await tap('继续支付')
  expect(routes()).toHaveLength(2)
  await tapBack()
  await tap('放弃')
  await waitFor(() => expect(routes()).toEqual(['pages/my/charge/index']))
  expect(order().state).toBe('cancelled')
})

it('takes no beans by itself for an order that was given up while the page loaded, though it stays', async () => {
  const release = await orderWhileLoading()
  server.failNext(API.common.cancelPay(order().orderNo), { code: 500 })
  await tapBack()
  await tap('放弃')
  release()
  await sleep(300)
  expect(order().state).toBe('open')
})

it('takes nothing while it asks whether to give up, also once it has heard that the pack is still to be had', async () => {
  await openPage('pages/common/gift/index')
  await tap('确认购买')
  await tap(/赏金支付/)
  const release = holdNext(API.my.detail)
  await tap('确认支付')
  await tapBack()
  await see('要放弃本次支付吗？')
  release()
  await waitFor(() => expect(toastText()).toBe('操作未完成，如需继续请重试'))
  expect(order().state).toBe('open')
  await tap('继续支付')
  await tap('确认支付')
  await see('支付成功')
})

it('asks no longer whether to give up a payment that has gone through meanwhile', async () => {
  await orderBeans()
  await tap(/赏金支付/)
  const paying = API.common.pay(order().orderNo, PayType.reward)
  const paths = pathsAsked()
  const release = holdNext(paying)
  await tap('确认支付')
  await waitFor(() => expect(paths).toContain(paying))
  await tapBack()
  await see('要放弃本次支付吗？')
  release()
  await see('支付成功')
  expect(stack.value.at(-1)?.question).toBeUndefined()
})

it('shows a paid order that cannot be given up as paid', async () => {
  await orderBeans()
  order().state = 'paid'
  await tapBack()
  await tap('放弃')
  await page().findByText('支付成功')
})

it('stays with an order that cannot be given up until the member asks again', async () => {
  await orderBeans()
  order().state = 'cancelled'
  await tapBack()
  await tap('放弃')
  await waitFor(() => expect(toastText()).toBe('订单已取消'))
  expect(routes()).toHaveLength(2)
  await tapBack()
  expect(routes()).toEqual(['pages/my/charge/index'])
})

it('offers to load again what the server did not answer', async () => {
  server.failNext('/wallet/balance', { status: 503 })
  await openPage('pages/common/pay/index', { ot: 3, oNo: 'QV1', p: 6, b: 600 })
  await page().findByText('余额 -- 豆')
  await tap('重试')
  await page().findByText('余额 5000 豆')
})

it('leaves the other ways to pay when the balances are refused', async () => {
  server.failNext('/wallet/balance', { code: 500 })
  await openPage('pages/common/pay/index', { ot: 3, oNo: 'QV1', p: 6, b: 600 })
  await tap('确认支付')
  expect(toastText()).toBe('请选择付款方式')
  await tap('微信支付')
  await tap('确认支付')
  await waitFor(() => expect(toastText()).toBe('订单不存在'))
})

it('says that a payment is not confirmed, and asks before another one', async () => {
  await orderBeans()
  const { orderNo } = order()
  const refuseCheck = () => server.failNext(`/digital/order/query/pay/${orderNo}/8`, { code: 500 })
  server.failNext(`/digital/order/pay/${orderNo}/8`, { status: 503 })
  await tap(/赏金支付/)
  await tap('确认支付')
  refuseCheck()
  await tap('确认支付')
  refuseCheck()
  await tap('再次查询')
  await page().findByText('付款结果待确认')
  await tap('重新付款')
  const question = within(await page().findByRole('dialog'))
  expect(question.getByText(/重新付款会再扣一次/)).toBeTruthy()
  await userEvent.click(question.getByText('重新付款'))
  expect(wallet().rewardPendingAmount).toBe(200)
  await tap('确认支付')
  await page().findByText('您已经获得600智慧豆')
  expect(wallet().rewardPendingAmount).toBe(194)
})

it('pays nothing by itself when it is opened by an address', async () => {
  await doSaveOrder({ orderType: OrderType.video, shortVideoId: 1 })
  const query = { ot: 3, oNo: order().orderNo, p: 6, b: 600, isBPay: 'Y', shown: 600 }
  await openPage('pages/common/pay/index', query)
  await page().findByText('确认支付')
  // Longer than a payment that starts by itself waits.
  await sleep(300)
  expect(order().state).toBe('open')
})

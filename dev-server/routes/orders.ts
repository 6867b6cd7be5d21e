/*
 * Takes orders from price to payment: quoting, placing, paying, asking for the state, and
 * cancelling. Orders live in world.orders and are found by number. An order can be paid while it
 * is open or failed, and checkPayable turns away the paid and the cancelled. Beans and rewards
 * settle an order at once, an Apple receipt settles it when it arrives, and WeChat and Alipay wait
 * for a decision on the /dev/pay page. All of these end in settle, which marks the order as paid
 * and delivers it.
 */
import type { Hono } from 'hono'
import { html } from 'hono/html'
import {
  OrderType,
  PayStatus,
  PayType,
  type OrderInfo,
  type OrderRequest,
  type PayCheckReply,
  type PayOrderReply,
} from '../../src/types/order'
import { OrderStatus } from '../../src/types/sale'
import { VideoStatus } from '../../src/types/video'
import { accountSaleOf, saleLine } from '../accountSales'
import { htmlPage } from '../html'
import { book } from '../ledger'
import { findTask } from '../matrixTasks'
import { learningLines, matrixInfo, mixCutLines } from '../matrixSales'
import { amounts, placeOrder, unpaidOrder, type DevOrder } from '../orders'
import { deliver, videoOf } from '../purchases'
import { ok, Refusal } from '../reply'
import { PAYMENT } from '../seed/ledger'
import type { DevMember } from '../seed/members'
import { servicesOf } from '../services'
import { signedIn, type World } from '../world'

const PAY_TYPES: number[] = [
  PayType.wechat,
  PayType.alipay,
  PayType.paypal,
  PayType.beans,
  PayType.apple,
  PayType.reward,
]

export function orderRoutes(app: Hono, world: World): void {
  // Number() is needed because path parameters are strings and payTypesOf compares strictly with
  // numeric types.
  app.post('/digital/order/pay/type/:orderType', (c) => ok(c, payTypesOf(Number(c.req.param('orderType')))))
  app.post('/digital/order/apple/product/prefix/:orderType', (c) =>
    ok(c, `com.quvimora.app.${c.req.param('orderType')}.`),
  )

  app.post('/digital/order/price', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<OrderRequest>()
    // Only requests for a task can have an unpaid order waiting; for the others this is false and
    // a price is worked out.
    const unpaid = 'mixCutId' in request && unpaidOrder(world, member, request)
    // A waiting order is quoted at the price it was placed at, and its number lets the client go
    // on paying it.
    const info: OrderInfo = unpaid
      ? { exitsOrder: true, orderNo: unpaid.orderNo, aiOrder: unpaid.price }
      : { aiOrder: amounts(member, request) }
    if (request.orderType === OrderType.video)
      info.orderDetails = servicesOf(member, videoOf(member, request))
    if (request.orderType === OrderType.mixCut) {
      const task = findTask(member.mixCutTasks, request.mixCutId)
      // Adds the task's own details to the price that is already in info.
      Object.assign(info, matrixInfo(task, mixCutLines(member, task), member, world))
    }
    if (request.orderType === OrderType.learningMatrix) {
      const task = findTask(member.learningTasks, request.mixCutId)
      Object.assign(info, matrixInfo(task, learningLines(member, task), member, world))
    }
    const sale = accountSaleOf(member, request)
    // Set last, so the line of an account sale replaces any order details set above.
    if (sale) info.orderDetails = [saleLine(member, sale)]
    return ok(c, info)
  })

  /** Beans are taken without a question from now on. */
  app.post('/digital/order/coin/tips', (c) => {
    signedIn(c, world).detail.orderCoinTips = 1
    return ok(c)
  })

  app.post('/digital/order/save', async (c) => {
    // The price is the one fixed in the new order, and it is what the payment routes charge later.
    const { orderNo, price } = placeOrder(world, signedIn(c, world), await c.req.json<OrderRequest>())
    const info: OrderInfo = { orderNo, aiOrder: price }
    return ok(c, info)
  })

  app.post('/digital/order/pay/:orderNo/:payType', (c) => {
    const member = signedIn(c, world)
    const order = findOrder(c.req.param('orderNo'), member)
    const payType = Number(c.req.param('payType')) as PayType
    // Both checks come before the order or a balance is changed, so a refused attempt leaves no
    // trace.
    checkPayable(order)
    if (!payTypesOf(order.request.orderType).includes(payType))
      throw new Refusal('该订单不支持此支付方式', 'This order cannot be paid this way')
    // A failed order becomes open again here, so the state query no longer reports the earlier
    // failure.
    order.state = 'open'
    order.payType = payType
    if (payType === PayType.beans) {
      // Booked as a negative amount under the order's number, taken from the price in beans;
      // rewards below use the price in money.
      book(member, 'digitalCoinBalance', -order.price.shouldBalancePrice, PAYMENT, order.orderNo)
      settle(order)
    }
    if (payType === PayType.reward) {
      book(member, 'rewardPendingAmount', -order.price.shouldPrice, PAYMENT, order.orderNo)
      settle(order)
    }
    // Beans and rewards are settled by now, and PayPal and Apple need no parameter from here. Only
    // the other two get a payment page.
    if (payType !== PayType.wechat && payType !== PayType.alipay) return ok(c)
    const page = `${world.base}/dev/pay?orderNo=${order.orderNo}`
    world.say(`Payment of ¥${order.price.shouldPrice} for order ${order.orderNo}, decide it at ${page}`)
    // WeChat's parameter is JSON text with the page in it, Alipay's is the bare address.
    const reply: PayOrderReply = { payParam: payType === PayType.wechat ? JSON.stringify({ page }) : page }
    return ok(c, reply)
  })

  app.post('/digital/order/query/pay/:orderNo/:payType', (c) => {
    const { state } = findOrder(c.req.param('orderNo'), signedIn(c, world))
    // Anything not yet decided gives 0, and so does a cancelled order.
    const reply: PayCheckReply = {
      payStatus: state === 'paid' ? PayStatus.paid : state === 'failed' ? PayStatus.failed : 0,
    }
    return ok(c, reply)
  })

  app.post('/digital/order/apple/pay', async (c) => {
    const { orderNo, wxCodeUrl: receipt } = await c.req.json<{ orderNo: string; wxCodeUrl: string }>()
    const order = findOrder(orderNo, signedIn(c, world))
    // The test for an empty receipt keeps a request without one from matching orders that have no
    // receipt either.
    const use = world.orders.find((one) => receipt && one.receipt === receipt)
    // One receipt pays for one order: the same receipt for another order is refused, for the same
    // order it goes on to the next step.
    if (!receipt || (use && use !== order)) throw new Refusal('支付凭证无效', 'The receipt is not valid')
    // A phone that missed the answer sends its receipt again.
    if (use) return ok(c)
    // Apple has charged already, so a cancelled order is delivered too.
    settle(order)
    order.receipt = receipt
    return ok(c)
  })

  app.post('/digital/order/cancel/:orderNo', (c) => {
    const member = signedIn(c, world)
    const order = findOrder(c.req.param('orderNo'), member)
    // A failed order can still be cancelled, a paid one cannot.
    checkPayable(order)
    order.state = 'cancelled'
    const video = videoOf(member, order.request)
    // Takes the video back to the state before ordering, so that it is not left waiting for a
    // payment.
    if (video) video.record.status = VideoStatus.making
    // Only requests for an account sale carry a sale, and that sale ends together with its order.
    if ('sale' in order.request) order.request.sale.ended = OrderStatus.cancelled
    return ok(c)
  })

  // Stands in for the providers' own apps; a payment that is not decided here stays open.
  app.get('/dev/pay', (c) => {
    const { orderNo, price } = findOrder(c.req.query('orderNo'))
    return c.html(
      htmlPage(
        `支付 Pay ¥${price.shouldPrice}`,
        html`<p class="note">${orderNo}</p>
          <form method="post">
            <input type="hidden" name="orderNo" value="${orderNo}" />
            <button name="result" value="paid">支付成功 Succeed</button>
            <button name="result" value="failed" class="plain">支付失败 Fail</button>
          </form>`,
      ),
    )
  })
  app.post('/dev/pay', async (c) => {
    const { orderNo, result } = await c.req.parseBody()
    const order = findOrder(String(orderNo))
    // A page that was left open may be sent twice, and the second time the order is already paid.
    checkPayable(order)
    // Every result other than paid counts as a failure, after which the order may be paid again.
    if (result === 'paid') settle(order)
    else order.state = 'failed'
    return c.html(htmlPage('已处理 Done', html`<p>请返回应用。Please go back to the app.</p>`))
  })

  // With a member, an order of someone else is reported as missing. The payment page passes none,
  // as it opens outside the app's session.
  function findOrder(orderNo: string | undefined, member?: DevMember): DevOrder {
    const order = world.orders.find((one) => one.orderNo === orderNo)
    if (!order || (member && order.memberId !== member.id))
      throw new Refusal('订单不存在', 'There is no such order')
    return order
  }

  function settle(order: DevOrder): void {
    // Keeps an order from being delivered twice. A cancelled order is let through here, which the
    // Apple route depends on; other callers run checkPayable first.
    if (order.state === 'paid') throw new Refusal('订单已支付', 'This order is paid already')
    order.state = 'paid'
    order.paidAt = Date.now()
    const member = world.members.find((one) => one.id === order.memberId)
    if (member) deliver(member, order.request)
  }
}

/** Beans are not sold for beans, and samples have a price in money only. */
function payTypesOf(orderType: number): number[] {
  // For these two types five of the six ways to pay remain. filter makes a new list, so the shared
  // one stays whole.
  const isForMoney = orderType === OrderType.beans || orderType === OrderType.sample
  return isForMoney ? PAY_TYPES.filter((type) => type !== PayType.beans) : PAY_TYPES
}

function checkPayable({ state }: DevOrder): void {
  if (state === 'paid') throw new Refusal('订单已支付', 'This order is paid already')
  if (state === 'cancelled') throw new Refusal('订单已取消', 'This order is cancelled')
}

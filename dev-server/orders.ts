import { MatrixTaskStatus, type MatrixTaskFacts } from '../src/types/matrix'
import { OrderType, PayType, type AiOrder } from '../src/types/order'
import { VideoStatus } from '../src/types/video'
import { accountSaleOf } from './accountSales'
import { matrixTaskOf, priceOf, videoOf, type Purchase } from './purchases'
import { Refusal } from './reply'
import { demoCampaigns } from './seed/marketing'
import { isPaid, type DevMatrixTask } from './seed/matrixTasks'
import type { DevMember } from './seed/members'
import { CHARGE_RATE } from './seed/shop'
import { DAY, timeText } from './seed/text'
import type { DevVideo } from './seed/videos'
import type { World } from './world'

export interface DevOrder {
  orderNo: string
  memberId: string
  request: Purchase
  price: AiOrder
  /** After a failed payment an order can be paid again. */
  state: 'open' | 'failed' | 'paid' | 'cancelled'
  /** Of the last attempt. */
  payType?: PayType
  /** In milliseconds. */
  paidAt?: number
  /** The App Store purchase that paid for it. */
  receipt?: string
}

/** What an order is for stands in the member's lists as awaiting its payment. */
export function placeOrder(world: World, member: DevMember, request: Purchase): DevOrder {
  const task = matrixTaskOf(member, request)
  if (task && isPaid(task) && !task.owes) throw new Refusal('任务已支付', 'These videos are paid already')
  cancelUnpaid(world, member, request)
  const orderNo = 'sale' in request ? request.sale.orderNo : `QV${Date.now()}${world.newId()}`
  const order: DevOrder = {
    orderNo,
    memberId: member.id,
    request,
    price: amounts(member, request),
    state: 'open',
  }
  world.orders.push(order)
  const video = videoOf(member, request)
  if (video) video.record.status = VideoStatus.unpaid
  if (task && !task.owes) task.record.status = MatrixTaskStatus.unpaid
  return order
}

/** The order for the same video or matrix task that can still be paid. */
export function unpaidOrder(world: World, member: DevMember, request: Purchase): DevOrder | undefined {
  return world.orders.find(
    (order) =>
      order.memberId === member.id &&
      (order.state === 'open' || order.state === 'failed') &&
      order.request.orderType === request.orderType &&
      subjectOf(order.request) === subjectOf(request),
  )
}

/** For what was changed, or ordered anew. */
export function cancelUnpaid(world: World, member: DevMember, request: Purchase): void {
  const order = 'mixCutId' in request && unpaidOrder(world, member, request)
  if (order) order.state = 'cancelled'
}

/** A video that costs another price than when it was ordered has to be ordered anew. */
export function cancelOutdated(world: World, member: DevMember, { id, record }: DevVideo): void {
  const request = { orderType: OrderType.video, shortVideoId: id }
  const order = unpaidOrder(world, member, request)
  if (!order || order.price.shouldPrice === amounts(member, request).shouldPrice) return
  order.state = 'cancelled'
  record.status = VideoStatus.making
}

function subjectOf(request: Purchase): number | undefined {
  if ('shortVideoId' in request) return Number(request.shortVideoId)
  if ('mixCutId' in request) return Number(request.mixCutId)
}

/** The demo members have ordered their samples, unpaid videos, learning tasks and some campaigns, but not their mixes. */
export function placeDemoOrders(world: World): void {
  for (const member of world.members) {
    for (const sale of member.samples) {
      const order = placeOrder(world, member, { orderType: OrderType.sample, sale })
      Object.assign(order, { state: 'paid', payType: PayType.wechat, paidAt: sale.paid })
    }
    for (const { id, record } of member.videos)
      if (record.status === VideoStatus.unpaid)
        placeOrder(world, member, { orderType: OrderType.video, shortVideoId: id })
    for (const { id, owes } of member.learningTasks)
      if (owes) placeOrder(world, member, { orderType: OrderType.learningMatrix, mixCutId: id })
    for (const { request, payType } of member.releases.length ? demoCampaigns() : []) {
      const campaign = { orderType: OrderType.aiMarketing, adsCampaignMarketingDTO: request }
      const order = placeOrder(world, member, campaign)
      const paidAt = new Date(request.marketingBagStartTime).getTime() - 4 * DAY
      if (payType) Object.assign(order, { state: 'paid', payType, paidAt })
    }
  }
}

/** In money and in beans. */
export function amounts(member: DevMember, request: Purchase): AiOrder {
  const price = priceOf(member, request)
  const beans = Math.round(price * CHARGE_RATE.second)
  const total = { shouldPrice: price, shouldBalancePrice: beans, totalPrice: price, totalBalancePrice: beans }
  const sale = accountSaleOf(member, request)
  return sale
    ? {
        ...total,
        accountPrice: sale.price,
        accountBalancePrice: Math.round(sale.price * CHARGE_RATE.second),
        accountMasterBuyNum: sale.masters,
        accountChildBuyNum: sale.followers,
      }
    : total
}

/** What paid for a task has codes of its own. */
const PAYMENTS: Partial<Record<PayType, number>> = {
  [PayType.wechat]: 1,
  [PayType.alipay]: 2,
  [PayType.beans]: 4,
  [PayType.paypal]: 6,
  [PayType.reward]: 7,
}

/** The demo tasks were paid with beans, before there was an order. */
export function paymentOf(
  { id, owes, videos }: DevMatrixTask,
  orderType: typeof OrderType.mixCut | typeof OrderType.learningMatrix,
  member: DevMember,
  world: World,
): MatrixTaskFacts {
  const order = world.orders.find(
    ({ request, memberId, state }) =>
      memberId === member.id &&
      state === 'paid' &&
      request.orderType === orderType &&
      request.mixCutId === id,
  )
  const { shouldPrice, shouldBalancePrice } = order?.price ?? amounts(member, { orderType, mixCutId: id })
  const submitted = order?.paidAt ?? videos[0]?.begins
  const payType = owes ? undefined : PAYMENTS[order?.payType ?? PayType.beans]
  return {
    shouldPrice,
    shouldBalancePrice,
    payType,
    createTime: submitted ? timeText(new Date(submitted)) : undefined,
  }
}

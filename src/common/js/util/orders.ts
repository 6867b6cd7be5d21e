import { oneAtATime } from '@/common/js/oneAtATime'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { mayProceed, open, untilLeft, usePage, type QueryInput } from '@/platform/pages'
import {
  PayStatus,
  PayType,
  type OrderInfo,
  type OrderRequest,
  type OrderType,
  type PayCheckReply,
  type WalletBalance,
} from '@/types/order'
import { dataOf, record } from './replies'

/** What the order costs; nothing after a refusal. */
export function loadOrderPrice(order: OrderRequest) {
  return dataOf(SERVICE.POSTREQUEST<OrderInfo>(API.common.calcPrice, order), record)
}

/** Takes the very request that was priced. Gives the whole reply: an order without an answer may have been saved. */
export function doSaveOrder(order: OrderRequest, options?: CallOptions) {
  return SERVICE.POSTREQUEST<OrderInfo>(API.common.saveOrder, order, options)
}

/** Gives the whole reply: no balance is not an empty wallet. */
export function loadWalletBalance(options?: CallOptions) {
  return SERVICE.GETREQUEST<WalletBalance>(API.my.wallet.balance, {}, options)
}

/** The server itself takes these from the member's balances, at once. */
export const isOwnBalance = (payType: PayType) => payType === PayType.beans || payType === PayType.reward

/** What the server tells of a payment. `refused`: it answered, but told nothing of it; `none`: no answer came. */
export type PaymentAnswer = 'paid' | 'failed' | 'open' | 'refused' | 'none'

export async function checkPayment(
  orderNo: string,
  payType: PayType,
  options?: CallOptions,
): Promise<PaymentAnswer> {
  const answer = await answerAbout(orderNo, payType, options)
  if (answer === 'paid' || answer === 'none' || !isOwnBalance(payType)) return answer
  // Some servers know nothing of payments from a balance, or take them for unpaid, but each knows its orders by this one.
  const byOrder = await answerAbout(orderNo, PayType.wechat, { ...options, showError: false })
  return byOrder === 'open' || byOrder === 'failed' ? answer : byOrder
}

async function answerAbout(orderNo: string, payType: PayType, options?: CallOptions): Promise<PaymentAnswer> {
  const reply = await SERVICE.POSTREQUEST<PayCheckReply>(API.common.checkPay(orderNo, payType), {}, options)
  if (!reply) return 'none'
  // Some servers refuse to call an unpaid order a success, and tell its state all the same.
  const payStatus = parseInt(String(reply.data?.payStatus))
  if (payStatus === PayStatus.paid) return 'paid'
  if (payStatus === PayStatus.failed) return 'failed'
  // A payment at a provider may have no state yet. One from a balance has, where the server knows it at all.
  return isNaN(payStatus) && (reply.code !== 0 || isOwnBalance(payType)) ? 'refused' : 'open'
}

/** An order that the server has saved. */
interface SavedOrder {
  orderNo?: string
  aiOrder?: { shouldPrice?: number; shouldBalancePrice?: number }
}

/**
 * Opens the payment page for an order that was just saved, whose query takes `more` besides the amounts, and answers
 * whether it has. Some payments begin with their page: none does for whoever has left, or is asked whether to. A
 * dialog that sells tells by `isWanted` that it has not been closed meanwhile.
 */
export function usePayPage(isWanted = () => true) {
  const page = usePage()
  return (ot: OrderType, { orderNo: oNo, aiOrder }: SavedOrder = {}, more?: QueryInput): boolean => {
    if (!isWanted() || !mayProceed(page)) return false
    const amounts = { p: aiOrder?.shouldPrice, b: aiOrder?.shouldBalancePrice }
    open('pages/common/pay/index', { ot, oNo, ...amounts, ...more })
    return true
  }
}

/**
 * Lets a page save an order whose price it has shown, and pay for it; where beans are taken at once, `more` names how many
 * were `shown`. A refusal ends it there: the member has been told.
 * Gives the number of the order whose payment page has opened. Where nothing is left of an order that was never paid, another
 * one can take its place; others go through `useOnce`.
 */
export function useOrder(isWanted?: () => boolean) {
  const pay = usePayPage(isWanted)
  return oneAtATime(async (order: OrderRequest, more?: QueryInput) => {
    const reply = await doSaveOrder(order)
    if (reply?.code === 0 && pay(order.orderType, reply.data, more)) return reply.data?.orderNo
  })
}

/**
 * For a page that has shown a price of its own: the server prices the order before it is placed. Answers whether it can be;
 * whoever leaves meanwhile orders nothing.
 */
export function usePriceCheck(isWanted = () => true) {
  const left = untilLeft()
  return async (order: OrderRequest): Promise<boolean> =>
    Boolean(await loadOrderPrice(order)) && !left.aborted && isWanted()
}

/** `useOrder` with that check before it. */
export function useBuy(isWanted?: () => boolean) {
  const isPriced = usePriceCheck(isWanted)
  const place = useOrder(isWanted)
  return oneAtATime(async (order: OrderRequest, more?: QueryInput) =>
    (await isPriced(order)) ? place(order, more) : undefined,
  )
}

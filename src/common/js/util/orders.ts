import { oneAtATime } from '@/common/js/oneAtATime'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { open, stack, type QueryInput } from '@/platform/pages'
import type { OrderInfo, OrderRequest, WalletBalance } from '@/types/order'
import type { ReplyEnvelope } from '@/types/reply'

type Callback<T> = (reply: ReplyEnvelope<T>) => void

/** Callers judge every reply themselves, refusals included. */
export function loadOrderPrice(order: OrderRequest, callback?: Callback<OrderInfo>) {
  return SERVICE.POSTREQUEST<OrderInfo>(API.common.calcPrice, order, callback)
}

/** Takes the very request that was priced. */
export function doSaveOrder(order: OrderRequest, callback?: Callback<OrderInfo>) {
  return SERVICE.POSTREQUEST<OrderInfo>(API.common.saveOrder, order, callback)
}

export function loadWalletBalance(callback?: Callback<WalletBalance>) {
  return SERVICE.GETREQUEST<WalletBalance>(API.my.wallet.balance, {}, callback)
}

/**
 * Prices and saves an order and opens the payment page for it, whose query takes `more` besides the amounts. A refusal
 * ends it there: the member has been told.
 */
export const buy = oneAtATime(async (order: OrderRequest, more?: QueryInput): Promise<void> => {
  const seller = stack().at(-1)?.route
  if (!(await loadOrderPrice(order))?.success) return
  const saved = await doSaveOrder(order)
  // Whoever has left meanwhile is not called back.
  if (!saved?.success || stack().at(-1)?.route !== seller) return
  const { orderNo, aiOrder } = saved.data ?? {}
  open('pages/common/pay/index', {
    ot: order.orderType,
    oNo: orderNo,
    p: aiOrder?.shouldPrice,
    b: aiOrder?.shouldBalancePrice,
    ...more,
  })
})

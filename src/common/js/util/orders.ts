import { oneAtATime } from '@/common/js/oneAtATime'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { open, stack, type QueryInput } from '@/platform/pages'
import type { OrderInfo, OrderRequest, WalletBalance } from '@/types/order'
import { dataOf, record } from './replies'

/** What the order costs; nothing after a refusal. */
export function loadOrderPrice(order: OrderRequest) {
  return dataOf(SERVICE.POSTREQUEST<OrderInfo>(API.common.calcPrice, order), record)
}

/** Takes the very request that was priced. */
export function doSaveOrder(order: OrderRequest) {
  return dataOf(SERVICE.POSTREQUEST<OrderInfo>(API.common.saveOrder, order), record)
}

export function loadWalletBalance() {
  return dataOf(SERVICE.GETREQUEST<WalletBalance>(API.my.wallet.balance), record)
}

/**
 * Prices and saves an order and opens the payment page for it, whose query takes `more` besides the amounts. A refusal
 * ends it there: the member has been told.
 */
export const buy = oneAtATime(async (order: OrderRequest, more?: QueryInput): Promise<void> => {
  const seller = stack().at(-1)?.route
  if (!(await loadOrderPrice(order))) return
  const saved = await doSaveOrder(order)
  // Whoever has left meanwhile is not called back.
  if (!saved || stack().at(-1)?.route !== seller) return
  const { orderNo, aiOrder } = saved
  open('pages/common/pay/index', {
    ot: order.orderType,
    oNo: orderNo,
    p: aiOrder?.shouldPrice,
    b: aiOrder?.shouldBalancePrice,
    ...more,
  })
})

import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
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

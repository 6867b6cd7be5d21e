import { currentMember } from '@/common/js/attempts'
import { checkPayment } from '@/common/js/util/orders'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { SHOWMESSAGEINFO } from '@/config/service/reply'
import { getToken } from '@/config/session'
import { delivered, isAwaited, undelivered, watchPurchases, type ChargedPurchase } from '@/platform/payment'
import { inTurn } from '@/platform/tabs'
import { PayType } from '@/types/order'
import { keepArrival, keepPayment } from './attempts'

/** `bought`: Apple was paid for this purchase; `unclear`: it was or will be, and the server has not taken the payment. */
export type Outcome = 'none' | 'bought' | 'unclear'

/**
 * Sends the receipts of the member's Apple purchases that the server has not taken yet; quietly, unless an order is being
 * paid. A member who buys the same product again gets what was paid for, and is not charged twice, where the server takes
 * the first receipt only now. One that it had already is an arrival, of which the member is told before another purchase.
 */
export const sendReceipts = (orderNo?: string, productid?: string): Promise<Outcome> =>
  inTurn('receipts', () => send(orderNo, productid))

/** The same whenever one may have come, from the start of the app on. */
export const watchReceipts = () => watchPurchases(() => void sendReceipts())

async function send(orderNo?: string, productid?: string): Promise<Outcome> {
  if (!getToken()) return 'none'
  const member = currentMember()
  const quietly = { showLoading: Boolean(orderNo), showNoAnswer: Boolean(orderNo), showError: false }

  const stateOf = (purchase: ChargedPurchase) => checkPayment(purchase.orderNo, PayType.apple, quietly)
  function take({ orderNo, productid }: ChargedPurchase, isBoughtNow = false) {
    delivered(orderNo)
    keepPayment(orderNo, PayType.apple, member, true)
    if (!isBoughtNow) keepArrival(productid)
  }

  for (const purchase of await undelivered()) {
    if (purchase.member !== member) continue
    const isThis = purchase.orderNo === orderNo
    const isAlike = !isThis && purchase.productid === productid
    const isWanted = isThis || isAlike
    const before = isAlike ? await stateOf(purchase) : 'open'
    if (before === 'none') return 'unclear'
    if (before === 'paid') {
      take(purchase)
      continue
    }
    const body = { orderNo: purchase.orderNo, wxCodeUrl: purchase.receipt }
    const reply = await SERVICE.POSTREQUEST(API.common.applePay, body, quietly)
    if (!reply) return 'unclear'
    // A receipt whose answer was lost can be refused the second time, because its order is paid.
    const answer = reply.code === 0 ? 'paid' : await stateOf(purchase)
    if (answer === 'none') return 'unclear'
    if (answer === 'paid') {
      take(purchase, isWanted)
      if (isWanted) return 'bought'
    } else if (isWanted) {
      SHOWMESSAGEINFO(reply)
      return 'unclear'
    }
  }
  return isAwaited(orderNo) ? 'unclear' : 'none'
}

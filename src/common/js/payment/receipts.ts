import { currentMember } from '@/common/js/attempts'
import { checkPayment } from '@/common/js/util/orders'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { SHOWMESSAGEINFO } from '@/config/service/reply'
import { getToken } from '@/config/session'
import { delivered, isAwaited, undelivered } from '@/platform/payment'
import { PayType } from '@/types/order'
import { keepPayment } from './attempts'

/** `bought`: Apple was paid for this purchase; `unclear`: it was or will be, and the server has not taken the payment. */
export type Outcome = 'none' | 'bought' | 'unclear'

/**
 * Sends the receipts of the member's Apple purchases that the server has not taken yet; quietly, unless an order is being
 * paid. A member who buys the same product again after a lost answer gets what was paid for, and is not charged twice.
 */
export async function sendReceipts(orderNo?: string, productid?: string): Promise<Outcome> {
  if (!getToken()) return 'none'
  const member = currentMember()
  for (const purchase of await undelivered()) {
    if (purchase.member !== member && purchase.member !== undefined) continue
    const body = { orderNo: purchase.orderNo, wxCodeUrl: purchase.receipt }
    const quietly = { showLoading: Boolean(orderNo), showError: false }
    const reply = await SERVICE.POSTREQUEST(API.common.applePay, body, quietly)
    if (!reply) return 'unclear'
    // A receipt whose answer was lost can be refused the second time, because its order is paid.
    const answer = reply.success ? 'paid' : await checkPayment(purchase.orderNo, PayType.apple, quietly)
    if (answer === 'none') return 'unclear'
    // Whose an old purchase is, only the server knows: it tells nobody else about the order.
    const isOwn = purchase.member === member || answer !== 'refused'
    const isWanted = purchase.orderNo === orderNo || (isOwn && purchase.productid === productid)
    if (answer === 'paid') {
      delivered(purchase.orderNo)
      keepPayment(purchase.orderNo, PayType.apple, member, true)
      if (isWanted) return 'bought'
    } else if (isWanted) {
      SHOWMESSAGEINFO(reply)
      return 'unclear'
    }
  }
  return isAwaited(orderNo) ? 'unclear' : 'none'
}

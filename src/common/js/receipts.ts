import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { SHOWMESSAGEINFO } from '@/config/service/reply'
import { getToken } from '@/config/session'
import { delivered, undelivered } from '@/platform/payment'
import { PayStatus, PayType, type PayCheckReply } from '@/types/order'

/** `bought`: Apple was paid for this purchase; `unclear`: it was, but the server has not taken the payment. */
export type Outcome = 'none' | 'bought' | 'unclear'

/**
 * Sends the receipts of Apple purchases that the server has not taken yet; quietly, unless an order is being paid. A
 * member who buys the same product again after a lost answer gets what was paid for, and is not charged twice.
 */
export async function sendReceipts(orderNo?: string, productid?: string): Promise<Outcome> {
  if (!getToken()) return 'none'
  for (const purchase of await undelivered()) {
    const isWanted = purchase.orderNo === orderNo || purchase.productid === productid
    const body = { orderNo: purchase.orderNo, wxCodeUrl: purchase.receipt }
    const reply = await SERVICE.POSTREQUEST(API.common.applePay, body, {
      showLoading: Boolean(orderNo),
      showError: false,
    })
    const isTaken = reply && (reply.success || (await isPaid(purchase.orderNo)))
    if (isTaken === undefined) return 'unclear'
    if (isTaken) {
      delivered(purchase.orderNo)
      if (isWanted) return 'bought'
    } else if (isWanted) {
      SHOWMESSAGEINFO(reply)
      return 'unclear'
    }
  }
  return 'none'
}

/** A receipt whose answer was lost can be refused the second time, because its order is paid. */
async function isPaid(orderNo: string): Promise<boolean | undefined> {
  const path = API.common.checkPay(orderNo, PayType.apple)
  const reply = await SERVICE.POSTREQUEST<PayCheckReply>(path, {}, { showLoading: false, showError: false })
  return reply && reply.data?.payStatus === PayStatus.paid
}

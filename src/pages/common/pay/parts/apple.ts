import { showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { loading } from '@/platform/notice'
import { delivered, iap, pay, undelivered } from '@/platform/payment'

/** `bought`: Apple was paid for this purchase; `unclear`: it was, but the server has not taken the payment. */
type Outcome = 'none' | 'bought' | 'unclear'

/**
 * Sends the receipts that the server has not taken yet. A member who buys the same product again after a lost answer
 * gets what was paid for, and is not charged twice.
 */
export async function sendReceipts(orderNo: string, productid?: string): Promise<Outcome> {
  for (const purchase of undelivered()) {
    const isThisOrder = purchase.orderNo === orderNo
    const body = { orderNo: purchase.orderNo, wxCodeUrl: purchase.receipt }
    const reply = await SERVICE.POSTREQUEST(API.common.applePay, body, undefined, true, isThisOrder)
    if (reply?.success) {
      delivered(purchase.orderNo)
      if (isThisOrder || purchase.productid === productid) return 'bought'
    } else if (!reply || isThisOrder) {
      return 'unclear'
    }
  }
  return 'none'
}

/** Lets Apple charge for an order; the server then delivers for the receipt. */
export async function buyFromApple(orderNo: string, productid: string): Promise<Outcome> {
  try {
    loading.show('检测支付环境...')
    await iap.products([productid])
  } catch (failure) {
    const { errMsg, message = '' } = failure as { errMsg?: string; message?: string }
    loading.hide()
    showToast(`该商品未录入：${errMsg ?? message}`)
    return 'none'
  }
  try {
    loading.show('支付中...')
    await pay({ provider: 'appleiap', order: { productid, username: orderNo } })
  } catch (failure) {
    // Apple has told the member, who may have broken it off.
    console.debug('pay: Apple has not charged', failure)
    return 'none'
  } finally {
    loading.hide()
  }
  return sendReceipts(orderNo)
}

import { showToast } from '@/common/js/util'
import { loading } from '@/platform/notice'
import { iap, isAwaited, pay, type AppleOrder } from '@/platform/payment'
import { sendReceipts, type Outcome } from './receipts'

/** Lets Apple charge for an order; the server then delivers for the receipt. */
export async function buyFromApple(order: AppleOrder): Promise<Outcome> {
  try {
    await loading.during(iap.products([order.productid]), '检测支付环境...')
  } catch (failure) {
    const { errMsg, message = '' } = failure as { errMsg?: string; message?: string }
    showToast(`该商品未录入：${errMsg ?? message}`)
    return 'none'
  }
  try {
    await loading.during(pay({ provider: 'appleiap', order }), '支付中...')
  } catch (failure) {
    // Apple has told the member, who may have broken it off.
    console.debug('pay: Apple has not charged', failure)
    return isAwaited(order.username) ? 'unclear' : 'none'
  }
  return sendReceipts(order.username)
}

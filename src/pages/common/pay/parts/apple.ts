import { sendReceipts, type Outcome } from '@/common/js/receipts'
import { showToast } from '@/common/js/util'
import { loading } from '@/platform/notice'
import { iap, pay } from '@/platform/payment'

/** Lets Apple charge for an order; the server then delivers for the receipt. */
export async function buyFromApple(orderNo: string, productid: string): Promise<Outcome> {
  try {
    await loading.during(iap.products([productid]), '检测支付环境...')
  } catch (failure) {
    const { errMsg, message = '' } = failure as { errMsg?: string; message?: string }
    showToast(`该商品未录入：${errMsg ?? message}`)
    return 'none'
  }
  try {
    const paying = pay({ provider: 'appleiap', order: { productid, username: orderNo } })
    await loading.during(paying, '支付中...')
  } catch (failure) {
    // Apple has told the member, who may have broken it off.
    console.debug('pay: Apple has not charged', failure)
    return 'none'
  }
  return sendReceipts(orderNo)
}

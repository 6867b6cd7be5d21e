import { sendReceipts, type Outcome } from '@/common/js/receipts'
import { showToast } from '@/common/js/util'
import { loading } from '@/platform/notice'
import { iap, pay } from '@/platform/payment'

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

import { currentMember } from '@/common/js/attempts'
import { useOnce } from '@/common/js/once'
import { paymentOf } from '@/common/js/payment/attempts'
import { checkPayment, doSaveOrder, loadVideoDetail, showToast, usePayPage } from '@/common/js/util'
import { systemText } from '@/platform/locale'
import { useNavigation } from '@/platform/pages'
import { PayType, type OrderRequest, type OrderType } from '@/types/order'
import { VideoStatus, type DigitalVideo } from '@/types/video'
import { isPaidFor } from '../../parts/wizard'

export type VideoOrder = Extract<OrderRequest, { orderType: typeof OrderType.video }>

/**
 * Orders a made video and leads to its payment. It is sold once: where its record names an order, from another tab or from
 * before a reload, that one is paid and no other, and nothing is where it is paid already. Takes the beans that the page has
 * `shown` for it.
 */
export function useVideoOrder(order: VideoOrder) {
  const once = useOnce()
  const pay = usePayPage()
  const { replace } = useNavigation()
  let video: DigitalVideo | undefined

  async function isOrdered(): Promise<boolean | undefined> {
    const reply = await loadVideoDetail(order.shortVideoId)
    video = reply?.data
    if (reply?.code !== 0) return
    if (!video) return false
    const { orderNo, status } = video
    if (isPaidFor(video) || isUnpaid(video)) return true
    // One that was paid for and has failed can be made again.
    if (!orderNo || status !== VideoStatus.unpaid) return false
    // That order was cancelled, or it is paid and the video does not tell yet.
    const { isPaid, payType = PayType.wechat } = paymentOf(orderNo, currentMember()) ?? {}
    const payment = isPaid ? 'paid' : await checkPayment(orderNo, payType, { showError: false })
    return payment === 'none' ? undefined : payment === 'paid'
  }

  return async (shown?: number): Promise<void> => {
    const { isTaken, reply } = await once({
      kind: 'video order',
      subjects: [order.shortVideoId],
      send: (options) => doSaveOrder(order, options),
      isDone: isOrdered,
      asksFirst: true,
    })
    if (!isTaken) return
    if (reply) pay(order.orderType, reply.data, { isBPay: 'Y', shown })
    // Its price may not be the one that this page shows: nothing is paid before the member has seen it.
    else if (isUnpaid(video)) pay(order.orderType, { orderNo: video.orderNo, aiOrder: video })
    else if (replace('pages/video/index')) showToast(systemText('alreadyPaid'))
  }
}

const isUnpaid = (video?: DigitalVideo): video is DigitalVideo =>
  video?.status === VideoStatus.unpaid && video.orderStatus === 1 && Boolean(video.orderNo)

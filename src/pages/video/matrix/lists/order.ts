import { reactive } from 'vue'
import { useLoaded } from '@/common/js/loaded'
import { useOnce } from '@/common/js/once'
import { createSettlement } from '@/common/js/payment/settlement'
import { doSaveOrder, loadMatrixDetail, loadWalletBalance, showToast, usePayPage } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { systemText } from '@/platform/locale'
import { loading } from '@/platform/notice'
import { onUnload, useNavigation } from '@/platform/pages'
import { MatrixTaskStatus } from '@/types/matrix'
import { OrderType, PayType, type OrderInfo, type WalletBalance } from '@/types/order'

/**
 * The order of a mix-cut task. Beans that the member has are taken on this page, everything else by the payment page. The
 * task is ordered once: an order that was saved already is paid, and no other.
 */
export function useTaskOrder(cutId: string) {
  const request = { orderType: OrderType.mixCut, mixCutId: Number(cutId) }
  const once = useOnce()
  const openPayPage = usePayPage()
  const { replace } = useNavigation()
  let settlement: ReturnType<typeof createSettlement> | undefined
  onUnload(() => settlement?.close())

  const price = useLoaded<OrderInfo>({}, (options) =>
    SERVICE.POSTREQUEST(API.common.calcPrice, request, options),
  )
  const wallet = useLoaded<WalletBalance>({}, loadWalletBalance)

  const end = () => replace('pages/video/index')

  async function savedOrder(): Promise<OrderInfo | undefined> {
    if (price.data?.exitsOrder) return price.data
    const { isTaken, reply } = await once({
      kind: 'mix-cut order',
      subjects: [cutId],
      send: (options) => doSaveOrder(request, options),
      async isDone() {
        await price.load()
        return price.failure ? undefined : price.data?.exitsOrder === true
      },
      asksFirst: true,
    })
    if (reply?.data) Object.assign(price.data ?? {}, reply.data, { exitsOrder: true })
    return isTaken ? price.data : undefined
  }

  return reactive({
    price,
    wallet,
    load: () => Promise.all([price.load(), wallet.load()]),
    /** In beans; missing until it is known. */
    get beans(): number | undefined {
      return price.data?.aiOrder?.shouldBalancePrice
    },
    get hasBeans(): boolean {
      return this.beans !== undefined && (wallet.data?.digitalCoinBalance ?? 0) >= this.beans
    },

    async payWithBeans(): Promise<void> {
      const order = await savedOrder()
      if (!order?.orderNo) return
      settlement ??= createSettlement(order.orderNo, '')
      await settlement.payOnce(PayType.beans)
      if (settlement.isSuccess) end()
      // There the member sees what becomes of a payment that nobody has confirmed.
      else if (settlement.state === 'begun') openPayPage(OrderType.mixCut, order, { cutId })
    },

    async payElsewhere(): Promise<void> {
      const order = await savedOrder()
      if (order) openPayPage(OrderType.mixCut, order, { cutId })
    },

    /** Drops the task, unless it is being made already: what was paid for stays. */
    async giveUp(): Promise<void> {
      await loading.during(Promise.resolve(settlement?.check()))
      const task = await loadMatrixDetail(cutId)
      if (task?.code !== 0) return
      const { status = MatrixTaskStatus.making } = task.data ?? {}
      if (status !== MatrixTaskStatus.making && status !== MatrixTaskStatus.unpaid)
        return void (end() && showToast(systemText('alreadyPaid')))
      if (settlement?.state === 'begun') return void showToast(systemText('payUnclear'))
      if ((await SERVICE.POSTREQUEST(API.video.matrix.deleteMatrix(cutId), {}))?.success) end()
    },
  })
}

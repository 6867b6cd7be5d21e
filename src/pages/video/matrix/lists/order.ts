import { reactive } from 'vue'
import { LANMSG } from '@/app/store'
import { isGoneBy } from '@/common/js/deletion'
import { failureOf, failureText, isGone, useLoaded } from '@/common/js/loaded'
import { useOnce } from '@/common/js/once'
import { createSettlement } from '@/common/js/payment/settlement'
import { doSaveOrder, loadMatrixDetail, loadWalletBalance, showToast, usePayPage } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { systemText } from '@/platform/locale'
import { loading } from '@/platform/notice'
import { mayProceed, onUnload, useNavigation, usePage } from '@/platform/pages'
import { MatrixTaskStatus } from '@/types/matrix'
import type { MixCutShot, MixCutTask } from '@/types/mixCut'
import { OrderType, PayType, type OrderInfo, type WalletBalance } from '@/types/order'
import { keepsShots } from '../../parts/keptShots'
import { hasStatus } from '../../parts/learning/ways'
import { MATRIX_TASKS } from '../../parts/way'
import { useShots } from '../setCamera/shots'

const isOpen = ({ status = MatrixTaskStatus.making }: Partial<MixCutTask> = {}) =>
  hasStatus({ status }, MatrixTaskStatus.making, MatrixTaskStatus.unpaid)

/**
 * The order of a mix-cut task. Beans that the member has are taken on this page, everything else by the payment page. The
 * task is ordered once: an order that was saved already is paid, and no other.
 */
export function useTaskOrder(cutId: string) {
  const request = { orderType: OrderType.mixCut, mixCutId: Number(cutId) }
  const page = usePage()
  const once = useOnce()
  const openPayPage = usePayPage()
  const { open, replace } = useNavigation()
  const shots = useShots(cutId)
  let isPaid = false
  /** The member has chosen so since the order was last asked for. */
  let isGivenUp = false
  let settlement: ReturnType<typeof createSettlement> | undefined
  onUnload(() => settlement?.close())

  /** Knows what earlier payments have left open. One that was refused can be tried again. */
  function settlementOf(orderNo: string, isWanted?: () => boolean) {
    settlement?.close()
    return (settlement = createSettlement(orderNo, '', isWanted))
  }

  const price = useLoaded<OrderInfo>({}, (options) =>
    SERVICE.POSTREQUEST(API.common.calcPrice, request, options),
  )
  const wallet = useLoaded<WalletBalance>({}, loadWalletBalance)

  /** What the task costs; missing until that is known. */
  const priceInBeans = () => price.data?.aiOrder?.shouldBalancePrice

  const end = () => replace('pages/video/index', MATRIX_TASKS)
  const leavePaid = () => void (end() && showToast(systemText('alreadyPaid')))

  /**
   * What an earlier visit could not save of the shots belongs into the order. Answers whether the server has it. One that it
   * refuses can be changed on the page of the shots.
   */
  async function areShotsStored(): Promise<boolean> {
    if (!keepsShots(cutId)) return true
    await loading.during(shots.list.load())
    if (shots.list.failure) return showToast(failureText(shots.list.failure))
    const isStored = await shots.isStored()
    shots.list.keep()
    const isRefused = ({ id }: MixCutShot) => (shots.list.failureOf(id) ?? 'lost') !== 'lost'
    if (shots.list.rows?.some(isRefused)) open('pages/video/matrix/setCamera/index', { cutId })
    return isStored
  }

  /** Also before a reload, or from another phone; nothing when the server does not tell. */
  async function isOrdered(): Promise<boolean | undefined> {
    const task = await loadMatrixDetail(cutId)
    if (task?.code !== 0) return
    isPaid = !isOpen(task.data)
    if (isPaid) return true
    await price.load()
    return price.failure ? undefined : price.data?.exitsOrder === true
  }

  /** Gives the order to pay. */
  async function savedOrder(): Promise<OrderInfo | undefined> {
    isGivenUp = false
    if (!(await areShotsStored())) return
    const { isTaken, reply } = await once({
      kind: 'mix-cut order',
      subjects: [cutId],
      send: (options) => doSaveOrder(request, options),
      isDone: isOrdered,
      asksFirst: true,
    })
    if (isPaid) return leavePaid()
    if (reply?.data) Object.assign(price.data ?? {}, reply.data)
    return isTaken && !isGivenUp ? price.data : undefined
  }

  return reactive({
    price,
    wallet,
    load: () => Promise.all([price.load(), wallet.load()]),
    get beans() {
      return priceInBeans()
    },
    get hasBeans(): boolean {
      const balance = Number(wallet.data?.digitalCoinBalance ?? 0)
      return this.beans !== undefined && balance >= Number(this.beans)
    },

    /**
     * Takes what the member was shown, unless that is `cancelled` or the member is leaving once the order is saved. Where the
     * task has changed elsewhere, its new price shows first.
     */
    async payWithBeans(cancelled: AbortSignal): Promise<void> {
      const shown = priceInBeans()
      const order = await savedOrder()
      if (!order?.orderNo) return
      if (Number(order.aiOrder?.shouldBalancePrice) !== Number(shown)) {
        showToast(systemText('priceChanged'))
        return loading.during(price.load())
      }
      const payment = settlementOf(order.orderNo, () => !cancelled.aborted && mayProceed(page))
      await payment.payOnce(PayType.beans)
      if (payment.isSuccess) return isGivenUp ? leavePaid() : void end()
      // The order may have been cancelled.
      if (payment.state !== 'begun') return void price.load()
      // There the member sees what becomes of a payment that nobody has confirmed.
      if (!openPayPage(OrderType.mixCut, order, { cutId })) showToast(LANMSG.pay.unclear)
    },

    async payElsewhere(): Promise<void> {
      const order = await savedOrder()
      if (order) openPayPage(OrderType.mixCut, order, { cutId })
    },

    /** Drops the task, unless it is being made already: what was paid for stays. */
    async giveUp(): Promise<void> {
      isGivenUp = true
      // Another phone may have ordered it since.
      if (!price.data?.orderNo) {
        await loading.during(price.load())
        if (price.failure === 'lost') return
      }
      const payment = price.data?.orderNo ? settlementOf(price.data.orderNo) : undefined
      if ((await loading.during(Promise.resolve(payment?.catchUp()))) === 'none') return
      const task = await loadMatrixDetail(cutId)
      if (isGone(failureOf(task))) return void end()
      if (task?.code !== 0) return
      if (!isOpen(task.data) || payment?.isSuccess) return leavePaid()
      if (payment?.state === 'begun') return void showToast(LANMSG.pay.unclear)
      // Who has gone back once more may have chosen to keep it.
      if (!mayProceed(page)) return
      const send = () => SERVICE.POSTREQUEST(API.video.matrix.deleteMatrix(cutId), {})
      if (await isGoneBy(send, (options) => loadMatrixDetail(cutId, options))) end()
    },
  })
}

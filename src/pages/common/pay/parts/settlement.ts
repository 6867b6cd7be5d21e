import { reactive } from 'vue'
import { LANMSG } from '@/app/store'
import { oneAtATime } from '@/common/js/oneAtATime'
import { sendReceipts } from '@/common/js/receipts'
import { showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { SHOWMESSAGEINFO } from '@/config/service/reply'
import { parsed } from '@/platform/http'
import { pay, providers } from '@/platform/payment'
import { PayStatus, PayType, type PayCheckReply, type PayOrderReply } from '@/types/order'
import type { ReplyEnvelope } from '@/types/reply'
import { buyFromApple } from './apple'
import { PAY_TYPES } from './payTypes'
import { forgetUnsettled, keepUnsettled, unsettledOf } from './unsettled'

/**
 * Where the money for an order stands, as far as the app knows.
 * - `unpaid`: none was set moving.
 * - `begun`: it may have moved; only the server can tell.
 * - `failed`, `paid`: the server has told.
 */
type State = 'unpaid' | 'begun' | 'failed' | 'paid'

const CHECK_AFTER = 2000
const APP_MISSING = -8

/**
 * Sees to it that the money for an order moves once: `begin` comes before whatever can move it, and once begun, the
 * server must have answered that the order is unpaid before anything else can. Purchases from Apple are noted by the
 * platform instead, and `sendReceipts` tells what became of them. `id` is what the order buys.
 */
export function createSettlement(orderNo: string, id: string) {
  /** Begun before the page was left, or before the phone ended the app. */
  const earlier = unsettledOf(orderNo)
  /** Of the last attempt; the server is asked about it by this. */
  let payType: PayType = earlier ?? PayType.beans
  /** The one result check, from its planning to its answer. */
  let timer: ReturnType<typeof setTimeout> | undefined
  let isClosed = false

  const settlement = reactive({
    state: (earlier ? 'begun' : 'unpaid') as State,
    /** A final result is known. */
    get hasPayStatus(): boolean {
      return this.state === 'failed' || this.state === 'paid'
    },
    get isSuccess(): boolean {
      return this.state === 'paid'
    },
    payOnce: oneAtATime(payOnce),
    lookAfter,
    giveUp,
    close,
  })

  async function payOnce(chosen: PayType, applePayPrefix: string): Promise<void> {
    if (settlement.hasPayStatus) return
    const productid = applePayPrefix + id
    // Without an id the product does not tell what was bought with it.
    if (!(await isUnpaid(id && productid)) || isClosed) return
    payType = chosen
    if (payType === PayType.beans || payType === PayType.reward) await payFromBalance()
    else await payByProvider(productid)
  }

  /** False also when nobody answers what became of an earlier attempt. */
  async function isUnpaid(productid?: string): Promise<boolean> {
    const purchase = await sendReceipts(orderNo, productid)
    if (purchase === 'bought') finish('paid')
    if (purchase !== 'none') return false
    return settlement.state === 'unpaid' || isOpen(await askResult())
  }

  function begin(): void {
    settlement.state = 'begun'
    keepUnsettled(orderNo, payType)
  }

  /** A payment that failed can still turn out to be paid, never the other way round. */
  function finish(state: 'failed' | 'paid'): void {
    if (!settlement.isSuccess) settlement.state = state
    forgetUnsettled(orderNo)
  }

  /** The request itself moves the money, and its answer can be lost. */
  async function payFromBalance(): Promise<void> {
    begin()
    const reply = await requestPayment()
    if (!reply) lookAfter()
    else if (reply.success) finish('paid')
    else if (isOpen(await explain(reply))) finish('failed')
  }

  /** The request only prepares the order, which the provider then takes the money for. */
  async function payByProvider(productid: string): Promise<void> {
    const reply = await requestPayment()
    if (!reply || isClosed) return
    if (reply.code !== 0) return void (await explain(reply))
    const provider = PAY_TYPES[payType]?.provider
    if (!provider || !providers().some((one) => one.id === provider)) showToast(LANMSG.pay.payTips1)
    else if (provider !== 'appleiap') void handOver(provider, reply.data)
    else if ((await buyFromApple(orderNo, productid)) === 'bought') finish('paid')
  }

  function requestPayment() {
    const path = API.common.pay(orderNo, payType)
    return SERVICE.POSTREQUEST<PayOrderReply>(path, {}, { showError: false })
  }

  /** The provider's own report is no proof: the server tells how the payment ended. */
  async function handOver(provider: 'wxpay' | 'alipay', order?: PayOrderReply): Promise<void> {
    if (!order) return
    begin()
    planCheck()
    const { payParam = '' } = order
    try {
      await pay({ provider, order: provider === 'wxpay' ? parsed(payParam) : payParam })
    } catch (failure) {
      stopCheck()
      if ((failure as { code?: number }).code === APP_MISSING) showToast(LANMSG.pay.payTips2)
    }
  }

  /** Tells why the server refuses, unless it does so because the order is paid. */
  async function explain(refusal: ReplyEnvelope): Promise<number | undefined> {
    const payStatus = await askResult()
    if (payStatus !== PayStatus.paid) SHOWMESSAGEINFO(refusal)
    return payStatus
  }

  /** What the server knows of the payment; nothing when no answer came. */
  async function askResult(): Promise<number | undefined> {
    const reply = await SERVICE.POSTREQUEST<PayCheckReply>(API.common.checkPay(orderNo, payType))
    stopCheck()
    const payStatus = reply && (reply.data?.payStatus ?? 0)
    if (payStatus === PayStatus.paid) finish('paid')
    return payStatus
  }

  async function check(): Promise<void> {
    if ((await askResult()) === PayStatus.failed) finish('failed')
  }

  function planCheck(): void {
    timer ??= setTimeout(() => void check(), CHECK_AFTER)
  }

  function stopCheck(): void {
    clearTimeout(timer)
    timer = undefined
  }

  /** Checks once more, for instance when the member comes back from the provider's app. */
  function lookAfter(): void {
    const canChange = settlement.state === 'begun' || settlement.state === 'failed'
    if (canChange && !isClosed) planCheck()
  }

  /** Cancels the order, and answers whether it is cancelled: one that turns out to be paid is not. */
  async function giveUp(): Promise<boolean> {
    if (!(await isUnpaid())) return false
    const reply = await SERVICE.POSTREQUEST(API.common.cancelPay(orderNo), {}, { showError: false })
    if (reply?.success) forgetUnsettled(orderNo)
    else if (reply) await explain(reply)
    return reply?.success === true
  }

  function close(): void {
    isClosed = true
    stopCheck()
  }

  return settlement
}

const isOpen = (payStatus?: number) => payStatus !== undefined && payStatus !== PayStatus.paid

import { reactive } from 'vue'
import { LANMSG } from '@/app/store'
import { currentMember } from '@/common/js/attempts'
import { oneAtATime } from '@/common/js/oneAtATime'
import { checkPayment, isOwnBalance, showToast, type PaymentAnswer } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { isOnline, SHOWMESSAGEINFO, type CallOptions } from '@/config/service/reply'
import { parsed } from '@/platform/http'
import { loading } from '@/platform/notice'
import { pay, providers } from '@/platform/payment'
import { inTurn } from '@/platform/tabs'
import { PayType, type PayOrderReply } from '@/types/order'
import type { ReplyEnvelope } from '@/types/reply'
import { buyFromApple } from './apple'
import { forgetArrival, forgetPayment, keepArrival, keepPayment, paymentOf } from './attempts'
import { PAY_TYPES } from './payTypes'
import { sendReceipts, type Outcome } from './receipts'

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
 * platform instead, and `sendReceipts` tells what became of them. `id` is what the order buys. `isWanted` is asked before the
 * money moves: another order may have brought it already.
 */
export function createSettlement(
  orderNo: string,
  id: string,
  isWanted: () => boolean | Promise<boolean> = () => true,
) {
  const member = currentMember()
  /** Of the last attempt. Of an order that may have been paid elsewhere, every server can be asked by this one. */
  let payType: PayType = PayType.wechat
  /** Payments of this order that were begun, as far as this page knows. */
  let attempts = 0
  /** The one result check, from its planning to its answer. */
  let timer: ReturnType<typeof setTimeout> | undefined
  let isClosed = false

  const settlement = reactive({
    state: 'unpaid' as State,
    /** What the last question about a payment has brought. */
    answer: 'open' as PaymentAnswer,
    /** What Apple sells for this order. */
    productid: '',
    /** The member has chosen so since a payment was last asked for: none begins then. */
    isGivenUp: false,
    /** A final result is known. */
    get hasPayStatus(): boolean {
      return this.state === 'failed' || this.state === 'paid'
    },
    get isSuccess(): boolean {
      return this.state === 'paid'
    },
    /** Nobody tells what became of a payment: nothing more is paid until somebody does. */
    get isUnclear(): boolean {
      return this.answer === 'refused' || this.answer === 'none'
    },
    /** Some servers know nothing of payments from a balance. Then the member has to decide. */
    get mayStartAnew(): boolean {
      return this.answer === 'refused' && isOwnBalance(payType)
    },
    payOnce: oneAtATime((chosen: PayType) => {
      settlement.isGivenUp = false
      return loading.during(inTurn(`payment ${orderNo}`, () => payOnce(chosen)))
    }),
    catchUp,
    check,
    lookAfter,
    startAnew,
    giveUp,
    close,
  })
  recall()

  /** What happened before the page was opened again, or in another tab of the browser. */
  function recall(): void {
    const attempt = paymentOf(orderNo, member)
    if (!attempt || settlement.isSuccess) return
    payType = attempt.payType
    settlement.state = attempt.isPaid ? 'paid' : 'begun'
  }

  const isOff = () => isClosed || settlement.isGivenUp

  async function payOnce(chosen: PayType): Promise<void> {
    if (settlement.hasPayStatus) return
    if (currentMember() !== member) return void showToast(LANMSG.pay.otherMember)
    if (!isUnpaid(await inquire()) || !(await isWanted()) || isOff() || !isOnline()) return
    payType = chosen
    if (isOwnBalance(payType)) await payFromBalance()
    else await payByProvider()
  }

  /** Asks what became of earlier attempts: only an answer that the order is unpaid lets another one begin. */
  async function inquire(): Promise<PaymentAnswer> {
    // Without an id the product does not tell what was bought with it.
    const purchase = await sendReceipts(orderNo, id && settlement.productid)
    if (isPaidAfter(purchase)) return 'paid'
    if (purchase === 'unclear') return (settlement.answer = 'none')
    if (settlement.state === 'unpaid') return (settlement.answer = 'open')
    return askResult()
  }

  /** Receipts go out in the background too, such as when the member comes back from a bank's app. */
  function isPaidAfter(purchase: Outcome): boolean {
    recall()
    if (purchase === 'bought' || settlement.isSuccess) finish('paid')
    return settlement.isSuccess
  }

  async function askResult(options?: CallOptions): Promise<PaymentAnswer> {
    const answer = await checkPayment(orderNo, payType, options)
    stopCheck()
    if (answer === 'paid') finish('paid')
    if (settlement.state !== 'unpaid') settlement.answer = answer
    return answer
  }

  function begin(): void {
    attempts += 1
    settlement.state = 'begun'
    keepPayment(orderNo, payType, member)
  }

  /** A payment that failed can still turn out to be paid, never the other way round. */
  function finish(state: 'failed' | 'paid'): void {
    if (state === 'paid') forgetArrival(settlement.productid)
    recall()
    if (settlement.isSuccess) return
    settlement.state = state
    if (state === 'paid') keepPayment(orderNo, payType, member, true)
    else forgetPayment(orderNo, member)
  }

  /** The request itself moves the money, and its answer can be lost. */
  async function payFromBalance(): Promise<void> {
    begin()
    const reply = await requestPayment()
    if (!reply) return lookAfter()
    if (reply.code === 0) return finish('paid')
    const answer = await explain(reply)
    // The refusal itself is an answer where no server tells of such payments, unless an earlier one may be its reason.
    if (isUnpaid(answer) || (answer === 'refused' && attempts === 1)) finish('failed')
  }

  /** The request only prepares the order, which the provider then takes the money for. */
  async function payByProvider(): Promise<void> {
    const reply = await requestPayment()
    if (!reply || isOff()) return
    if (reply.code !== 0) return void (await explain(reply))
    const provider = PAY_TYPES[payType]?.provider
    if (!provider || !providers().some((one) => one.id === provider)) showToast(LANMSG.pay.payTips1)
    else if (provider === 'appleiap') await payApple()
    else void handOver(provider, reply.data)
  }

  async function payApple(): Promise<void> {
    const purchase = await buyFromApple({ productid: settlement.productid, username: orderNo, member })
    if (isPaidAfter(purchase)) {
      // Who did not wait for it hears of it before the next purchase.
      if (isClosed) keepArrival(settlement.productid)
    } else if (purchase === 'unclear') settlement.answer = 'none'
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
  async function explain(refusal: ReplyEnvelope): Promise<PaymentAnswer> {
    const answer = await askResult()
    if (answer !== 'paid') SHOWMESSAGEINFO(refusal)
    return answer
  }

  async function check(): Promise<void> {
    const asked = attempts
    const answer = await inquire()
    // The end of one attempt tells nothing of another that has begun meanwhile.
    if (answer === 'failed' && asked === attempts) finish('failed')
  }

  /**
   * For a page that was opened again: its order may have been paid meanwhile, even on another phone. Gives what is told of that.
   */
  async function catchUp(): Promise<PaymentAnswer | undefined> {
    await check()
    return settlement.state === 'unpaid' ? askResult({ showError: false }) : undefined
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
    recall()
    const canChange = settlement.state === 'begun' || settlement.state === 'failed'
    if (canChange && !isClosed) planCheck()
  }

  /** The member takes it that the last payment has failed. */
  function startAnew(): void {
    attempts += 1
    forgetPayment(orderNo, member)
    Object.assign(settlement, { state: 'unpaid', answer: 'open' })
  }

  /** Cancels the order, and answers whether it is cancelled: one that turns out to be paid is not. */
  async function giveUp(): Promise<boolean> {
    settlement.isGivenUp = true
    if (!isUnpaid(await inquire())) return false
    const reply = await SERVICE.POSTREQUEST(API.common.cancelPay(orderNo), {}, { showError: false })
    if (reply?.code === 0) forgetPayment(orderNo, member)
    else if (reply) await explain(reply)
    return reply?.code === 0
  }

  function close(): void {
    isClosed = true
    stopCheck()
  }

  return settlement
}

const isUnpaid = (answer: PaymentAnswer) => answer === 'open' || answer === 'failed'

import { reactive } from 'vue'
import { LANMSG } from '@/app/store'
import { oneAtATime } from '@/common/js/oneAtATime'
import { sendReceipts } from '@/common/js/receipts'
import { loadWalletBalance, showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { SHOWMESSAGEINFO } from '@/config/service/reply'
import { parsed } from '@/platform/http'
import type { Query } from '@/platform/pages'
import { pay, providers } from '@/platform/payment'
import { system } from '@/platform/system'
import { PayStatus, PayType, type OrderType, type PayCheckReply, type PayOrderReply } from '@/types/order'
import type { ReplyEnvelope } from '@/types/reply'
import { buyFromApple } from './apple'
import {
  automaticChoice,
  hasAppleProduct,
  isCovered,
  offeredTypes,
  PAY_TYPES,
  prefersBeans,
  showsChoice,
} from './payTypes'
import { forgetUnsettled, keepUnsettled, unsettledOf } from './unsettled'

const CHECK_AFTER = 2000
const CONFIRM_AFTER = 100
const APP_MISSING = -8

export type Payment = ReturnType<typeof createPayment>

/**
 * The payment of one order, from the choice of a pay type to its result. Its query: `ot` the order type, `oNo` the
 * order number, `p` the price in yuan, `b` the price in beans (of a bean recharge the beans it buys), `id` what is
 * bought, `isBPay` "Y" to pay with beans at once, `cutId` the task of a matrix order.
 *
 * Only a page of the app may have an order paid at once: an address from outside can be anybody's.
 */
export function createPayment(
  { ot, oNo: orderNo = '', p = '0', b = '0', id = '', isBPay, cutId }: Query,
  { isFromOutside = false } = {},
) {
  const orderType = Number(ot) as OrderType
  const isIos = system().appStore
  const isBeanPay = isBPay === 'Y' || prefersBeans(orderType)
  let applePayPrefix = ''

  /** Of a payment that was under way when the app last heard of it. */
  let unsettled = unsettledOf(orderNo)
  /** The result is asked for soon, or being asked for. */
  let isCheckPending = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let automatic: ReturnType<typeof setTimeout> | undefined
  let isClosed = false

  const payment = reactive({
    orderType,
    cutId,
    status: (orderType ? 'loading' : 'ready') as 'loading' | 'failed' | 'ready',
    shouldPrice: p,
    shouldBalancePrice: Number(b),
    beanBanlace: 0,
    rewardAmount: 0,
    payTypes: [] as PayType[],
    payType: undefined as PayType | undefined,
    showsChoice: true,
    /** A final result is known. */
    hasPayStatus: false,
    isSuccess: false,
    load,
    choose,
    confirm: oneAtATime(confirm),
    lookAfter,
    giveUp,
    close,
  })

  async function load(): Promise<void> {
    if (!orderType) return
    payment.status = 'loading'
    const [types, wallet, prefix] = await Promise.all([
      SERVICE.POSTREQUEST<number[]>(API.common.getOrderType(orderType)),
      loadWalletBalance(),
      isIos && hasAppleProduct(orderType)
        ? SERVICE.POSTREQUEST<string>(API.common.getApplePrefix(orderType))
        : { code: 0, data: '' },
    ])
    // A refused balance or prefix leaves the other ways to pay.
    if (types?.code !== 0 || !wallet || !prefix) {
      payment.status = 'failed'
      return
    }
    applePayPrefix = prefix.data ?? ''
    payment.payTypes = offeredTypes(types.data ?? [], orderType, isIos)
    payment.beanBanlace = wallet.data?.digitalCoinBalance ?? 0
    payment.rewardAmount = wallet.data?.rewardPendingAmount ?? 0
    payment.status = 'ready'
    if (wallet.data) chooseAutomatically()
  }

  function chooseAutomatically(): void {
    const { payType, isFinal } = automaticChoice(payment.payTypes, payment, { isBeanPay, isIos })
    payment.payType = payType
    payment.showsChoice = !isFinal || isFromOutside || showsChoice(orderType, isIos)
    if (isFinal && !isFromOutside && !isClosed)
      automatic = setTimeout(() => void payment.confirm(), CONFIRM_AFTER)
  }

  function choose(type: PayType): void {
    if (isCovered(type, payment)) payment.payType = type
  }

  async function confirm(): Promise<void> {
    const { payType } = payment
    if (payment.hasPayStatus || isClosed) return
    if (!payType) return void showToast(LANMSG.pay.payTips)
    if ((await isSettled()) || isClosed) return
    const isOwnBalance = payType === PayType.beans || payType === PayType.reward
    // The server may take the payment and its answer be lost.
    if (isOwnBalance) begin(payType)
    const path = API.common.pay(orderNo, payType)
    const reply = await SERVICE.POSTREQUEST<PayOrderReply>(path, {}, undefined, true, false)
    if (!reply) return lookAfter()
    if (isOwnBalance ? !reply.success : reply.code !== 0) return refuse(reply, isOwnBalance)
    if (isOwnBalance) return finish(true)
    if (isClosed) return
    const provider = PAY_TYPES[payType]?.provider
    if (!provider || !providers().some((one) => one.id === provider)) showToast(LANMSG.pay.payTips1)
    else if (provider !== 'appleiap') void handOver(provider, payType, reply.data)
    else if ((await buyFromApple(orderNo, applePayPrefix + id)) === 'bought') finish(true)
  }

  function begin(payType: PayType): void {
    unsettled = payType
    keepUnsettled(orderNo, payType)
  }

  /** An order that is paid already is refused as well. */
  async function refuse(reply: ReplyEnvelope, isFinal: boolean): Promise<void> {
    const payStatus = await askResult()
    if (payStatus === PayStatus.paid) return finish(true)
    SHOWMESSAGEINFO(reply)
    if (isFinal && payStatus !== undefined) finish(false)
  }

  /** Finds out what became of earlier attempts, so that nothing is paid for twice; without an answer it must wait. */
  async function isSettled(): Promise<boolean> {
    // Without an id the product does not tell what was bought with it.
    const earlier = await sendReceipts(orderNo, id && applePayPrefix + id)
    if (earlier === 'bought') finish(true)
    if (earlier !== 'none') return true
    if (unsettled === undefined) return false
    const payStatus = await askResult()
    if (payStatus === PayStatus.paid) finish(true)
    return payStatus === undefined || payStatus === PayStatus.paid
  }

  async function handOver(provider: 'wxpay' | 'alipay', payType: PayType, data?: PayOrderReply) {
    if (!data) return
    begin(payType)
    checkLater()
    const ownTimer = timer
    const { payParam = '' } = data
    try {
      // The provider's own report is no proof: the server tells how the payment ended.
      await pay({ provider, order: provider === 'wxpay' ? parsed(payParam) : payParam })
    } catch (failure) {
      // The report can be so late that the member has begun anew.
      if (timer !== ownTimer) return
      clearTimeout(timer)
      isCheckPending = false
      if ((failure as { code?: number }).code !== APP_MISSING) return
      unsettled = undefined
      forgetUnsettled(orderNo)
      showToast(LANMSG.pay.payTips2)
    }
  }

  function checkLater(): void {
    clearTimeout(timer)
    isCheckPending = true
    timer = setTimeout(() => void check(), CHECK_AFTER)
  }

  async function check(): Promise<void> {
    const payStatus = await askResult()
    if (payStatus === PayStatus.paid || payStatus === PayStatus.failed) finish(payStatus === PayStatus.paid)
  }

  /** Nothing when no answer came. */
  async function askResult(): Promise<number | undefined> {
    clearTimeout(timer)
    isCheckPending = true
    const path = API.common.checkPay(orderNo, unsettled ?? payment.payType ?? PayType.beans)
    const reply = await SERVICE.POSTREQUEST<PayCheckReply>(path)
    isCheckPending = false
    return reply && (reply.data?.payStatus ?? 0)
  }

  /** Checks once more, for instance when the member comes back from the provider's app. */
  function lookAfter(): void {
    if (unsettled !== undefined && !isCheckPending && !payment.isSuccess && !isClosed) checkLater()
  }

  /** A payment that failed can still turn out to be paid, never the other way round. */
  function finish(isPaid: boolean): void {
    payment.hasPayStatus = true
    payment.isSuccess ||= isPaid
    forgetUnsettled(orderNo)
  }

  /** Cancels the order, unless it turns out to be paid. */
  async function giveUp(): Promise<boolean> {
    if (await isSettled()) return false
    const reply = await SERVICE.POSTREQUEST(API.common.cancelPay(orderNo))
    if (reply?.success) forgetUnsettled(orderNo)
    else if (reply && (await askResult()) === PayStatus.paid) finish(true)
    return reply?.success === true
  }

  function close(): void {
    isClosed = true
    clearTimeout(timer)
    clearTimeout(automatic)
  }

  return payment
}

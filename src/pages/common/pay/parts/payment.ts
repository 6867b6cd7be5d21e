import { reactive } from 'vue'
import { LANMSG } from '@/app/store'
import { oneAtATime } from '@/common/js/oneAtATime'
import { loadWalletBalance, showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { parsed } from '@/platform/http'
import type { Query } from '@/platform/pages'
import { pay, providers } from '@/platform/payment'
import { system } from '@/platform/system'
import { PayStatus, PayType, type OrderType, type PayCheckReply, type PayOrderReply } from '@/types/order'
import { buyFromApple, sendReceipts } from './apple'
import {
  automaticChoice,
  hasAppleProduct,
  isCovered,
  offeredTypes,
  PAY_TYPES,
  prefersBeans,
  showsChoice,
} from './payTypes'

const CHECK_AFTER = 2000
const CONFIRM_AFTER = 100
const APP_MISSING = -8

export type Payment = ReturnType<typeof createPayment>

/**
 * The payment of one order, from the choice of a pay type to its result. Its query: `ot` the order type, `oNo` the
 * order number, `p` the price in yuan, `b` the price in beans (of a bean recharge the beans it buys), `id` what is
 * bought, `isBPay` "Y" to pay with beans at once, `cutId` the task of a matrix order.
 */
export function createPayment({ ot, oNo: orderNo = '', p = '0', b = '0', id = '', isBPay, cutId }: Query) {
  const orderType = Number(ot) as OrderType
  const isIos = system().appStore
  const isBeanPay = isBPay === 'Y' || prefersBeans(orderType)
  let applePayPrefix = ''

  /** Of a payment that was under way when the page last heard of it. */
  let unsettled: PayType | undefined
  /** The one pending check of the result. */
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
    if (types?.code !== 0 || wallet?.code !== 0 || prefix?.code !== 0) {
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
    payment.showsChoice = !isFinal || showsChoice(orderType, isIos)
    if (isFinal && !isClosed) automatic = setTimeout(() => void payment.confirm(), CONFIRM_AFTER)
  }

  function choose(type: PayType): void {
    if (isCovered(type, payment)) payment.payType = type
  }

  async function confirm(): Promise<void> {
    const { payType } = payment
    if (!payType) return void showToast(LANMSG.pay.payTips)
    if (await isSettled()) return
    const reply = await SERVICE.POSTREQUEST<PayOrderReply>(API.common.pay(orderNo, payType))
    if (payType === PayType.beans || payType === PayType.reward) {
      if (reply) return finish(reply.success === true)
      // The server may have taken the payment all the same.
      unsettled = payType
      return lookAfter()
    }
    if (reply?.code !== 0 || isClosed) return
    const provider = PAY_TYPES[payType]?.provider
    if (!provider || !providers().some((one) => one.id === provider)) showToast(LANMSG.pay.payTips1)
    else if (provider !== 'appleiap') void handOver(provider, payType, reply.data)
    else if ((await buyFromApple(orderNo, applePayPrefix + id)) === 'bought') finish(true)
  }

  /** Finds out what became of earlier attempts, so that nothing is paid for twice; without an answer it must wait. */
  async function isSettled(): Promise<boolean> {
    const earlier = await sendReceipts(orderNo, applePayPrefix + id)
    if (earlier === 'bought') finish(true)
    if (earlier !== 'none') return true
    if (unsettled === undefined) return false
    const payStatus = await askResult()
    if (payStatus === PayStatus.paid) finish(true)
    return payStatus === undefined || payStatus === PayStatus.paid
  }

  async function handOver(provider: 'wxpay' | 'alipay', payType: PayType, data?: PayOrderReply) {
    if (!data) return
    unsettled = payType
    checkLater()
    const { payParam = '' } = data
    try {
      // The provider's own report is no proof: the server tells how the payment ended.
      await pay({ provider, order: provider === 'wxpay' ? parsed(payParam) : payParam })
    } catch (failure) {
      clearTimeout(timer)
      timer = undefined
      if ((failure as { code?: number }).code !== APP_MISSING) return
      unsettled = undefined
      showToast(LANMSG.pay.payTips2)
    }
  }

  function checkLater(): void {
    clearTimeout(timer)
    timer = setTimeout(() => void check(), CHECK_AFTER)
  }

  async function check(): Promise<void> {
    const payStatus = await askResult()
    if (payStatus === PayStatus.paid || payStatus === PayStatus.failed) finish(payStatus === PayStatus.paid)
  }

  /** Nothing when no answer came. */
  async function askResult(): Promise<number | undefined> {
    clearTimeout(timer)
    const reply = await SERVICE.POSTREQUEST<PayCheckReply>(API.common.checkPay(orderNo, unsettled ?? 0))
    timer = undefined
    return reply && (reply.data?.payStatus ?? 0)
  }

  /** Checks once more, for instance when the member comes back from the provider's app. */
  function lookAfter(): void {
    if (unsettled !== undefined && timer === undefined && !payment.hasPayStatus && !isClosed) checkLater()
  }

  function finish(isPaid: boolean): void {
    payment.hasPayStatus = true
    payment.isSuccess ||= isPaid
  }

  /** Cancels the order. One that was paid after all stays, and shows its result soon. */
  async function giveUp(): Promise<boolean> {
    const reply = await SERVICE.POSTREQUEST(API.common.cancelPay(orderNo))
    if (!reply?.success) lookAfter()
    return reply?.success === true
  }

  function close(): void {
    isClosed = true
    clearTimeout(timer)
    clearTimeout(automatic)
  }

  return payment
}

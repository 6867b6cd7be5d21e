import { LANMSG } from '@/app/store'
import { failureOf, inPlace, type Failure } from '@/common/js/loaded'
import { forgetArrival, hasArrived } from '@/common/js/payment/attempts'
import {
  automaticChoice,
  hasAppleProduct,
  isCovered,
  offeredTypes,
  prefersBeans,
  showsChoice,
} from '@/common/js/payment/payTypes'
import { createSettlement } from '@/common/js/payment/settlement'
import { loadMemberDetail, loadWalletBalance, showToast } from '@/common/js/util'
import { isActivated } from '@/components/accounts/activation'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { isGiftPackOffered } from '@/config/session'
import { systemText } from '@/platform/locale'
import type { Query, useAsk } from '@/platform/pages'
import { system } from '@/platform/system'
import { OrderType, type PayType } from '@/types/order'

const CONFIRM_AFTER = 100
/** The page shows what it waits for, and what did not come. */
const IN_PLACE = inPlace(false)

export type Payment = ReturnType<typeof createPayment>

interface PaymentPage {
  isReopened?: boolean
  mayProceed?: () => boolean
  leave?: () => void
  ask?: ReturnType<typeof useAsk>
}

/**
 * The payment of one order: what the member can pay with, the choice, and the settlement that follows. Its query: `ot`
 * the order type, `oNo` the order number, `p` the price in yuan, `b` the price in beans (of a bean recharge the beans it
 * buys), `id` what is bought, `isBPay` "Y" to pay with beans at once, `shown` how many the seller's page has named for
 * it, `cutId` the task of a matrix order.
 *
 * Only a page that the member has just opened in the app may have its order paid at once. An address from outside can be
 * anybody's, and a browser that loads its pages anew does not know what has happened since. Nothing is paid at once either
 * while the member is asked whether to leave: `mayProceed` tells so then. Nor are more beans taken than were `shown`.
 * Where nothing is left to pay, the page is to `leave`.
 */
export function createPayment(
  { ot, oNo = '', p = '0', b = '0', id = '', isBPay, shown, cutId }: Query,
  { isReopened = false, mayProceed = () => true, leave = () => {}, ask }: PaymentPage = {},
) {
  const orderType = Number(ot) as OrderType
  const isIos = system().appStore
  const isBeanPay = isBPay === 'Y' || prefersBeans(orderType)
  const isDearer = isBeanPay && !(Number(b) <= Number(shown))

  const payment = Object.assign(
    createSettlement(oNo, id, async () => (await isAnother()) && (await isOnSale()) && mayProceed()),
    {
      orderType,
      cutId,
      /** Than the member knows, who has to see it before it is paid. */
      isDearer,
      isReady: !orderType,
      failure: undefined as Failure | undefined,
      shouldPrice: p,
      shouldBalancePrice: Number(b),
      /** Unknown until the server has told; so is the reward balance. */
      beanBanlace: undefined as number | undefined,
      rewardAmount: undefined as number | undefined,
      balanceFailure: undefined as Failure | undefined,
      payTypes: [] as PayType[],
      payType: undefined as PayType | undefined,
      showsChoice: true,
      load,
      loadBalances,
      choose,
      confirm,
    },
  )

  /** Whoever has waited for an earlier purchase may only believe that it was lost. */
  async function isAnother(): Promise<boolean> {
    if (!id || !hasArrived(payment.productid)) return true
    const texts = { content: LANMSG.pay.purchaseArrived, confirmText: LANMSG.pay.payAnew }
    if (!(await ask?.(texts))) return false
    forgetArrival(payment.productid)
    return true
  }

  /** What is sold once may have been ordered twice: in two tabs, or on two phones. Answers nothing when nobody told. */
  async function isSold(): Promise<boolean | undefined> {
    if (orderType === OrderType.activation) return isActivated(id)
    if (orderType !== OrderType.giftPack) return false
    return (await loadMemberDetail({ showLoading: true })) ? !isGiftPackOffered() : undefined
  }

  async function isOnSale(): Promise<boolean> {
    const isPaid = await isSold()
    if (isPaid) {
      showToast(systemText('alreadyPaid'))
      leave()
    }
    return isPaid === false
  }

  async function load(): Promise<void> {
    if (!orderType || payment.hasPayStatus) return
    payment.isReady = false
    payment.failure = undefined
    const [types, prefix] = await Promise.all([
      SERVICE.POSTREQUEST<number[]>(API.common.getOrderType(orderType), {}, IN_PLACE),
      isIos && hasAppleProduct(orderType)
        ? SERVICE.POSTREQUEST<string>(API.common.getApplePrefix(orderType), {}, IN_PLACE)
        : { code: 0, data: '' },
      loadBalances(),
    ])
    // A refused prefix leaves the other ways to pay, and so does a balance that did not come.
    payment.failure = failureOf(types) ?? (prefix ? undefined : 'lost')
    if (payment.failure) return
    payment.payTypes = offeredTypes((types?.data ?? []).map(Number), orderType, isIos)
    payment.productid = (prefix?.data ?? '') + id
    const isNew = payment.state === 'unpaid' && !isReopened
    if (!isNew) await payment.catchUp()
    payment.isReady = true
    if (!payment.balanceFailure) chooseAutomatically(isNew && !isDearer)
  }

  async function loadBalances(): Promise<void> {
    payment.balanceFailure = undefined
    const reply = await loadWalletBalance(IN_PLACE)
    payment.balanceFailure = failureOf(reply) ?? (reply?.data ? undefined : 'refused')
    payment.beanBanlace = reply?.data?.digitalCoinBalance
    payment.rewardAmount = reply?.data?.rewardPendingAmount
  }

  function chooseAutomatically(mayPay: boolean): void {
    const { payType, isFinal } = automaticChoice(payment.payTypes, payment, { isBeanPay, isIos })
    const mayBegin = () => !payment.isGivenUp && mayProceed()
    const paysAtOnce = isFinal && mayPay && mayBegin()
    payment.payType = payType
    payment.showsChoice = !paysAtOnce || showsChoice(orderType, isIos)
    if (paysAtOnce) setTimeout(() => mayBegin() && void confirm(), CONFIRM_AFTER)
  }

  function choose(type: PayType): void {
    if (isCovered(type, payment)) payment.payType = type
  }

  async function confirm(): Promise<void> {
    if (payment.payType) await payment.payOnce(payment.payType)
    else showToast(LANMSG.pay.payTips)
  }

  return payment
}

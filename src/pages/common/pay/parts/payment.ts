import { LANMSG } from '@/app/store'
import { showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { Query } from '@/platform/pages'
import { system } from '@/platform/system'
import type { OrderType, PayType, WalletBalance } from '@/types/order'
import {
  automaticChoice,
  hasAppleProduct,
  isCovered,
  offeredTypes,
  prefersBeans,
  showsChoice,
} from './payTypes'
import { createSettlement } from './settlement'

const CONFIRM_AFTER = 100

export type Payment = ReturnType<typeof createPayment>

/**
 * The payment of one order: what the member can pay with, the choice, and the settlement that follows. Its query: `ot`
 * the order type, `oNo` the order number, `p` the price in yuan, `b` the price in beans (of a bean recharge the beans it
 * buys), `id` what is bought, `isBPay` "Y" to pay with beans at once, `cutId` the task of a matrix order.
 *
 * Only a page of the app may have an order paid at once: an address from outside can be anybody's.
 */
export function createPayment(
  { ot, oNo = '', p = '0', b = '0', id = '', isBPay, cutId }: Query,
  { isFromOutside = false } = {},
) {
  const orderType = Number(ot) as OrderType
  const isIos = system().appStore
  const isBeanPay = isBPay === 'Y' || prefersBeans(orderType)
  let applePayPrefix = ''

  const payment = Object.assign(createSettlement(oNo, id), {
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
    load,
    choose,
    confirm,
  })

  async function load(): Promise<void> {
    if (!orderType) return
    payment.status = 'loading'
    const [types, wallet, prefix] = await Promise.all([
      SERVICE.POSTREQUEST<number[]>(API.common.getOrderType(orderType)),
      SERVICE.GETREQUEST<WalletBalance>(API.my.wallet.balance),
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
    if (isFinal && !isFromOutside) setTimeout(() => void confirm(), CONFIRM_AFTER)
  }

  function choose(type: PayType): void {
    if (isCovered(type, payment)) payment.payType = type
  }

  async function confirm(): Promise<void> {
    if (payment.payType) await payment.payOnce(payment.payType, applePayPrefix)
    else showToast(LANMSG.pay.payTips)
  }

  return payment
}

import type { LANMSG_ZH } from '@/app/messages'
import type { PaymentProvider } from '@/platform/payment'
import { OrderType, PayType } from '@/types/order'

interface PayTypeRow {
  /** Of the picture in static/common. */
  iconName: string
  /** Key of the label in `LANMSG.pay`. */
  desc: keyof typeof LANMSG_ZH.pay
  /** Without one the server settles the payment itself, or nothing here can take it. */
  provider?: PaymentProvider
}

/** What this page can offer, in the order shown. */
export const PAY_TYPES: Partial<Record<PayType, PayTypeRow>> = {
  [PayType.wechat]: { iconName: 'wechat', desc: 'wxpay', provider: 'wxpay' },
  [PayType.alipay]: { iconName: 'ali', desc: 'alipay', provider: 'alipay' },
  [PayType.paypal]: { iconName: 'paypal', desc: 'paypal' },
  [PayType.beans]: { iconName: 'bean', desc: 'beanpay' },
  [PayType.apple]: { iconName: 'apple', desc: 'applepay', provider: 'appleiap' },
  [PayType.paypal2]: { iconName: 'paypal', desc: 'paypal' },
  [PayType.reward]: { iconName: 'reward', desc: 'rewardpay' },
}

/** These are sold for money: no price in beans is shown. */
const unShowBeanOrderType: OrderType[] = [OrderType.beans, OrderType.giftPack, OrderType.sample]
export const hasBeanPrice = (orderType: OrderType) => !unShowBeanOrderType.includes(orderType)

/** Paid with beans at once when there are enough. */
const BEANS_FIRST: OrderType[] = [OrderType.platformAccounts, OrderType.cloudPhone, OrderType.activation]
export const prefersBeans = (orderType: OrderType) => BEANS_FIRST.includes(orderType)

const NO_APPLE_PRODUCT: OrderType[] = [OrderType.video, OrderType.mixCut, OrderType.sample, ...BEANS_FIRST]
export const hasAppleProduct = (orderType: OrderType) => !NO_APPLE_PRODUCT.includes(orderType)

/** Under the App Store's rules most orders are paid without a choice. */
const CHOICE_ON_IOS: OrderType[] = [
  OrderType.mixCut,
  OrderType.cloudPhone,
  OrderType.activation,
  OrderType.sample,
]
export const showsChoice = (orderType: OrderType, isIos: boolean) =>
  !isIos || CHOICE_ON_IOS.includes(orderType)

/** Goods that are sent to the member may be paid in any way; the App Store wants its share of all others. */
export function offeredTypes(allowed: readonly number[], orderType: OrderType, isIos: boolean): PayType[] {
  const onlyApple = isIos && orderType !== OrderType.sample
  return (Object.keys(PAY_TYPES).map(Number) as PayType[]).filter(
    (type) =>
      allowed.includes(type) &&
      (onlyApple ? type === PayType.beans || type === PayType.apple : type !== PayType.apple),
  )
}

/** A balance is missing until the server has told it. */
export interface Funds {
  beanBanlace?: number
  rewardAmount?: number
  /** In beans. */
  shouldBalancePrice: number
  /** In yuan, as the seller's page wrote it. */
  shouldPrice: string
}

/** Whether the member's own balance covers the price; other ways to pay have none. */
export function isCovered(
  type: PayType,
  { beanBanlace = NaN, rewardAmount = NaN, shouldBalancePrice, shouldPrice }: Funds,
): boolean {
  if (type === PayType.beans) return beanBanlace > 0 && beanBanlace >= shouldBalancePrice
  return type !== PayType.reward || rewardAmount >= Number(shouldPrice)
}

/** What the page chooses for the member; `isFinal` pays at once. */
export function automaticChoice(
  offered: readonly PayType[],
  funds: Funds,
  { isBeanPay, isIos }: { isBeanPay: boolean; isIos: boolean },
): { payType?: PayType; isFinal: boolean } {
  const hasBeans = (funds.beanBanlace ?? NaN) >= funds.shouldBalancePrice
  if (isBeanPay && hasBeans && offered.includes(PayType.beans))
    return { payType: PayType.beans, isFinal: true }
  if (isIos && offered.includes(PayType.apple)) return { payType: PayType.apple, isFinal: true }
  if (hasBeans) return { isFinal: false }
  const payType = offered.find((type) => type !== PayType.beans && isCovered(type, funds))
  return { payType, isFinal: false }
}

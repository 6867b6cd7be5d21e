import type { Route } from '@/app/pages'
import { LANMSG } from '@/app/store'
import { joinTexts, pagesAbove } from '@/common/js/util'
import type { QueryInput } from '@/platform/pages'
import { OrderType } from '@/types/order'
import type { Payment } from './payment'

type Ended = Pick<Payment, 'orderType' | 'isSuccess' | 'hasPayStatus' | 'shouldBalancePrice' | 'cutId'>

/** What the result panel says. */
export function resultTexts({ orderType, isSuccess, shouldBalancePrice }: Ended) {
  const { pay } = LANMSG
  const paid: Partial<Record<OrderType, string>> = {
    [OrderType.beans]: joinTexts(pay.successTips1, shouldBalancePrice, pay.successTips2),
    [OrderType.membership]: pay.successDesc2,
    [OrderType.video]: pay.successDesc3,
    [OrderType.giftPack]: pay.successDesc81,
  }
  const isFailedGift = !isSuccess && orderType === OrderType.giftPack
  return {
    title: isSuccess ? pay.success : pay.fail,
    desc: isSuccess ? paid[orderType] : isFailedGift ? pay.successDesc82 : '',
    text: isFailedGift ? pay.repay : pay.clickReturn,
  }
}

export type Exit = { back: number } | { tab: Route } | { replace: Route; query?: QueryInput }

/** Part of the route to which the member returns, closing every page above it. */
const ORIGINS: Partial<Record<OrderType, string>> = {
  [OrderType.beans]: '/wallet/index',
  [OrderType.video]: 'pages/video/index',
  [OrderType.platformAccounts]: 'pages/my/third/index',
  [OrderType.activation]: 'pages/my/third/index',
  [OrderType.aiMarketing]: 'pages/my/aiMarketing/index',
}

/** Where the payment page leads when it is done. */
export function exitOf({ orderType, isSuccess, hasPayStatus, cutId }: Ended, routes?: string[]): Exit {
  if (orderType === OrderType.membership) return { tab: 'pages/my/index' }
  if (orderType === OrderType.sample && isSuccess) return { replace: 'pages/product/sampleOrder/index' }
  if (orderType === OrderType.learningMatrix)
    return isSuccess
      ? { replace: 'pages/video/learningMatrix/setPost/index', query: { cutId } }
      : { replace: 'pages/video/index', query: { type: 2, status: 4 } }
  if (orderType === OrderType.mixCut && hasPayStatus)
    return { replace: 'pages/video/index', query: { type: 2 } }
  const origin = ORIGINS[orderType]
  return { back: origin ? pagesAbove([origin], routes) : 1 }
}

import { LANMSG } from '@/app/store'
import { GrowthTarget, type AiMarketingDetail, type TrafficGrowth } from '@/types/aiMarketing'
import { PayType } from '@/types/order'

/** One kind of what a campaign has brought so far. */
export interface Growth {
  label: string
  grown: number
  /** How much of what was promised is reached, in percent. */
  rate: number
  rateLabel: string
}

/** What is missing, or no number, counts as none. */
const number = (value: unknown) => Number(value) || 0

export function growthOf(detail: AiMarketingDetail): Growth[] {
  const { my, send } = LANMSG
  if (detail.bagType !== GrowthTarget.traffic) {
    const { orderNum, initOrderNum, orderNumRate } = detail.aiMarketingTaskVideoOrder ?? {}
    return [
      {
        label: send.effectProfitItem4,
        grown: number(orderNum) - number(initOrderNum),
        rate: number(orderNumRate),
        rateLabel: `${my.aiMarketingDetailRate}:`,
      },
    ]
  }
  const flow: TrafficGrowth = detail.aiMarketingTaskVideoFlow ?? {}
  const kinds = [
    ['View', 'browseNum', 'initBrowseNum'],
    ['Like', 'likeNum', 'initLikeNum'],
    ['Comment', 'commentNum', 'initCommentNum'],
    ['Fans', 'fansNum', 'initFansNum'],
  ] as const
  return kinds.map(([kind, now, atStart]) => ({
    label: my[`aiMarketingDetail${kind}Num`],
    grown: number(flow[now]) - number(flow[atStart]),
    rate: number(flow[`${now}Rate`]),
    rateLabel: my[`aiMarketingDetail${kind}GrowthNum`],
  }))
}

const PAY_NAMES: Partial<Record<number, keyof typeof LANMSG.pay>> = {
  [PayType.wechat]: 'wxpay',
  [PayType.alipay]: 'alipay',
  [PayType.beans]: 'beanpay',
  [PayType.balance]: 'banlancepay',
  [PayType.apple]: 'applepay',
  [PayType.paypal2]: 'paypal',
  [PayType.reward]: 'rewardpay',
}

/** Empty for a way to pay that has no name here. */
export function payName(channelId?: number): string {
  const key = PAY_NAMES[channelId ?? 0]
  return key ? LANMSG.pay[key] : ''
}

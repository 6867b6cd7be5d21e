import { expect, it } from 'vitest'
import { LANMSG } from '@/app/store'
import type { AiMarketingDetail } from '@/types/aiMarketing'
import { growthOf, payName } from './results'

const traffic = (flow: object): AiMarketingDetail => ({ bagType: 2, aiMarketingTaskVideoFlow: flow })
const sales = (order?: object | null) =>
  ({ bagType: 1, aiMarketingTaskVideoOrder: order }) as AiMarketingDetail

it.each([
  [
    'views, likes, comments and followers',
    traffic({ likeNum: 120, initLikeNum: 100, likeNumRate: 12.5 }),
    [0, 20, 0, 0],
    [0, 12.5, 0, 0],
  ],
  [
    'what is no number',
    traffic({ browseNum: 'many', initBrowseNum: 3, browseNumRate: null }),
    [-3, 0, 0, 0],
    [0, 0, 0, 0],
  ],
  ['sales', sales({ orderNum: 9, initOrderNum: 4, orderNumRate: 50 }), [5], [50]],
  ['a missing record', sales(null), [0], [0]],
  ['no target', {}, [0], [0]],
])('tells the growth of %s', (_, detail, grown, rates) => {
  expect(growthOf(detail).map((one) => one.grown)).toEqual(grown)
  expect(growthOf(detail).map((one) => one.rate)).toEqual(rates)
})

it('names the ways to pay, but for the third', () => {
  const names = [1, 2, 3, 4, 5, 6, 7, 8, undefined].map(payName)
  const { wxpay, alipay, beanpay, banlancepay, applepay, paypal, rewardpay } = LANMSG.pay
  expect(names).toEqual([wxpay, alipay, '', beanpay, banlancepay, applepay, paypal, rewardpay, ''])
})

import { LANMSG } from '@/app/store'
import { joinTexts } from '@/common/js/util'
import { hasPassed } from '@/components/forms/times'
import { setQuery, stack, type Query } from '@/platform/pages'
import { GrowthTarget } from '@/types/aiMarketing'
import { OrderType, type OrderRequest } from '@/types/order'

const MOST_KEYWORDS = 20

/** The steps whose queries the next ones begin with. */
const EARLIER: string[] = ['pages/my/aiMarketing/add/target', 'pages/my/aiMarketing/add/package']

/** What was written in the last step stays with a member who goes back to change an earlier choice. */
export function keepBeneath(texts: Query): void {
  stack().forEach(({ route, query }, at) => {
    if (EARLIER.includes(route)) setQuery(at, { ...query, ...texts })
  })
}

/** The list beneath shows the campaigns among which the ordered one stands. */
export function showInList({ bagType = '' }: Query): void {
  setQuery(
    stack().findIndex(({ route }) => route === 'pages/my/aiMarketing/index'),
    { bagType },
  )
}

/** Each line is a keyword. What follows the last one that fits is dropped. */
export function fittingKeywords(text: string): string {
  const lines = text.split('\n')
  const last = lines.flatMap((line, index) => (line ? [index] : []))[MOST_KEYWORDS - 1]
  return last !== undefined && lines.slice(last + 1).some(Boolean)
    ? lines.slice(0, last + 1).join('\n')
    : text
}

export const hasSales = ({ bagType }: Query) => bagType === String(GrowthTarget.sales)

/** What has still to be written for the target. */
export function missingText(campaign: Query): string | undefined {
  const { keywords = '', marketingTerm = '' } = campaign
  const { aiMarketingAddTextKeyword, aiMarketingAddTextCopyright } = LANMSG.my
  if (!keywords.trim()) return joinTexts(LANMSG.plsEnter, aiMarketingAddTextKeyword)
  if (hasSales(campaign) && !marketingTerm.trim())
    return joinTexts(LANMSG.plsEnter, aiMarketingAddTextCopyright)
}

/** Whether the day on which it was to begin is over. */
export const isLate = ({ marketingBagStartTime = '' }: Query) =>
  hasPassed(`${marketingBagStartTime} 23:59:59`)

export function orderOf(campaign: Query): OrderRequest {
  const { shortVideoId = '', bagType = '', aiMarketingBagId = '', marketingBagStartTime = '' } = campaign
  const { keywords = '', marketingTerm } = campaign
  return {
    orderType: OrderType.aiMarketing,
    adsCampaignMarketingDTO: {
      shortVideoId,
      bagType,
      aiMarketingBagId,
      marketingBagStartTime,
      keywords: keywords.split('\n').filter(Boolean).join(),
      ...(hasSales(campaign) && { marketingTerm }),
    },
  }
}

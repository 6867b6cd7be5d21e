import { LANMSG } from '@/app/store'
import { joinTexts } from '@/common/js/util'
import { VipMember, type VipInfo } from '@/types/vip'

const BADGES: Record<string, string> = { 月会员: 'month', 季度会员: 'season', 年会员: 'year' }

/** The picture of the member's package; a package without one has none. */
export function badgeOf({ vipMember, vipName = '' }: VipInfo): string | undefined {
  const badge = BADGES[vipName]
  return vipMember === VipMember.yes && badge ? `static/my/${badge}.png` : undefined
}

/** How the membership stands, and what can be done about it. */
export function membershipLine({ vipMember, vipId, expireDay }: VipInfo): { title: string; action: string } {
  const { vipTips1, vipTips2, vipTips3, vipTips4, vipOpenBtn, vipRenewBtn } = LANMSG.my
  if (vipMember === VipMember.yes)
    return { title: joinTexts(vipTips3, expireDay ?? '--', vipTips4), action: vipRenewBtn }
  return vipMember === VipMember.no && vipId
    ? { title: vipTips2, action: vipRenewBtn }
    : { title: vipTips1, action: vipOpenBtn }
}

import { textAt } from '@/app/messages'
import { LANMSG } from '@/app/store'
import { AccountType, ValidateStatus, type ShortVideoAccount } from '@/types/thirdAccount'

/** The pages that renew what an account may do, by the last part of their route. */
export type GrantPage = 'auth' | 'saleAuth'

/** Something that an account may do for the member, or could. */
export interface Grant {
  text: string
  note?: string
  state: 'granted' | 'checking' | 'missing'
  /** The platform does not offer it for this account. */
  isOff?: boolean
  /** Where the member can change it. */
  update?: { page: GrantPage; text: string }
}

/** The service looks after the accounts that it provides; the member only after his own. */
export function grantsOf(account: ShortVideoAccount): Grant[] {
  const { accountType, videoAuth, videoFlag, saleAuth, saleFlag, validateStatus } = account
  const { thirdDetailDrainage, thirdDetailCommission, thirdDetailUpdateAuth, thirdToAuth } = LANMSG.my
  const isOwn = accountType === AccountType.own
  const isChecking = validateStatus === ValidateStatus.checking
  const isVerified = validateStatus === ValidateStatus.granted
  const grants: Grant[] = [
    {
      text: thirdDetailDrainage,
      state: videoFlag === 1 ? 'granted' : 'missing',
      isOff: !videoAuth,
      update: isOwn && videoAuth === 1 ? { page: 'auth', text: thirdDetailUpdateAuth } : undefined,
    },
    {
      text: thirdDetailCommission,
      note: textAt(LANMSG.my, `thirdDetailCommissionTips${validateStatus}`),
      state: isChecking ? 'checking' : isVerified && saleFlag === 1 ? 'granted' : 'missing',
      isOff: !saleAuth,
      update:
        isOwn && saleAuth === 1
          ? { page: 'saleAuth', text: isVerified || isChecking ? thirdDetailUpdateAuth : thirdToAuth }
          : undefined,
    },
  ]
  if (account.saleGoodsAuth === 1) grants.push({ text: '橱窗带货', state: 'granted' })
  if (account.saleOwnAuth === 1)
    grants.push({ text: '主页带货', note: `支持类目：${account.categoryInfo || '--'}`, state: 'granted' })
  return grants
}

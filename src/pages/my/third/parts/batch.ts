import type { AccountChoice } from '@/components/accounts/CustomAccountListItem.vue'
import { AccountStatus, type ShortVideoAccount } from '@/types/thirdAccount'

export const isInactive = ({ accountStatus }: ShortVideoAccount) => accountStatus === AccountStatus.inactive

/**
 * Whether an account can be activated in one order with a chosen one. Official and channel accounts have a service of
 * their own and are activated one by one; for others the service depends on what they may sell.
 */
function canJoin(account: ShortVideoAccount, chosen: ShortVideoAccount): boolean {
  if (account.id === chosen.id) return true
  if (account.accountTypeClass || chosen.accountTypeClass) return false
  return account.saleGoodsAuth === chosen.saleGoodsAuth && account.saleOwnAuth === chosen.saleOwnAuth
}

/** The marks of an account, as they follow from the accounts that are chosen beside it. */
export const marksOf = (account: ShortVideoAccount, chosen: ShortVideoAccount[]): AccountChoice => ({
  select: chosen.some(({ id }) => id === account.id),
  disabled: !chosen.every((other) => canJoin(account, other)),
})

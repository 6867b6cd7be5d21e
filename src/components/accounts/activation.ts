import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { QueryInput } from '@/platform/pages'
import { AccountStatus, type AccountGroups, type ShortVideoAccount } from '@/types/thirdAccount'

/** The query of the page that activates these accounts together; they share their platform and their class. */
export function activationQuery(accounts: ShortVideoAccount[]): QueryInput {
  const [{ platform, accountTypeClass } = {}] = accounts
  return {
    ids: accounts.map(({ id }) => id).join(','),
    platform,
    isTiktok: accountTypeClass ? '0' : '1',
    accountTypeClass: accountTypeClass ?? '',
  }
}

/** Each master followed by those that follow it. */
export const withFollowers = (accounts: ShortVideoAccount[]) =>
  accounts.flatMap((account) => [account, ...(account.childList ?? [])])

/**
 * Whether the activation of one of these accounts is paid for, even where the service is still at it: another phone may have
 * done so meanwhile. Nothing when the server did not tell.
 */
export async function isActivated(ids: string): Promise<boolean | undefined> {
  const reply = await SERVICE.GETREQUEST<AccountGroups>(API.my.third.list)
  if (reply?.code !== 0) return
  const paid: (number | undefined)[] = [AccountStatus.active, AccountStatus.activating]
  return withFollowers(Object.values(reply.data ?? {}).flat()).some(
    ({ id, accountStatus }) => ids.split(',').includes(String(id)) && paid.includes(accountStatus),
  )
}

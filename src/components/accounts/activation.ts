import type { QueryInput } from '@/platform/pages'
import type { ShortVideoAccount } from '@/types/thirdAccount'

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

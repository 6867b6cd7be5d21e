import { LANMSG } from '@/app/store'
import type { CloudFeeConfig, ShortVideoAccount } from '@/types/thirdAccount'

/** A time for which the cloud phone of an account can be renewed. */
export interface RenewalOption {
  /** The `renewType` of its order. */
  id: 1 | 2 | 3
  text: string
  /** Yuan; missing where the server names none, and then it cannot be bought. */
  price?: number
  beans?: number
}

/** An account that sells needs more of its phone, and pays more. */
export function renewalOptions(config: CloudFeeConfig, { saleType }: ShortVideoAccount): RenewalOption[] {
  const kind = Number(saleType) === 2 ? 'cloudPhoneRenewBuy' : 'cloudPhoneRenew'
  const { thirdCloud1, thirdCloud2, thirdCloud3 } = LANMSG.my
  const option = (id: RenewalOption['id'], text: string, period: 'One' | 'Three' | 'Year') => ({
    id,
    text,
    price: config[`${kind}${period}Price`] ?? undefined,
    beans: config[`${kind}${period}BalancePrice`],
  })
  return [option(1, thirdCloud1, 'One'), option(2, thirdCloud2, 'Three'), option(3, thirdCloud3, 'Year')]
}

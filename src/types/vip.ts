/** Whether somebody has a membership now. */
export const VipMember = { no: 1, yes: 2 } as const

export interface VipInfo {
  /** A `VipMember`. */
  vipMember?: number
  /** The membership held, or the one that has run out. */
  vipId?: number
  /** Days left. */
  expireDay?: number
  /** "月会员", "季度会员" or "年会员" in every language. */
  vipName?: string
  vipExpireTime?: string
}

export interface VipPackage {
  id: number
  /** Tells the rows of the list apart. */
  uid: string
  chargeMemberName: string
  /** 1: carries the recommended badge. */
  isRecommend?: number
  feeConfig: VipPackageFee
}

/** Prices in yuan. */
interface VipPackageFee {
  /** 1: renews itself every period until it is cancelled. */
  autoEnewal: number
  price: number
  /** The first period of a package that renews itself. */
  firstPrice: number
}

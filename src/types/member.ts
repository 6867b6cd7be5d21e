/** What a successful sign-in answers. */
export interface LoginMember {
  token?: string
  memberId?: string | number
  userType?: string
  /** "1": the home tab shows the novice guide. */
  loginFlag?: string
  phonenumber?: string
  /** 0: the real name is verified. */
  verifyStatus?: number
  lang?: string
}

/** A binding exists when its id is set. */
export interface ProviderBinding {
  id?: string | number
  nickName?: string
}

export interface MemberDetail extends MemberSale {
  avatar?: string
  nickName?: string
  userName?: string
  dealerName?: string
  userType?: string
  phonenumber?: string
  email?: string
  wechatAuth?: ProviderBinding
  appleidAuth?: ProviderBinding
  googleAuth?: ProviderBinding
  /** The member's portrait is authorized only when both are set. */
  authImg?: string
  verifyVideoUrl?: string
  /** 1: orders are paid with beans at once, without the confirmation dialog. */
  orderCoinTips?: number
}

/** Whether and when the gift pack may be offered. */
export interface MemberSale {
  /** "0": no longer offered; a missing value counts as "1". */
  buySalePack?: string
  /** Until then the offer stays hidden when `viewTips` is "1". */
  nextViewTime?: string
  /** "2": never show the offer; "1": only after `nextViewTime`; anything else: show it. */
  viewTips?: string
}

/** What the member's videos have sold in a period. */
export interface SalesFigures {
  /** 1: today, 2: yesterday, 3: this week, 4: this month, 5: this year. */
  duration: number
  saleQuantity?: number
  /** These two in ten thousand yuan. */
  saleAmount?: number
  accumulatedProfit?: number
}

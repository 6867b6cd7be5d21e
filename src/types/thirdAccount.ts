import type { ChannelKind } from './liveDevice'

/** What the member can edit of an account before it is sent to the platform. */
export interface ThirdProfile {
  nickName?: string
  displayName?: string
  avatar?: string
  summary?: string
  /** The shop link, made for one category of goods. */
  ownerUrl?: string
  categoryOneId?: string | number
  categoryTwoId?: string | number
  categoryThreeId?: string | number
}

export const AccountStatus = { active: 1, toRenew: 2, inactive: 4, activating: 5 } as const
export type AccountStatus = (typeof AccountStatus)[keyof typeof AccountStatus]

/** "3": the role is not set yet. */
export const AccountMaster = { follower: '0', master: '1', unset: '3' } as const
export type AccountMaster = (typeof AccountMaster)[keyof typeof AccountMaster]

/** Whose an account is: the service looks after those that it provides. */
export const AccountType = { own: 1, provided: 2 } as const

/** Official accounts and channel accounts are activated with a service of their own; others choose one. */
export const AccountTypeClass = { official: '1', channel: '2' } as const

/** Of the rented cloud phone that an account runs on. */
export const CloudPhoneExpireStatus = { none: 0, valid: 1, ending: 2, ended: 3 } as const

/** Of an account's permission to sell. */
export const ValidateStatus = { notAsked: 0, granted: 1, refused: 2, checking: 3 } as const

/** One of the member's accounts on a social platform. */
export interface ShortVideoAccount extends ThirdProfile {
  id: number
  /** A `dictValue` of the platform dictionary. */
  platform: string
  shopName?: string
  memberId?: number | string
  /** Who stood before its camera in its last live. */
  liveType?: ChannelKind
  accountStatus?: AccountStatus
  /** An `AccountType`. */
  accountType?: number
  accountTypeClass?: string
  /** 1: sells in the showcase; through the profile's link. 2: does not. */
  saleGoodsAuth?: number
  saleOwnAuth?: number
  /** 2: was activated to sell. */
  saleType?: number | string

  isMaster?: AccountMaster
  masterId?: number | string
  masterAccountName?: string
  /** Of a master in lists: those that follow it. */
  childList?: ShortVideoAccount[]
  /** Of a master: how many more accounts can follow it. */
  applyCount?: number

  siteCode?: string
  siteName?: string
  /** An `AiLanguage`. */
  lastLanguage?: number
  lastLanguageName?: string

  cloudPhoneExpireStatus?: number | string
  /** Times are as shown. */
  cloudPhoneExpireTime?: string
  authTime?: string

  /** 1: the permission applies to the account; `...Flag` 1: it is granted. */
  videoAuth?: number
  videoFlag?: number
  saleAuth?: number
  saleFlag?: number
  /** A `ValidateStatus`. */
  validateStatus?: number
  /** The categories that it may sell. */
  categoryInfo?: string

  /** Of the last change of the profile. */
  profileUpdateStatus?: number
  lastUpdateProfileTime?: string
  lastUpdateProfileErrorTime?: string
}

/**
 * What the services for accounts cost, in yuan, and in beans where it says so. A cloud phone costs more for an account that
 * sells (`Buy`).
 */
export type CloudFeeConfig = Partial<
  Record<`cloudPhoneRenew${'' | 'Buy'}${'One' | 'Three' | 'Year'}${'' | 'Balance'}Price`, number>
> & {
  /** 1: free for an account that does not sell. */
  cloudPhoneFeeType?: number
  accountFeeList?: AccountFee[]
}

/** What it costs to activate an account of this platform. */
export interface AccountFee {
  platform: string
  /** Hosting, for accounts that do not sell and for those that do. */
  accountServiceOnePrice?: number
  accountServiceTwoPrice?: number
  accountServiceVipPrice?: number
  /** As an official or a channel account. */
  linkShopPrice?: number
}

/** The sign-in of an account at its platform. It lives on a page only, and is never stored or written into an address. */
export interface AccountCredentials {
  username?: string
  password?: string
  emailAddress?: string
  emailPwd?: string
  siteName?: string
}

/** Where a platform asks its user for an account, and the word by which the server knows this wish later. */
export interface AuthorizationLink {
  first: string
  second: string
}

export interface YoutubeChannel {
  channelId: string
  channelTitle: string
  channelAvatar?: string
  /** The handle, without "@". */
  customUrl: string
  subscriberCount?: number
}

/** The accounts of each platform, by its `dictValue`. */
export type AccountGroups = Record<string, ShortVideoAccount[]>

/** The accounts of a platform, of which a publication takes one. */
export interface SendPlatform {
  dictLabel: string
  dictValue: string
  /** Masters with their followers; a page marks those that cannot take it. */
  shortVideoAccountList?: (ShortVideoAccount & { disabled?: boolean })[]
  /** The chosen account's id; empty for none. */
  selectiD: number | ''
}

/** A country in which an account does business. */
export interface AccountSite {
  siteCode: string
  siteName: string
}

/** A node of the tree of goods, which has three levels. */
export interface GoodsCategory {
  id: number
  nameZh: string
  nameEn: string
  name: string
  childs?: GoodsCategory[]
}

/** A leaf of that tree, with what it hangs from. */
export interface CategoryChoice {
  categoryOneId: number
  categoryTwoId: number
  categoryThreeId: number
}

type UnsavedProfile = ThirdProfile & Pick<ShortVideoAccount, 'id' | 'platform'>

/** The unsaved edits, of one account for each platform. */
export type ThirdProfileDraft = Partial<Record<string, UnsavedProfile>>

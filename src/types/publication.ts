import type { PrivacyEntry, PublishPrivacySettings } from './privacy'
import type { ShortVideoAccount } from './thirdAccount'

/** 1: the video sells a product, 2: it only draws visitors. */
export const PublishType = { selling: 1, traffic: 2 } as const
export type PublishType = (typeof PublishType)[keyof typeof PublishType]

/** 1: published on the account, 2: put into its message box, from where the member publishes it by hand. */
export const PublishTarget = { direct: 1, messageBox: 2 } as const
export type PublishTarget = (typeof PublishTarget)[keyof typeof PublishTarget]

export const TaskType = { now: 1, scheduled: 2 } as const
export type TaskType = (typeof TaskType)[keyof typeof TaskType]

/** 1: all accounts have the same description, 2: each has its own. */
export const DescConfigType = { shared: 1, own: 2 } as const
export type DescConfigType = (typeof DescConfigType)[keyof typeof DescConfigType]

/** 1: the member's own picture, 2: the server takes any frame of the video. */
export const CoverPicConfig = { own: 1, frame: 2 } as const
export type CoverPicConfig = (typeof CoverPicConfig)[keyof typeof CoverPicConfig]

/** What the account list tells of selling there; it goes back to the server as it came. */
export interface AccountProduct {
  ownerProductUrl?: string
  productPublishId?: number | string
  windowSaleGoodsId?: number | string
  /** The video counts as made by AI. */
  isAigc?: number
}

/** An account of a publication, with what the member says there. */
export interface PublishAccount extends PrivacyEntry, AccountProduct {
  /** An `AiLanguage`. */
  lastLanguage?: number
  shortVideoDesc: string
  /** YouTube only. */
  shortVideoTitle?: string
  /** Translations are for the member's own eyes and are never sent. */
  shortVideoDescTranslate?: string
  shortVideoTitleTranslate?: string
  /** The longest description that the account takes. */
  maxlength?: number
}

/** The accounts of one platform that can publish the video. */
export interface PublishAccountGroup {
  platform: string
  /** 1: none of them can. */
  selectFlag?: number
  shortVideoAccountList?: (ShortVideoAccount & Pick<PublishAccount, 'maxlength' | keyof AccountProduct>)[]
}

/** One account of a publication, as it is sent. */
export interface AccountPublishSetting extends AccountProduct, Omit<PublishPrivacySettings, 'disclose'> {
  accountId: number
  platform: string
  shortVideoDesc: string
  shortVideoTitle?: string
}

export interface PublishRequest {
  /** Both name the video. */
  id: string
  videoId: string
  /** The accounts' ids, with commas between them. */
  platformsAccount: string
  publishType: PublishType
  productId?: string
  taskType: TaskType
  publishTarget: PublishTarget
  /** Where a time was chosen. */
  publishTime?: string
  configType: DescConfigType
  coverPicConfig?: CoverPicConfig
  coverPic?: string
  /** The accounts have the descriptions. */
  shortVideoDesc: ''
  accountSettingList: AccountPublishSetting[]
  /** Every account repeats the privacy settings of its last publication. */
  autoSettings: boolean
}

/** The page that asked for hot topics. */
export const HotTopicReturnType = { post: '1', mixCutDesc: '2', matrixDesc: '3', mixCutPost: '4' } as const

/** A topic that suits the accounts, without its "#". */
export interface HotTopic {
  topic: string
}

import type { MixCutShot } from './mixCut'
import type { OrderAccountGroup } from './order'
import type { ProductItem } from './product'
import type { AccountProduct, CoverPicConfig, PublishTarget } from './publication'
import type { PublishPrivacySettings } from './privacy'
import type { AccountMaster, ShortVideoAccount } from './thirdAccount'
import type { PublishStatus } from './videoPublish'

// What both kinds of matrix tasks have: many videos from one task, one for each account.

/** The two kinds share one list. */
export const MixType = { mixCut: 1, learning: 2 } as const
export type MixType = (typeof MixType)[keyof typeof MixType]

/** Texts, unlike the states of a video. */
export const MatrixTaskStatus = {
  making: '0',
  generating: '1',
  generated: '2',
  failed: '3',
  unpaid: '4',
  unpublished: '5',
  submitted: '6',
  publishing: '7',
  parsed: '8',
  parseFailed: '9',
  parsing: '10',
} as const
export type MatrixTaskStatus = (typeof MatrixTaskStatus)[keyof typeof MatrixTaskStatus]

/** Whether the member has said how the videos of a task are published. Where that is closed, nobody can any more. */
export const ConfigStatus = { done: 1, open: 2, closed: 3 } as const

/** A matrix task as the list of creations has it. */
export interface MatrixTaskRow {
  id: number
  mixType: MixType
  status: MatrixTaskStatus
  step?: number
  /** A `ConfigStatus`. */
  configStatus?: number
  name?: string
  title?: string
  coverPic?: string
  videoPlayTime?: string
  videoLanguage?: string
  timbreMakingSource?: string
}

/** An account that can get a video of a task. The server delivers the choice with it. */
export interface MatrixAccount extends ShortVideoAccount, AccountProduct {
  choose?: boolean | number
  /** One that is not listed is neither shown nor chosen. */
  displayList?: boolean
  publish2Tiktok?: unknown
  feeFlag?: unknown
  childList?: MatrixAccount[]
}

export interface PlatformAccountGroup {
  platform: string
  shortVideoAccountList?: MatrixAccount[]
}

/** As it is sent, with what its list tells of selling there. */
export type ChosenAccount = Pick<
  MatrixAccount,
  'id' | 'productPublishId' | 'windowSaleGoodsId' | 'ownerProductUrl'
>

/** When the video of an account is published: in the evening where the account is, once it is made, or by hand. */
export const PublishTimeConfig = { goldenHour: 1, onceMade: 2, byHand: 3 } as const
export type PublishTimeConfig = (typeof PublishTimeConfig)[keyof typeof PublishTimeConfig]

/** A chosen account as its task has it. */
export interface MatrixAccountSetting {
  /** Of its place in the task. */
  id: number
  shortVideoAccountId: number
  platform: string
  nickName?: string
  avatar?: string
  isMaster?: AccountMaster
  siteName?: string
  lastLanguage?: number
  lastLanguageName?: string
  /** The `AiLanguage` of its texts. */
  languageId?: number
  languageName?: string
  /** What is said there of the video, and what AI was told to write it. */
  videoDesc?: string
  prompt?: string
  hotTopic?: string
  publishTimeConfig?: PublishTimeConfig
}

export interface MatrixAccountGroup {
  platform: string
  mixCutAccountList?: MatrixAccountSetting[]
}

/** Sent and delivered as texts, or as numbers. */
export const MatrixVideoStatus = { waiting: 0, generating: 1, generated: 2, failed: 3 } as const
export type MatrixVideoStatus = (typeof MatrixVideoStatus)[keyof typeof MatrixVideoStatus]

/** The video that a task makes for one account. */
export interface MatrixVideo {
  id: number
  status: `${MatrixVideoStatus}` | MatrixVideoStatus
  /** Percent, while it is being made. */
  rate?: number | null
  url?: string
  coverPic?: string
  /** As shown. */
  videoTime?: string
  shortVideoName?: string
  platform?: string
  lastLanguageName?: string
  /** Missing until it is made. */
  publishStatus?: PublishStatus | null
  /** By which it is published, and by which its sales are known. */
  shortVideoPublishPlatformId?: number
  showPublishButton?: boolean
  /** Yuan. */
  accumulatedProfit?: number
  likeCount?: number
  commentCount?: number
  playCount?: number
}

/** What such a video was made of. */
export interface MatrixVideoInfo {
  id: number
  nickName?: string
  avatar?: string
  isMaster?: AccountMaster
  siteName?: string
  /** Voice names joined by ",". The chosen ones count where the first are missing. */
  timbreName?: string
  chooseTimbreName?: string
  /** As shown. */
  videoTime?: string
  shotList?: MixCutShot[]
}

/** What the summary of a task tells of it, whatever its kind. */
export interface MatrixTaskFacts {
  /** Of selling videos. */
  productMyListVO?: ProductItem
  /** The length of its videos, as shown. */
  videoTimeDesc?: string
  createTime?: string
  /** What it has cost, in yuan and in beans. */
  shouldPrice?: number
  shouldBalancePrice?: number
  /** 1: WeChat Pay, 2: Alipay, 3: bank card, 4: beans, 5: balance, 6: PayPal, 7: bounty. */
  payType?: number
  accountVoList?: OrderAccountGroup[]
}

/** How the videos of a task are published. Each kind of task adds its accounts. */
export interface MatrixPublishSettings {
  id: number
  configStatus: typeof ConfigStatus.done
  /** Empty or missing where nobody has chosen. */
  coverPicConfig?: CoverPicConfig | ''
  publishTarget: PublishTarget
  /** For the accounts that have none of their own. */
  publishTimeConfig?: PublishTimeConfig
  /** 1: no account has a `publishTimeConfig` of its own, 2: one has. */
  configType: 1 | 2
}

export interface MatrixAccountEntry extends Omit<PublishPrivacySettings, 'disclose'> {
  /** Of the account's place in the task. */
  id: number
  shortVideoAccountId: number
  platform: string
  videoDesc?: string
  isAigc?: number
  publishTimeConfig: PublishTimeConfig | null
}

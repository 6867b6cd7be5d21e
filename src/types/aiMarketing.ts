import type { PublishType } from './publication'

/** What a campaign is to bring; the `bagType` of the server. */
export const GrowthTarget = { sales: 1, traffic: 2 } as const
export type GrowthTarget = (typeof GrowthTarget)[keyof typeof GrowthTarget]

export const AiMarketingStatus = { unpaid: 0, paid: 1, running: 2, ended: 3 } as const
export type AiMarketingStatus = (typeof AiMarketingStatus)[keyof typeof AiMarketingStatus]

/** A paid promotion of one of the member's published videos. */
export interface AiMarketingCampaign {
  id: number
  campaignId: number | string
  status?: AiMarketingStatus
  imageUrl?: string
  videoUrl?: string
  videoName?: string
  bagName?: string
  /** Names joined by ",". */
  bagCountry?: string
  startTime?: string
  likeCount?: number
  commentCount?: number
  playCount?: number
  orderNo: string
  /** To pay, in yuan or in beans. */
  shouldPrice?: number
  shouldBalancePrice?: number
}

/** A video that can be promoted: one on each platform on which it was published. */
export interface AiMarketingVideo {
  id: number
  videoPublishId: number
  title?: string
  languageName?: string
  coverPic?: string
  videoUrl?: string
  likeCount?: number
  commentCount?: number
  playCount?: number
  /** Yuan. */
  accumulatedProfit?: number
  platform?: string
  publishType?: PublishType
  /** Of the product that the video sells. */
  mixRetailPrice?: number | string
  maxRetailPrice?: number | string
  imageUrl?: string
}

export interface AiMarketingPackage {
  id: number
  bagName?: string
  /** Yuan. */
  bagPrice?: number
  days?: number
  /** Names joined by ",". */
  bagCountry?: string
  remark?: string
}

/** Of each count: as it is now, as it was at the start, and how much of what was promised is reached, in percent. */
export interface TrafficGrowth {
  likeNum?: number
  initLikeNum?: number
  likeNumRate?: number
  browseNum?: number
  initBrowseNum?: number
  browseNumRate?: number
  fansNum?: number
  initFansNum?: number
  fansNumRate?: number
  commentNum?: number
  initCommentNum?: number
  commentNumRate?: number
}

interface SalesGrowth {
  orderNum?: number
  initOrderNum?: number
  orderNumRate?: number
}

export interface AiMarketingDetail {
  bagType?: GrowthTarget
  taskStatus?: AiMarketingStatus
  imageUrl?: string
  videoUrl?: string
  videoName?: string
  aiMarketingTaskVideoFlow?: TrafficGrowth
  aiMarketingTaskVideoOrder?: SalesGrowth
  bagName?: string
  /** Names joined by ",". */
  bagCountry?: string
  days?: number
  marketingBagStartTime?: string
  remark?: string
  /** Joined by ",". */
  keywords?: string
  marketingTerm?: string
  /** Yuan. */
  aiMarketingBagPrice?: number
  /** A `PayType`. */
  channelId?: number
  /** When it was paid. */
  orderUpdateTime?: string
}

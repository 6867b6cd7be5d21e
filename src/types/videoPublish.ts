import type { MountedProduct } from './product'
import type { PublishType } from './publication'
import type { AccountCredentials } from './thirdAccount'

/** The `shortVideoType` of a release that a mixed-cut matrix task has made. */
export const MATRIX_RELEASE = 4

/** One of the member's own releases: a video on one or several accounts. */
export interface VideoPublish {
  videoPublishId: number
  /** The published video; of a matrix task's release the task. */
  shortVideoId?: number
  shortVideoType?: number
  publishType?: PublishType
  shortVideoName?: string
  shortVideoDesc?: string
  shortVideoCoverPic?: string
  shortVideoUrl?: string
  /** Minutes and seconds, as shown. */
  videoPlayTime?: string
  languageName?: string
  /** Commission earned so far. */
  accumulatedProfit?: number
  likeCount?: number
  commentCount?: number
  playCount?: number
}

/** A video that can be published. */
export interface PublishableVideo {
  id: number
  title?: string
  coverPic?: string
  videoUrl?: string
  /** Minutes and seconds, as shown. */
  videoPlayTime?: string
  languageName?: string
  status?: number
}

export const PublishStatus = {
  unpublished: 1,
  publishable: 2,
  publishing: 3,
  published: 4,
  failed: 5,
} as const
export type PublishStatus = (typeof PublishStatus)[keyof typeof PublishStatus]

/** What became of a release. Times are as shown. */
export interface VideoPublishDetail {
  videoPublishAccountDetail?: ReleaseAccount[]
  videoPublishPlatformDetail?: ReleasePlatform[]
  /** Missing where the video sells nothing. */
  videoPublishProductDetail?: ReleaseProduct
}

interface ReleaseAccount {
  platform: string
  nickName?: string
  realPublishTime?: string
  publishStatus?: PublishStatus
}

export interface ReleasePlatform {
  platform: string
  shortVideoDesc?: string
  /** Accounts on which it is published, being published, and failed. */
  yfbNum?: number
  fbzNum?: number
  fbsbNum?: number
  /** When the member submitted it. */
  createTime?: string
  publishErrorInfo?: string
}

export interface ReleaseProduct {
  imageUrl?: string
  title?: string
  /** Amounts as shown. */
  minRetailPrice?: string
  maxProfit?: string
  ecProductCode?: string
}

/** What a release has sold. */
export interface VideoPublishSellDetail {
  orderCount?: number
  saleCount?: number
  /** Yuan. */
  saleAmount?: number
  profit?: number
  /** Missing or empty where the video sells nothing. */
  videoPublishProductSellDetail?: SoldProduct
  /** The first one has the orders. */
  videoPublishSellKpiDetail?: { saleOrderList?: SaleOrder[] }[]
}

export interface SoldProduct {
  title?: string
  imageUrl?: string
  /** Where it sells. */
  platform?: string
  /** The sign of the price. */
  marketPriceCurrency?: string
  marketPrice?: number
  accumulatedSalesNum?: number
  returnQuantity?: number
  ecProductCode?: string
}

/** An order, as shown. */
export interface SaleOrder {
  orderNo: string
  orderPrice?: number | string
  orderStatus?: string
  profit?: number | string
}

/** What a member needs to publish by hand on one account: its sign-in, and the product to mount. */
export interface PublishGoodsInfo extends AccountCredentials, MountedProduct {
  platform?: string
  nickName?: string
  lastLanguageName?: string
  /** 1: the account sells in the platform's showcase; on a site of its own. */
  saleGoodsAuth?: number
  saleOwnAuth?: number
  topImageUrl?: string
  /** Of the published video, as its card shows it. */
  shortVideoCoverPic?: string
  videoPlayTime?: string
  languageName?: string
}

/** A published video that sells a product, as everybody sees it. */
export interface SaleVideo {
  videoPublishId: number
  videoUrl?: string
  /** Used where `videoUrl` is missing. */
  shortVideoUrl?: string
  coverPic?: string
  /** The product is named by the first of these three that is set. */
  productTitle?: string
  shortVideoName?: string
  shortVideoDesc?: string
  title?: string
  videoDesc?: string
  /** Where the product sells. */
  site?: string
  accumulatedSalesNum?: number
  likeCount?: number
  commentCount?: number
  playCount?: number
}

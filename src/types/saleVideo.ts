/** A published video that sells a product, as everybody sees it. */
export interface SaleVideo {
  videoPublishId: number
  /** The recording; it can be published several times. */
  shortVideoId?: number
  videoUrl?: string
  /** Used where `videoUrl` is missing. */
  shortVideoUrl?: string
  coverPic?: string
  /** For lists of covers. */
  shortVideoCoverPic?: string
  /** The product is named by the first of these three that is set. */
  productTitle?: string
  shortVideoName?: string
  shortVideoDesc?: string
  title?: string
  videoDesc?: string
  /** Where the product sells. */
  site?: string
  accumulatedSalesNum?: number
  shareCount?: number
  likeCount?: number
  commentCount?: number
  playCount?: number
}

/** Opens a feed of videos; it travels as JSON text. The feed is a page of the website, which can be older than the app. */
export interface VideoFeedQuery {
  /** The video that the feed begins with comes first. */
  videoData?: SaleVideo[]
  /** Added to the body of every request for videos. */
  params?: object
  tabTitle?: string
  /** The list that the feed shows. */
  httpsApi?: string
  platform?: string
  /** The place of the first video in the list. */
  playSet?: number
  /** How many pages reach beyond that place. */
  pageNum?: number
}

/** One of the member's own releases. */
export interface VideoPublish {
  videoPublishId: number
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

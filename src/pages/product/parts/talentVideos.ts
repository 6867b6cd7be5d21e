import { API } from '@/config/api'
import { open } from '@/platform/pages'
import type { SaleVideo, VideoFeedQuery } from '@/types/saleVideo'

/** Stands among the publishing platforms for the recordings of live rooms. */
export const LIVE = 'live'

export const videosPath = (platform: string) =>
  platform === LIVE ? API.product.videoList : API.product.getVideo

interface TalentVideo {
  productId: number | string
  platform?: string
  video: SaleVideo
  /** Its place in the list. */
  index: number
  /** The page that the list would ask for next. */
  pageNum: number
}

/** Opens the feed of a product's videos at one of them. */
export function openTalentVideo({ productId, platform = LIVE, video, index, pageNum }: TalentVideo): void {
  const detail: VideoFeedQuery = {
    platform,
    playSet: index,
    httpsApi: videosPath(platform),
    params: { productId, ...(platform !== LIVE && { platform }) },
    pageNum,
    videoData: [video],
  }
  open('pages/product/talentShow/videoPlay', { detail: JSON.stringify(detail) })
}

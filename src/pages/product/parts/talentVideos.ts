import { API } from '@/config/api'
import { open } from '@/platform/pages'
import type { SaleVideo, VideoFeedQuery } from '@/types/saleVideo'

/** Stands among the publishing platforms for the recordings of live rooms. */
export const LIVE = 'live'

/** Where the server lists the videos that show a product, and what is asked for there besides a page. */
export const listOf = (productId: number | string, platform: string) =>
  platform === LIVE
    ? { httpsApi: API.product.videoList, params: { productId } }
    : { httpsApi: API.product.getVideo, params: { productId, platform } }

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
    ...listOf(productId, platform),
    platform,
    playSet: index,
    pageNum,
    videoData: [video],
  }
  open('pages/product/talentShow/videoPlay', { detail: JSON.stringify(detail) })
}

import type { Hono } from 'hono'
import type { SaleVideo } from '../../src/types/saleVideo'
import { clip, cover, onPlatform } from '../clips'
import { ok, page } from '../reply'
import type { DevMember } from '../seed/members'
import { products } from '../seed/products'
import { saleVideos, type DevSaleVideo } from '../seed/saleVideos'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

interface VideoRequest {
  pageNum?: number
  pageSize?: number
  platform?: string | null
}

export function saleVideoRoutes(app: Hono, world: World): void {
  app.post('/member/index/videoSaleTop', async (c) => {
    const member = signedIn(c, world)
    const { platform } = await c.req.json<VideoRequest>()
    const top = onPlatform(saleVideos, platform).slice(0, 6)
    return ok(
      c,
      top.map((video) => saleVideo(video, member, world)),
    )
  })

  app.post('/member/video/saleList', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<VideoRequest>()
    const found = onPlatform(saleVideos, request.platform)
    const rows = page(found, request).map((video) => saleVideo(video, member, world))
    return ok(c, rows, found.length)
  })
}

function saleVideo(video: DevSaleVideo, member: DevMember, world: World): SaleVideo {
  const product = products.find((p) => p.name === video.product)
  return {
    videoPublishId: video.id,
    videoUrl: clip(video.product, world),
    coverPic: cover(video.product, world),
    productTitle: product && inLanguageOf(member, product.title),
    title: inLanguageOf(member, video.title),
    videoDesc: inLanguageOf(member, video.desc),
    site: inLanguageOf(member, video.site),
    accumulatedSalesNum: video.sold,
    likeCount: video.likes,
    commentCount: video.comments,
    playCount: video.plays,
  }
}

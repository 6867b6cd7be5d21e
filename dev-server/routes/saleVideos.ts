/*
 * Serves videos and live replays of products from the seed arrays; the signed-in member decides
 * the language of their texts. Each route signs the member in, reads the body, filters the seed by
 * platform, product or both, and maps the remaining entries to the app's SaleVideo shape. The
 * paged routes filter first, then cut the page, then map, so only the rows that are sent get
 * built. Their total is the length of the filtered list, not of the page.
 */
import type { Hono } from 'hono'
import type { SaleVideo } from '../../src/types/saleVideo'
import { clip, cover, onPlatform } from '../clips'
import { ok, page } from '../reply'
import type { DevMember } from '../seed/members'
import { picturesOf } from '../seed/productDetails'
import { products } from '../seed/products'
import { replays, saleVideos, type DevReplay, type DevSaleVideo } from '../seed/saleVideos'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

interface VideoRequest {
  pageNum?: number
  pageSize?: number
  platform?: string | null
  productId?: number | string
}

export function saleVideoRoutes(app: Hono, world: World): void {
  app.post('/member/index/videoSaleTop', async (c) => {
    const member = signedIn(c, world)
    const { platform } = await c.req.json<VideoRequest>()
    // Takes the first six that onPlatform returns, in its order, or fewer where fewer fit. This
    // route sends no total.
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

  /** What shows one product: recordings of live rooms, or videos on the platforms. */
  app.post('/member/video/live/videoList', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<VideoRequest>()
    const found = ofProduct(replays, request)
    return ok(
      c,
      page(found, request).map((replay) => liveReplay(replay, member, world)),
      found.length,
    )
  })
  app.post('/member/product/relatedProductVideosList', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<VideoRequest>()
    const found = onPlatform(ofProduct(saleVideos, request), request.platform)
    return ok(
      c,
      page(found, request).map((video) => saleVideo(video, member, world)),
      found.length,
    )
  })
}

/**
 * Goes from the id to a product and from there to its name, because the seed videos refer to
 * products by name. Number() lets the id come as text. An unknown id leaves the name undefined,
 * which equals no video's product, so the result is empty.
 */
function ofProduct<Video extends { product: string }>(videos: Video[], { productId }: VideoRequest): Video[] {
  const product = products.find(({ id }) => id === Number(productId))
  return videos.filter((video) => video.product === product?.name)
}

function liveReplay({ id, product, title }: DevReplay, member: DevMember, world: World): SaleVideo {
  // Each replay has to name a product of the seed, as picturesOf is handed the result without a
  // check.
  const shown = products.find(({ name }) => name === product)!
  const pictures = [`clips/${product}`, ...picturesOf(shown).slice(1)]
  // Spreads the replays over the pictures by id: with four pictures, replay 10 shows index 2. The
  // clip's own picture stands at index 0 in place of the product's first.
  const coverPic = `${world.base}/media/${pictures[id % pictures.length]}.webp`
  return {
    videoPublishId: id,
    shortVideoId: id,
    shortVideoUrl: clip(product, world),
    coverPic,
    shortVideoCoverPic: coverPic,
    shortVideoName: inLanguageOf(member, title),
  }
}

function saleVideo(video: DevSaleVideo, member: DevMember, world: World): SaleVideo {
  const product = products.find((p) => p.name === video.product)
  // The two ids differ by a fixed 4000, so video 4012 gets shortVideoId 12. Shares are derived
  // from likes: 1000 likes give 25. A video whose product is not found still gets a row, without
  // productTitle.
  return {
    videoPublishId: video.id,
    shortVideoId: video.id - 4000,
    videoUrl: clip(video.product, world),
    coverPic: cover(video.product, world),
    shortVideoCoverPic: cover(video.product, world),
    productTitle: product && inLanguageOf(member, product.title),
    title: inLanguageOf(member, video.title),
    videoDesc: inLanguageOf(member, video.desc),
    site: inLanguageOf(member, video.site),
    accumulatedSalesNum: video.sold,
    shareCount: Math.round(video.likes / 40),
    likeCount: video.likes,
    commentCount: video.comments,
    playCount: video.plays,
  }
}

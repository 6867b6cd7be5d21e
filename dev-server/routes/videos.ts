import type { Hono } from 'hono'
import type { SaleVideo } from '../../src/types/saleVideo'
import type { VideoPublish } from '../../src/types/videoPublish'
import { ok, page, Refusal } from '../reply'
import type { DevMember } from '../seed/members'
import { products } from '../seed/products'
import type { DevRelease } from '../seed/releases'
import { saleVideos, type DevSaleVideo } from '../seed/videos'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

interface VideoRequest {
  pageNum?: number
  pageSize?: number
  platform?: string | null
}

export function videoRoutes(app: Hono, world: World): void {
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

  app.post('/member/index/videoPublishTop', async (c) => {
    const member = signedIn(c, world)
    const { platform } = await c.req.json<VideoRequest>()
    return ok(
      c,
      onPlatform(member.releases, platform).map((release) => videoPublish(release, member, world)),
    )
  })

  app.post('/member/video/deletePublish', (c) => {
    const { releases } = signedIn(c, world)
    const at = releases.findIndex((release) => release.id === Number(c.req.query('videoPublishId')))
    if (at < 0) throw new Refusal('发布记录不存在', 'There is no such release')
    releases.splice(at, 1)
    return ok(c)
  })
}

const onPlatform = <T extends { platform: string }>(rows: T[], platform?: string | null) =>
  rows.filter((row) => !platform || row.platform === platform)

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

function videoPublish(release: DevRelease, member: DevMember, world: World): VideoPublish {
  return {
    videoPublishId: release.id,
    shortVideoDesc: inLanguageOf(member, release.desc),
    shortVideoCoverPic: cover(release.product, world),
    shortVideoUrl: clip(release.product, world),
    videoPlayTime: '00:05',
    languageName: inLanguageOf(member, release.language),
    accumulatedProfit: release.profit,
    likeCount: release.likes,
    commentCount: release.comments,
    playCount: release.plays,
  }
}

const clip = (name: string, world: World) => `${world.base}/media/clips/${name}.mp4`
const cover = (name: string, world: World) => `${world.base}/media/clips/${name}.webp`

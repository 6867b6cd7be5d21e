import type { Context, Hono } from 'hono'
import {
  PublishStatus,
  type PublishableVideo,
  type ReleasePlatform,
  type VideoPublish,
  type VideoPublishDetail,
} from '../../src/types/videoPublish'
import { VideoStatus } from '../../src/types/video'
import { publishedVideo } from '../clips'
import { ok, page, Refusal } from '../reply'
import { onSale, salesOf, soldThrough } from '../releaseSales'
import type { DevMember } from '../seed/members'
import { REFUSAL, REFUSING, soldBy, type DevPublication, type DevRelease } from '../seed/releases'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'
import { videosOf } from './videos'

interface ListRequest {
  pageNum?: number
  pageSize?: number
  platform?: string | null
  shortVideoDesc?: string
  /** 1: the lowest commission first, 3: the highest. */
  profitSort?: number
  /** Days. */
  publishStartDate?: string
  publishEndDate?: string
}

export function releaseRoutes(app: Hono, world: World): void {
  const rowsFor = (member: DevMember, releases: DevRelease[]) =>
    releases.map((release) => videoPublish(release, member, world))

  app.post('/member/index/videoPublishTop', async (c) => {
    const member = signedIn(c, world)
    const { platform } = await c.req.json<ListRequest>()
    return ok(c, rowsFor(member, find(member, { platform }).slice(0, 6)))
  })

  app.post('/member/video/publishList', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<ListRequest>()
    const found = find(member, request)
    return ok(c, rowsFor(member, page(found, request)), found.length)
  })

  app.post('/member/video/deletePublish', (c) => {
    const { releases } = signedIn(c, world)
    releases.splice(releases.indexOf(findRelease(c, world)), 1)
    return ok(c)
  })

  app.get('/member/video/publishDetail', (c) =>
    ok(c, detail(findRelease(c, world), signedIn(c, world), world)),
  )
  /** Also of a single publication, where it has a number of its own. */
  app.get('/member/video/publishSellDetail', (c) => {
    const member = signedIn(c, world)
    const id = Number(c.req.query('videoPublishId'))
    const whole = member.releases.find(({ publications }) => publications.some((one) => one.id === id))
    return ok(c, whole ? salesOf(whole, member, world, id) : salesOf(findRelease(c, world), member, world))
  })

  /** The videos that can be published. */
  app.post('/member/video/list', async (c) => {
    const member = signedIn(c, world)
    const { title = '', ...request } = await c.req.json<ListRequest & { title?: string }>()
    const found = videosOf(member, world).filter(
      (video) => video.status === VideoStatus.generated && video.title?.includes(title),
    )
    const rows = page(found, request).map(
      ({ id, title, coverPic, videoUrl, videoPlayTime, videoLanguage, status }): PublishableVideo => ({
        id,
        title,
        coverPic,
        videoUrl,
        videoPlayTime,
        status,
        languageName: videoLanguage,
      }),
    )
    return ok(c, rows, found.length)
  })

  /** A video from the member's phone takes its place among the others. */
  app.post('/member/video/localUpload', (c) => {
    const { videos } = signedIn(c, world)
    const id = world.newId()
    videos.unshift({
      id,
      name: { zh: '本地视频', en: 'From the phone' },
      product: 'candle',
      record: { status: VideoStatus.generated, step: 7, videoUrl: c.req.query('videoFile') },
    })
    return ok(c, { videoId: id })
  })
}

function find(member: DevMember, request: ListRequest): DevRelease[] {
  const { platform, shortVideoDesc = '', profitSort, publishStartDate = '', publishEndDate = '9' } = request
  const found = member.releases.filter(({ desc, submitted, publications }) => {
    const [day = ''] = timeText(new Date(submitted)).split(' ')
    return (
      (!platform || publications.some((one) => one.platform === platform)) &&
      [desc.zh, desc.en].some((text) => text.includes(shortVideoDesc)) &&
      day >= publishStartDate &&
      day <= publishEndDate
    )
  })
  const profit = (release: DevRelease) => soldThrough(release, member).profit
  if (profitSort) found.sort((a, b) => (profit(a) - profit(b)) * (profitSort === 1 ? 1 : -1))
  return found
}

/** The member's release that the query names. */
export function findRelease(
  c: Context,
  world: World,
  id: unknown = c.req.query('videoPublishId'),
): DevRelease {
  const release = signedIn(c, world).releases.find((one) => one.id === Number(id))
  if (!release) throw new Refusal('发布记录不存在', 'There is no such release')
  return release
}

function videoPublish(release: DevRelease, member: DevMember, world: World): VideoPublish {
  const { id, videoId, type, publishType, language } = release
  const { videoUrl, coverPic } = publishedVideo(release, world)
  return {
    videoPublishId: id,
    shortVideoId: videoId,
    shortVideoType: type,
    publishType,
    shortVideoDesc: inLanguageOf(member, release.desc),
    shortVideoCoverPic: coverPic,
    shortVideoUrl: videoUrl,
    videoPlayTime: '00:05',
    languageName: language && inLanguageOf(member, language),
    accumulatedProfit: soldThrough(release, member).profit,
    likeCount: release.likes,
    commentCount: release.comments,
    playCount: release.plays,
  }
}

export function statusOf({ accountId, at }: DevPublication): PublishStatus {
  if (Date.now() < at) return PublishStatus.publishing
  return accountId === REFUSING ? PublishStatus.failed : PublishStatus.published
}

function detail(release: DevRelease, member: DevMember, world: World): VideoPublishDetail {
  const { publications, submitted } = release
  const product = soldBy(release)
  return {
    videoPublishAccountDetail: publications.map((publication) => ({
      platform: publication.platform,
      nickName: publication.nickName,
      realPublishTime: timeText(new Date(publication.at)),
      publishStatus: statusOf(publication),
    })),
    videoPublishPlatformDetail: [...new Set(publications.map(({ platform }) => platform))].map(
      (platform): ReleasePlatform => {
        const here = publications.filter((one) => one.platform === platform)
        const count = (status: PublishStatus) => here.filter((one) => statusOf(one) === status).length
        return {
          platform,
          shortVideoDesc: here[0]?.desc ?? inLanguageOf(member, release.desc),
          yfbNum: count(PublishStatus.published),
          fbzNum: count(PublishStatus.publishing),
          fbsbNum: count(PublishStatus.failed),
          createTime: timeText(new Date(submitted)),
          publishErrorInfo: count(PublishStatus.failed) ? inLanguageOf(member, REFUSAL) : '',
        }
      },
    ),
    videoPublishProductDetail: product && {
      ...onSale(product, member, world),
      minRetailPrice: `${product.currency}${product.price[0].toFixed(2)}`,
      maxProfit: `${product.currency}${(product.price[1] * product.commission).toFixed(2)}`,
    },
  }
}

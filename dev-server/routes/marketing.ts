/*
 * Shows AI marketing campaigns, the videos that can be promoted and the packages on sale.
 * Campaigns have no store of their own: they are picked out of world.orders for each request, and
 * their status and progress are computed from the order's state, its start date and the clock.
 * List and detail thus follow a payment or cancellation without any update here. Promotable videos
 * come from the member's releases and carry a combined id, which is taken apart again when a
 * campaign or a page refers to one.
 */
import type { Hono } from 'hono'
import {
  AiMarketingStatus,
  GrowthTarget,
  type AiMarketingCampaign,
  type AiMarketingDetail,
  type AiMarketingPackage,
  type AiMarketingVideo,
} from '../../src/types/aiMarketing'
import { OrderType, type AdsCampaign } from '../../src/types/order'
import { pictureOf, publishedVideo } from '../clips'
import { marketingPackageOf } from '../purchases'
import { ok, Refusal } from '../reply'
import { soldThrough } from '../releaseSales'
import { MARKETING_PACKAGES, type DevMarketingPackage } from '../seed/marketing'
import type { DevMember } from '../seed/members'
import { soldBy, type DevRelease } from '../seed/releases'
import { DAY, inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'
import type { DevOrder } from '../orders'

/** A campaign is what its order says: it stands in the list as soon as that is saved, until it is cancelled. */
export function marketingRoutes(app: Hono, world: World): void {
  app.post('/member/aiMarketing/marketingList', async (c) => {
    const member = signedIn(c, world)
    const { bagType } = await c.req.json<{ bagType: number }>()
    // The order may hold the type as text while the page sends a number, hence the conversion.
    const found = campaignsOf(member, world).filter(({ request }) => Number(request.bagType) === bagType)
    // Turns the order of world.orders around. The reversal works on a new array, so the shared
    // list of orders is not touched.
    return ok(
      c,
      found.reverse().map((campaign) => row(campaign, member, world)),
    )
  })

  app.get('/member/aiMarketing/detail', (c) => {
    const member = signedIn(c, world)
    // The campaignId that pages know is the order number, as set in row.
    const found = campaignsOf(member, world).find(({ order }) => order.orderNo === c.req.query('campaignId'))
    if (!found) throw new Refusal('推广不存在', 'There is no such campaign')
    return ok(c, detail(found, member, world))
  })

  app.get('/member/aiMarketing/getVideoHavePublishedList', (c) => {
    const member = signedIn(c, world)
    // A release gives one video for the platform, however often it was published there. The index
    // still counts all its publications: on platforms A, B, B a query for B gives one row with
    // place 1, which goes into the video's id.
    const rows = member.releases.flatMap((release) =>
      release.publications
        .map(({ platform }) => platform)
        .flatMap((platform, index, all) =>
          platform === c.req.query('platform') && all.indexOf(platform) === index
            ? [video(release, index, member, world)]
            : [],
        ),
    )
    return ok(c, rows)
  })

  app.get('/member/aiMarketing/getVideoHavePublishedDetailInfo', (c) => {
    const member = signedIn(c, world)
    const id = c.req.query('shortVideoPublishPlatformId')
    // The last two digits of the id are the place of the publication, the rest is the release:
    // 1203 is place 3 of release 12.
    return ok(c, video(releaseOf(member, id), Number(id) % 100, member, world))
  })

  app.post('/member/aiMarketing/getAiMarketingBagByTypeList', async (c) => {
    const member = signedIn(c, world)
    const { bagType } = await c.req.json<{ bagType: string }>()
    // Here the type arrives as text, unlike in the list of campaigns.
    const rows = MARKETING_PACKAGES.filter(({ target }) => target === Number(bagType)).map(
      (one): AiMarketingPackage => ({ id: one.id, bagPrice: one.price, ...packageTexts(one, member) }),
    )
    return ok(c, rows)
  })
}

/**
 * Pairs an order with its marketing request, so that later steps need not check the order type
 * again.
 */
interface Campaign {
  order: DevOrder
  request: AdsCampaign
}

/**
 * Unpaid orders are included and just cancelled ones left out. Using flatMap lets the check of
 * orderType and the access to the marketing request happen in one expression, where the type is
 * narrowed.
 */
const campaignsOf = (member: DevMember, world: World): Campaign[] =>
  world.orders.flatMap((order) =>
    order.memberId === member.id &&
    order.state !== 'cancelled' &&
    order.request.orderType === OrderType.aiMarketing
      ? [{ order, request: order.request.adsCampaignMarketingDTO }]
      : [],
  )

/** The ids of videos that can be promoted hold the release and the place of the publication on a platform. */
function releaseOf({ releases }: DevMember, videoId: string | undefined): DevRelease {
  // Undoes the id built in video, which works while a release has at most 100 publications. A
  // missing or unreadable id becomes NaN, matches no release and is refused.
  const release = releases.find(({ id }) => id === Math.floor(Number(videoId) / 100))
  if (!release) throw new Refusal('视频不存在', 'There is no such video')
  return release
}

/**
 * Prices and picture are present just where the release sells something. A place without a
 * publication leaves platform undefined instead of failing.
 */
function video(release: DevRelease, place: number, member: DevMember, world: World): AiMarketingVideo {
  const { id, publishType, language, likes, comments, plays } = release
  const sold = soldBy(release)
  return {
    id: id * 100 + place,
    videoPublishId: id,
    title: inLanguageOf(member, release.desc),
    languageName: language && inLanguageOf(member, language),
    ...publishedVideo(release, world),
    likeCount: likes,
    commentCount: comments,
    playCount: plays,
    accumulatedProfit: soldThrough(release, member).profit,
    platform: release.publications[place]?.platform,
    publishType,
    ...(sold && {
      mixRetailPrice: sold.price[0],
      maxRetailPrice: sold.price[1],
      imageUrl: pictureOf(sold, world),
    }),
  }
}

/**
 * Shared by the shop's packages, the rows and the detail. Country names are joined by commas
 * without spaces.
 */
const packageTexts = ({ name, countries, days, remark }: DevMarketingPackage, member: DevMember) => ({
  bagName: inLanguageOf(member, name),
  bagCountry: countries.map((country) => inLanguageOf(member, country)).join(),
  days,
  remark: inLanguageOf(member, remark),
})

/** How much of its days a campaign has behind it, from 0 to 1. */
function progressOf({ request }: Campaign): number {
  // Without a zone, the text is read as midnight in the server's local time. The share is then
  // held between 0 and 1: 2.5 days into a package of 10 days give 0.25, a start in the future
  // gives 0 and a finished campaign 1.
  const begun = Date.now() - new Date(`${request.marketingBagStartTime}T00:00`).getTime()
  return Math.min(1, Math.max(0, begun / (marketingPackageOf(request).days * DAY)))
}

function statusOf(campaign: Campaign): AiMarketingStatus {
  // Payment is checked before the dates, so an unpaid campaign whose start has passed is still
  // unpaid.
  if (campaign.order.state !== 'paid') return AiMarketingStatus.unpaid
  const progress = progressOf(campaign)
  // Exactly 0 means paid but not yet begun, because progressOf raises negative values to 0.
  if (progress === 0) return AiMarketingStatus.paid
  return progress < 1 ? AiMarketingStatus.running : AiMarketingStatus.ended
}

/**
 * The id is the order's position in world.orders, while campaignId is what the detail is asked for
 * with. The promoted video must still be among the member's releases, or releaseOf refuses the
 * request.
 */
function row(campaign: Campaign, member: DevMember, world: World): AiMarketingCampaign {
  const { order, request } = campaign
  const release = releaseOf(member, request.shortVideoId)
  const { videoUrl, coverPic } = publishedVideo(release, world)
  const { bagName, bagCountry } = packageTexts(marketingPackageOf(request), member)
  return {
    id: world.orders.indexOf(order),
    campaignId: order.orderNo,
    status: statusOf(campaign),
    imageUrl: coverPic,
    videoUrl,
    videoName: inLanguageOf(member, release.desc),
    bagName,
    bagCountry,
    startTime: `${request.marketingBagStartTime} 00:00:00`,
    likeCount: release.likes,
    commentCount: release.comments,
    playCount: release.plays,
    orderNo: order.orderNo,
    shouldPrice: order.price.shouldPrice,
    shouldBalancePrice: order.price.shouldBalancePrice,
  }
}

/**
 * Reuses row for the picture, video and name, so that list and detail agree. An order that has not
 * been paid has no orderUpdateTime.
 */
function detail(campaign: Campaign, member: DevMember, world: World): AiMarketingDetail {
  const { order, request } = campaign
  const release = releaseOf(member, request.shortVideoId)
  const { likes, comments, plays } = release
  const { orderCount } = soldThrough(release, member)
  const { imageUrl, videoUrl, videoName } = row(campaign, member, world)
  // Drives both the percentage and the counts at the start. Halfway through, 600 plays now mean
  // 600 × (1 − 0.5 / 3) = 500 at the start, and before the campaign begins both counts are equal.
  const progress = progressOf(campaign)
  // A percentage with one decimal: 0.3333 becomes 333 and then 33.3.
  const rate = Math.round(progress * 1000) / 10
  /** Up to a third of what there is now came with the campaign. */
  const atStart = (count: number) => Math.round(count * (1 - progress / 3))
  // Decides which block follows: orders for a sales campaign, and likes, plays, comments and
  // followers for the others.
  const target = Number(request.bagType) as GrowthTarget
  return {
    bagType: target,
    taskStatus: statusOf(campaign),
    imageUrl,
    videoUrl,
    videoName,
    ...(target === GrowthTarget.sales
      ? {
          aiMarketingTaskVideoOrder: {
            orderNum: orderCount,
            initOrderNum: atStart(orderCount),
            orderNumRate: rate,
          },
        }
      : {
          aiMarketingTaskVideoFlow: {
            likeNum: likes,
            initLikeNum: atStart(likes),
            likeNumRate: rate,
            browseNum: plays,
            initBrowseNum: atStart(plays),
            browseNumRate: rate,
            commentNum: comments,
            initCommentNum: atStart(comments),
            commentNumRate: rate,
            // Nobody has followed the account yet.
            fansNum: 830,
            initFansNum: 830,
            fansNumRate: 0,
          },
        }),
    ...packageTexts(marketingPackageOf(request), member),
    marketingBagStartTime: request.marketingBagStartTime,
    keywords: request.keywords,
    marketingTerm: request.marketingTerm,
    aiMarketingBagPrice: order.price.shouldPrice,
    channelId: order.payType,
    orderUpdateTime: order.paidAt ? timeText(new Date(order.paidAt)) : undefined,
  }
}

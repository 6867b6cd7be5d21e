/*
 * Serves the ranking activities: their list and details, likes, shares and comments, the ranking
 * itself, and the entering of published videos. Activities live in the shared world, so one
 * member's like or comment shows up for the others, while entries are kept in a map under each
 * member's id. Places are computed by placesIn on request instead of being stored with the
 * activity. A video becomes eligible through publishVideoPageList, is entered through participate,
 * and then counts in the rows that rowOf and detail build.
 */
import type { Hono } from 'hono'
import {
  type ActivityComment,
  ActivityStatus,
  type ActivityInteraction,
  type ActivityRankInfo,
  type CommunityActivity,
  type CommunityActivityDetail,
  type WorkVideo,
} from '../../src/types/community'
import {
  findActivity,
  placesIn,
  squarePage,
  statusOf,
  WINNERS,
  worksIn,
  type PageRequest,
} from '../activities'
import { publishedVideo } from '../clips'
import { ok, Refusal } from '../reply'
import type { DevActivity } from '../seed/activities'
import type { DevMember } from '../seed/members'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'
import { prizeIn } from './prizes'

/** The ranking activities of the square. */
export function activityRoutes(app: Hono, world: World): void {
  app.post('/my/activity/myActivityPageList', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<PageRequest & { myActivityType: 1 | 2 }>()
    // Type 1 lists all activities; the other type keeps those in which the member has at least one
    // work.
    const rows = world.activities
      .filter((activity) => request.myActivityType === 1 || worksIn(activity, member).length)
      .map((activity) => rowOf(activity, member, world))
    return ok(c, squarePage(rows, request))
  })

  app.post('/my/activity/details', async (c) => {
    const member = signedIn(c, world)
    const { id } = await c.req.json<{ id: number | string }>()
    return ok(c, detail(findActivity(world, id), member, world))
  })

  app.get('/my/activity/statistics', (c) => {
    const { id } = signedIn(c, world)
    const { shares, likes, likedBy, comments } = findActivity(world, c.req.query('id'))
    // The activity's own number of likes is a fixed base, to which the members in likedBy are
    // added: 120 and 2 members show 122.
    const counts: ActivityInteraction = {
      share: shares,
      like: likes + likedBy.size,
      comment: comments.length,
      isLike: likedBy.has(id),
    }
    return ok(c, counts)
  })

  /** `likeStatus` tells whether the member liked it until now. */
  app.post('/my/activity/like', async (c) => {
    const { id } = signedIn(c, world)
    const { activityId, likeStatus } = await c.req.json<{ activityId: number; likeStatus: 0 | 1 }>()
    const { likedBy } = findActivity(world, activityId)
    // A status of 1 takes the like back and 0 gives it. Since likedBy is a set, repeating a
    // request changes nothing and a member counts once.
    if (likeStatus) likedBy.delete(id)
    else likedBy.add(id)
    return ok(c)
  })

  app.post('/my/activity/share', async (c) => {
    const { activityId } = await c.req.json<{ activityId: number; shareUrl: string }>()
    findActivity(world, activityId).shares += 1
    return ok(c)
  })

  app.post('/my/activity/commentList', async (c) => {
    const request = await c.req.json<PageRequest & { activityId: number }>()
    // Avatars are resolved against the media folder: 'avatars/ada.webp' gets the base in front,
    // while a full address stays as it is. Both kinds can thus stand in the same list.
    const rows = findActivity(world, request.activityId).comments.map((comment): ActivityComment => ({
      id: comment.id,
      nickName: comment.name,
      avatar: comment.avatar && new URL(comment.avatar, `${world.base}/media/`).href,
      createTime: timeText(new Date(comment.at)),
      comment: comment.text,
    }))
    return ok(c, squarePage(rows, request))
  })

  app.post('/my/activity/comment', async (c) => {
    // Here detail is the member's own data and hides the function of that name further down.
    const { detail } = signedIn(c, world)
    const { activityId, comment = '' } = await c.req.json<{ activityId: number; comment?: string }>()
    // Blank text is refused, but what passes is stored as written, outer spaces included.
    if (!comment.trim()) throw new Refusal('请输入评论内容', 'Please write something')
    // New comments go to the front, so the first page of the list begins with the latest.
    findActivity(world, activityId).comments.unshift({
      id: world.newId(),
      name: detail.nickName ?? '',
      avatar: detail.avatar,
      at: Date.now(),
      text: comment,
    })
    return ok(c)
  })

  app.post('/my/activity/rankInfo', async (c) => {
    const member = signedIn(c, world)
    const { activityId } = await c.req.json<{ activityId: number | string }>()
    const places = placesIn(findActivity(world, activityId), world)
    // Gives -1 for a member without a place; own is then undefined and so is myRankInfo. Otherwise
    // position 12 becomes rank 13, which is reported even when it lies outside the top list.
    const at = places.findIndex(({ memberId }) => memberId === member.id)
    const own = places[at]
    const info: ActivityRankInfo = {
      activityRankTop10InfoVOList: places.slice(0, WINNERS),
      myRankInfo: own && { ...own, rank: at + 1 },
    }
    return ok(c, info)
  })

  /** Videos that the member has published on the activity's platform since it began. */
  app.post('/my/activity/publishVideoPageList', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<PageRequest & { platform?: string; startTime?: string }>()
    // Times are compared as text, which follows their order as long as startTime is written the
    // way timeText writes it. Without a startTime the empty string lets every date pass. One
    // publication on the wanted platform is enough.
    const found = member.releases.filter(
      ({ submitted, publications }) =>
        publications.some(({ platform }) => platform === request.platform) &&
        timeText(new Date(submitted)) >= (request.startTime ?? ''),
    )
    const rows = found.map((release): WorkVideo => ({
      id: release.id,
      videoPublishId: release.id,
      shortVideoName: inLanguageOf(member, release.desc),
      shortVideoCoverPic: publishedVideo(release, world).coverPic,
      duration: '00:05',
      publishVideoUrl: publishedVideo(release, world).videoUrl,
      activityId: world.activities.find(({ entries }) => entries.get(member.id)?.includes(release.id))?.id,
      likeCount: release.likes,
      commentCount: release.comments,
      playCount: release.plays,
    }))
    return ok(c, squarePage(rows, request))
  })

  app.post('/my/activity/participate', async (c) => {
    const member = signedIn(c, world)
    const { activityId, idList } = await c.req.json<{ activityId: number | string; idList: number[] }>()
    const activity = findActivity(world, activityId)
    // All refusals come before the entries are written, so a request is taken whole or not at all.
    if (statusOf(activity) !== ActivityStatus.running)
      throw new Refusal('活动未在进行中', 'This activity is not running')
    const entered = activity.entries.get(member.id) ?? []
    // Free means that the release is the member's own and that no activity has it yet, not just
    // this one: a work can enter once.
    const isFree = (id: number) =>
      member.releases.some((release) => release.id === id) &&
      !world.activities.some(({ entries }) => entries.get(member.id)?.includes(id))
    // The empty list needs its own test, because every is true for it.
    if (!idList.length || !idList.every(isFree))
      throw new Refusal('作品已参赛或不存在', 'A work has entered already')
    // Earlier works count too. With a limit of 5 and 3 entered, 2 more are accepted, while 3 more
    // are refused together.
    if (entered.length + idList.length > activity.limit)
      throw new Refusal('参赛作品已达上限', `You can enter ${activity.limit} works`)
    activity.entries.set(member.id, [...entered, ...idList])
    return ok(c)
  })
}

function rowOf(activity: DevActivity, member: DevMember, world: World): CommunityActivity {
  const { id, title, isEnterprise, banner, starts, ends, indicator, rivals } = activity
  // Picks the language part of the banner's file name rather than a text to show.
  const lang = inLanguageOf(member, { zh: 'zh', en: 'en' })
  return {
    id,
    title: inLanguageOf(member, title),
    status: statusOf(activity),
    sysType: isEnterprise ? 2 : 1,
    imgUrl: `${world.base}/media/${banner}-${lang}.webp`,
    startTime: timeText(new Date(starts)),
    endTime: timeText(new Date(ends)),
    indicator,
    topNumber: WINNERS,
    avatarList: rivals.slice(0, 4).map(({ avatar }) => (avatar ? `${world.base}/media/${avatar}` : '')),
    participateNumber: placesIn(activity, world).length,
    num: worksIn(activity, member).length,
  }
}

function detail(activity: DevActivity, member: DevMember, world: World): CommunityActivityDetail {
  const places = placesIn(activity, world)
  // A member without a place gets -1, which turns into rank 0 and value 0 in the reply.
  const at = places.findIndex(({ memberId }) => memberId === member.id)
  const row = rowOf(activity, member, world)
  // awardStatus stays undefined until the activity has ended; then it is 2 for a member with a
  // prize and 1 for one without. A limit of 5 with 2 works entered leaves canParticipateSum at 3.
  // Prizes take their rank from their position in the list, so their order matters.
  return {
    ...row,
    canParticipateSum: activity.limit - worksIn(activity, member).length,
    value: places[at]?.value ?? 0,
    rank: at + 1,
    awardStatus: row.status === ActivityStatus.ended ? (prizeIn(activity, member, world) ? 2 : 1) : undefined,
    platform: activity.platform,
    setUp: 1,
    remark: inLanguageOf(member, activity.remark),
    rule: inLanguageOf(member, activity.rule),
    myActivityImgInfoVOList: [
      { type: 1, imgUrl: row.imgUrl ?? '' },
      ...activity.slides.map((name) => ({ type: 2, imgUrl: `${world.base}/media/${name}` })),
    ],
    myActivityAwardInfoVOList: activity.prizes.map(({ level, name, picture, type, quantity }, i) => ({
      rank: i + 1,
      prizeName: inLanguageOf(member, level),
      awardName: inLanguageOf(member, name),
      prizeImg: `${world.base}/media/${picture}`,
      awardType: type,
      awardQty: quantity,
    })),
    activityShareUrl: 'https://m.quvimora.example/',
    nickName: member.detail.nickName,
  }
}

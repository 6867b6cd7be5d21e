/*
 * Shows members what they won in ended activities and lets them claim it. Nothing is stored about
 * winning: prizeIn works it out from the ranking each time. The activity's receipts record who has
 * claimed, and they alone decide whether a prize is still open.
 */
import type { Hono } from 'hono'
import {
  ActivityStatus,
  AwardType,
  GiveStatus,
  type MemberPrize,
  type PrizeReceipt,
} from '../../src/types/community'
import { findActivity, placesIn, squarePage, statusOf, WINNERS, type PageRequest } from '../activities'
import { book } from '../ledger'
import { ok, Refusal } from '../reply'
import type { DevActivity } from '../seed/activities'
import type { DevMember } from '../seed/members'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'

/** What members have won in activities, and where it is sent. */
export function prizeRoutes(app: Hono, world: World): void {
  app.post('/my/activity/myPrizePageList', async (c) => {
    const member = signedIn(c, world)
    // Activities without a prize for the member give an empty list, which flatMap drops.
    const rows = world.activities.flatMap((activity) => prizeIn(activity, member, world) ?? [])
    return ok(c, squarePage(rows, await c.req.json<PageRequest>()))
  })

  app.post('/my/activity/receivePrize', async (c) => {
    const member = signedIn(c, world)
    const receipt = await c.req.json<PrizeReceipt>()
    const activity = findActivity(world, receipt.activityId)
    // The prize is worked out again here, so the body decides neither what is won nor how much.
    const prize = prizeIn(activity, member, world)
    // Only a credited prize is done once claimed. One that is on its way may be claimed again,
    // which replaces the receipt, for instance with another address.
    if (!prize || prize.giveStatus === GiveStatus.done)
      throw new Refusal('奖品已领取', 'This prize has been claimed')
    if (prize.awardType === AwardType.credited)
      book(member, 'digitalCoinBalance', prize.awardQty ?? 0, { zh: '活动奖品', en: 'Activity prize' })
    // From now on prizeIn sees the prize as claimed, which keeps beans from being credited a
    // second time.
    activity.receipts.set(member.id, receipt)
    return ok(c)
  })

  app.post('/my/activity/receivePrizeMember', async (c) => {
    const { id } = signedIn(c, world)
    const { activityId } = await c.req.json<{ activityId: string }>()
    // Undefined as long as the member has claimed nothing.
    return ok(c, findActivity(world, activityId).receipts.get(id))
  })
}

/** What the member has won in an activity that has ended. */
export function prizeIn(activity: DevActivity, member: DevMember, world: World): MemberPrize | undefined {
  if (statusOf(activity) !== ActivityStatus.ended) return undefined
  const place = placesIn(activity, world).findIndex(({ memberId }) => memberId === member.id)
  // Places count from 0, and -1 means that the member is not in the ranking.
  if (place < 0 || place >= WINNERS) return undefined
  // With fewer prizes than winners the last one is repeated: of three prizes, place 2 and place 5
  // both get index 2. An empty list gives index -1 and so no prize.
  const prize = activity.prizes[Math.min(place, activity.prizes.length - 1)]
  if (!prize) return undefined
  const isClaimed = activity.receipts.has(member.id)
  const whenClaimed = prize.type === AwardType.credited ? GiveStatus.done : GiveStatus.onItsWay
  // The id joins activity and place: activity 7 and place 2 give 702. startTime carries the moment
  // the activity ended.
  return {
    activityId: activity.id,
    activityMemberId: activity.id * 100 + place,
    prizeImg: `${world.base}/media/${prize.picture}`,
    prizeName: inLanguageOf(member, prize.level),
    awardName: inLanguageOf(member, prize.name),
    awardType: prize.type,
    awardQty: prize.quantity,
    giveStatus: isClaimed ? whenClaimed : GiveStatus.open,
    startTime: timeText(new Date(activity.ends)),
    title: inLanguageOf(member, activity.title),
  }
}

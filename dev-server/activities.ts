import { ActivityStatus, type RankEntry, type SquarePage } from '../src/types/community'
import { soldThrough } from './releaseSales'
import { page, Refusal } from './reply'
import type { DevActivity } from './seed/activities'
import type { DevMember } from './seed/members'
import type { DevRelease } from './seed/releases'
import type { World } from './world'

export interface PageRequest {
  pageNum?: number
  pageSize?: number
}

/** The places that win. */
export const WINNERS = 10

export const squarePage = <Row>(rows: Row[], request: PageRequest): SquarePage<Row> => ({
  list: page(rows, request),
  total: rows.length,
})

export function findActivity(world: World, id: unknown): DevActivity {
  const activity = world.activities.find((one) => one.id === Number(id))
  if (!activity) throw new Refusal('活动不存在', 'There is no such activity')
  return activity
}

export function statusOf({ starts, ends, isStopped }: DevActivity): number {
  if (isStopped) return ActivityStatus.stopped
  if (Date.now() < starts) return ActivityStatus.coming
  return Date.now() < ends ? ActivityStatus.running : ActivityStatus.ended
}

/** The member's releases that have entered. */
export const worksIn = ({ entries }: DevActivity, member: DevMember): DevRelease[] =>
  member.releases.filter(({ id }) => entries.get(member.id)?.includes(id))

const MEASURES: Record<number, (release: DevRelease, member: DevMember) => number> = {
  1: (release, member) => soldThrough(release, member).saleCount,
  2: (release, member) => soldThrough(release, member).saleAmount,
  3: ({ likes }) => likes,
  4: ({ plays }) => Math.round(plays / 100),
}

interface Place extends RankEntry {
  /** Missing for those who are no members of this server. */
  memberId?: string
}

/** Everybody who takes part, the first place first. */
export function placesIn(activity: DevActivity, world: World): Place[] {
  const { indicator, rivals } = activity
  const members = world.members.flatMap((member): Place[] => {
    const works = worksIn(activity, member)
    if (!works.length) return []
    const { avatar, nickName = '' } = member.detail
    const value = works.reduce((sum, work) => sum + (MEASURES[indicator]?.(work, member) ?? 0), 0)
    return [{ memberId: member.id, avatar, nickName, num: works.length, indicator, value }]
  })
  const others = rivals.map(({ name, avatar, works, value }): Place => ({
    nickName: name,
    avatar: avatar && `${world.base}/media/${avatar}`,
    num: works,
    indicator,
    value,
  }))
  return [...members, ...others].sort((a, b) => b.value - a.value)
}

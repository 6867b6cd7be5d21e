import { LANMSG } from '@/app/store'
import { ActivityStatus, type CommunityActivityDetail } from '@/types/community'
import { statusText } from '../../parts/activity'

type Standing = Partial<Pick<CommunityActivityDetail, 'status' | 'num' | 'canParticipateSum' | 'awardStatus'>>

const PRIZE_WON = 2

/** What the activity says to the member: how to enter, or how it ended. */
export function setBtnText({ status, num, canParticipateSum = 0, awardStatus }: Standing): string {
  const { notStart, workEntryNow, continueAdd, entryLimit, awardStatus1, awardStatus2 } = LANMSG.community
  const works = Number(num ?? 0)
  switch (status) {
    case ActivityStatus.coming:
      return notStart
    case ActivityStatus.running:
      if (!works) return workEntryNow
      return canParticipateSum > 0 ? continueAdd : entryLimit
    case ActivityStatus.ended:
      if (!works) return statusText(status)
      return awardStatus === PRIZE_WON ? awardStatus2 : awardStatus1
    default:
      return statusText(status ?? 0)
  }
}

/** Where the button leads; nowhere when there is nothing to enter or to claim. */
export function wayOn({ status, num, canParticipateSum = 1, awardStatus }: Standing) {
  if (status === ActivityStatus.ended) return awardStatus === PRIZE_WON ? 'award' : undefined
  if (status !== ActivityStatus.running) return undefined
  return num === undefined || canParticipateSum > 0 ? 'works' : undefined
}

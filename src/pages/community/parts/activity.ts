import { LANMSG } from '@/app/store'
import { ActivityStatus, type ActivityIndicator, type CommunityActivity } from '@/types/community'

type Standing = Pick<CommunityActivity, 'status' | 'num'>

/** In the words of the activity's own pages; the square's cards have shorter ones. */
export const indicatorText = (indicator: ActivityIndicator) => LANMSG.community[`indicator${indicator}`]

export const officialText = (sysType: number) =>
  sysType === 2 ? LANMSG.community.official2 : LANMSG.community.official1

const STATUS_KEYS = {
  [ActivityStatus.coming]: 'status1',
  [ActivityStatus.running]: 'status2',
  [ActivityStatus.ended]: 'status3',
  [ActivityStatus.stopped]: 'status4',
} as const

/** Nothing for a state that the app does not know. */
export function statusText(status: number): string {
  const key = STATUS_KEYS[status as keyof typeof STATUS_KEYS]
  return key ? LANMSG.community[key] : ''
}

/** What a card of the square invites to: the member's way in as long as the activity runs, else its state. */
export function setBtnText({ status, num }: Standing): string {
  if (status !== ActivityStatus.running) return statusText(status)
  return Number(num ?? 0) ? LANMSG.community.worksEntry : LANMSG.community.workEntryNow
}

/** The first three members, without those who have no picture. */
export const setAvatarList = (avatars: string[] = []): string[] => avatars.slice(0, 3).filter(Boolean)

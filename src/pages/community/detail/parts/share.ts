import { asQuery, writeAddress, type QueryInput } from '@/platform/pages/address'
import type { CommunityActivityDetail } from '@/types/community'
import type { ShareInfo } from './SharePop.vue'

const pageOf = (query: QueryInput) => writeAddress('pages/community/detail/index', asQuery(query))

/** The activity's page on the mobile website, which learns there who has sent the link. */
export function shareInfo(item: CommunityActivityDetail, sys: string, memberId: string | number): ShareInfo {
  const { activityShareUrl = '', id, nickName, myActivityAwardInfoVOList: prizes } = item
  const first = prizes?.find(({ rank }) => rank === 1)
  return {
    inviteLink: activityShareUrl + pageOf({ id, sys, mId: memberId }),
    nickName,
    title: first && `打榜赛赢${first.awardName}`,
  }
}

/** As the server counts it. */
export const reportedUrl = ({ activityShareUrl = '', id }: CommunityActivityDetail) =>
  `${activityShareUrl}/${pageOf({ id })}`

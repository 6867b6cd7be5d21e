import { expect, it } from 'vitest'
import { readLink } from '@/platform/pages/address'
import type { CommunityActivityDetail } from '@/types/community'
import { shareInfo } from './share'

it.each([
  [[2, 1], '打榜赛赢奖品 1'],
  [[2, 3], undefined],
])('says what the first of the places %j wins, if any', (places, title) => {
  const prizes = places.map((rank) => ({ rank, awardName: `奖品 ${rank}` }))
  const activity = { id: 35, myActivityAwardInfoVOList: prizes } as CommunityActivityDetail
  expect(shareInfo(activity, '', 1001).title).toBe(title)
})

it('leads to the activity that is shared, whatever the link to its page has said', () => {
  const { inviteLink } = shareInfo({ id: 35 } as CommunityActivityDetail, '1&id=99', 1001)
  expect(readLink(inviteLink)?.query).toEqual({ id: '35', sys: '1&id=99', mId: '1001' })
})

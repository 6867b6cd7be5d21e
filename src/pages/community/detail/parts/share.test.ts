import { expect, it } from 'vitest'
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

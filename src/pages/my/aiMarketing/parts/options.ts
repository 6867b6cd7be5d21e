import { LANMSG } from '@/app/store'

// As the option lists of `util`; one of their texts would have every start load those of the community.

export const getGrowthOptions = () => [
  { value: 2, text: LANMSG.growth2 },
  { value: 1, text: LANMSG.growth1 },
]

export const getMarketingStatusOptions = () => [
  { value: 0, text: LANMSG.orderStatusValue1 },
  { value: 1, text: LANMSG.aiMarketingStatus1 },
  { value: 2, text: LANMSG.aiMarketingStatus2 },
  { value: 3, text: LANMSG.community.status3 },
]

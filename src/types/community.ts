/** Lists of the square come as a record of their rows and the number of all rows. */
export interface SquarePage<Row> {
  list?: Row[]
  total?: number
}

export const ActivityStatus = { coming: 1, running: 2, ended: 3, stopped: 4 } as const

/** What decides the places. 1: pieces sold, 2: their amount, 3: likes, 4: new followers. */
export type ActivityIndicator = 1 | 2 | 3 | 4

/** An activity that ranks the videos of its members and rewards the top places. */
export interface CommunityActivity {
  id: number
  title: string
  status: number
  /** 1: run by the platform, 2: by an enterprise. */
  sysType: number
  imgUrl?: string
  startTime: string
  endTime?: string
  indicator: ActivityIndicator
  /** How many places win. */
  topNumber?: number
  /** Of members who take part; some are empty. */
  avatarList?: string[]
  participateNumber: number
  /** The member's own entries; missing where it is not told. */
  num?: number | string
}

export interface CommunityActivityDetail extends CommunityActivity {
  /** How many more works the member may enter. */
  canParticipateSum?: number
  /** The member's total of what counts. */
  value?: number
  /** 0: no place yet. */
  rank?: number
  /** Once it has ended: 1 nothing won, 2 a prize to claim. */
  awardStatus?: number
  /** The works list asks for what may enter with these two. */
  platform?: string
  setUp?: string | number
  /** HTML that whoever runs the activity has written. */
  remark?: string
  rule?: string
  myActivityImgInfoVOList?: ActivityImage[]
  myActivityAwardInfoVOList?: ActivityAward[]
  /** The mobile website, for links to the activity. */
  activityShareUrl?: string
  /** The member's, for whom the link is sent to. */
  nickName?: string
}

interface ActivityImage {
  imgUrl: string
  /** 2: stands in the detail's carousel. */
  type: number
}

/** 1: credited at once, 2: sent by post, 3: handed over through contact details. */
export const AwardType = { credited: 1, post: 2, contact: 3 } as const

interface Award {
  /** Its level, such as the first prize. */
  prizeName: string
  /** What it is. */
  awardName: string
  prizeImg?: string
  awardType: number
  /** Of what is credited. */
  awardQty?: number
}

export interface ActivityAward extends Award {
  /** 1: the first place. */
  rank: number
}

/** What all members have done with an activity, and whether this one likes it. */
export interface ActivityInteraction {
  share?: number
  like?: number
  comment?: number
  isLike?: boolean
}

export interface ActivityComment {
  id: number
  avatar?: string
  nickName: string
  createTime: string
  comment: string
}

export interface RankEntry {
  avatar?: string
  nickName: string
  /** Works entered. */
  num: number
  indicator: ActivityIndicator
  value: number
}

export interface ActivityRankInfo {
  /** The first place first. */
  activityRankTop10InfoVOList?: RankEntry[]
  myRankInfo?: RankEntry & { rank: number }
}

/** A published video of the member that may enter an activity. */
export interface WorkVideo {
  id: number
  videoPublishId: number
  shortVideoName: string
  shortVideoCoverPic?: string
  duration?: string
  publishVideoUrl?: string
  /** The activity that it has entered. */
  activityId?: number
  likeCount?: number
  commentCount?: number
  playCount?: number
}

/** 1: to claim, 2: on its way since the member said where to, 3: handed over. */
export const GiveStatus = { open: 1, onItsWay: 2, done: 3 } as const

/** A prize that the member has won. */
export interface MemberPrize extends Award {
  activityId: number
  /** The member's part in that activity. */
  activityMemberId: number
  giveStatus: number
  startTime?: string
  /** Of the activity. */
  title?: string
}

/** Where a prize goes: an address for one sent by post, else whom to call. */
export interface PrizeReceipt {
  activityId: string
  activityMemberId: string
  awardType: string
  receiveName?: string
  receivePhone?: string
  remark?: string
  country?: number | string
  /** The province. */
  state?: number | string
  city?: number | string
  district?: number | string
  /** Street and house. */
  address?: string
}

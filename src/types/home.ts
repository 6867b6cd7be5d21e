export interface HomeBanner {
  imgUrl: string
  /** A route of the app with its query. */
  jumpLink?: string
}

/** An account of the member on a platform, with the warm-up task that is due for it. */
export interface MemberTaskProcess {
  shortVideoAccountId: number
  nickName?: string
  /** 2: search drill, 3: activity task. */
  status: number
  /** The account's sign-in on the platform, pasted into the cloud phone. */
  username?: string
  password?: string
  /** Days done of each kind of task. */
  searchDays?: number
  activeRecommendDays?: number
}

export interface TaskConfig {
  /** Minutes of one run. */
  searchTime: number
  /** Days that each kind of task takes. */
  searchDays: number
  activeRecommendDays: number
}

export interface TaskStart {
  shortVideoAccountId: number
  status: 1
  type: 1
  /** Minutes. */
  aliveTime: number
  /** The phone that the last attempt reserved. */
  cloudPhoneId?: string | null
}

export interface StartedTask {
  /** The cloud phone's screen; missing until a phone is ready. */
  url?: string
  /** The run, for its reports. */
  id?: number
  cloudPhoneId?: string
}

export interface TaskReport {
  id?: number | null
  cloudPhoneId?: string | null
  /** 2: completed, 3: ended early. */
  status: 2 | 3
  /** Whole minutes. */
  taskLifetime: number
}

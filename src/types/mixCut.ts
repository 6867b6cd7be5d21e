import type { MatrixAccountEntry, MatrixPublishSettings, MatrixTaskFacts, MatrixTaskStatus } from './matrix'
import type { CoverPicConfig, PublishAccount, PublishTarget, PublishType, TaskType } from './publication'
import type { AccountMaster } from './thirdAccount'
import type { MakingType } from './video'

/** Many videos cut from the same shots and texts, one for each account. */
export interface MixCutTask {
  id: number
  status?: MatrixTaskStatus
  /** The `MixCutStep` that was saved last. */
  step?: MixCutStep
  publishType?: PublishType
  /** The product of selling videos. */
  productPublishId?: number
  /** A `ConfigStatus`. */
  configStatus?: number
  name?: string

  /** The category that the voices were chosen from. */
  timbreType?: number
  /** Joined by ",". */
  timbreIds?: string
  timbreMaking?: MakingType
  /** The member's own recording, and its name. */
  timbreMakingSource?: string
  timbreName?: string

  /** How its videos are published; `configType` as in `MatrixPublishSettings`. */
  coverPicConfig?: CoverPicConfig | ''
  coverPic?: string
  configType?: number
  publishTarget?: PublishTarget
}

export const MixCutStep = { goods: 1, accounts: 2, shots: 3, voice: 4 } as const
export type MixCutStep = (typeof MixCutStep)[keyof typeof MixCutStep]

/** A part of each video, cut from one of its materials. */
export interface MixCutShot {
  id: number
  mixCutId?: number
  /** Seconds. */
  shotTime?: number
  /** What is said where an account has no text of its own, and what AI was told to write it. */
  shotText?: string
  shotPrompt?: string
  mixCutShotTextList?: MixCutShotText[]
  mixCutShotStuffList?: MixCutShotStuff[]
}

/** How many characters of a text can be spoken in a shot. */
export const ShotTextLength = { least: 12, most: 720 } as const

/** What is said in a shot for one account. */
export interface MixCutShotText {
  id: number
  /** The account's place in the task. */
  mixCutAccountId: number
  mixCutId?: number
  mixCutShotId?: number
  accountName?: string
  accountAvatar?: string
  platform?: string
  siteName?: string
  isMaster?: AccountMaster
  /** An `AiLanguage`. */
  languageId?: number
  languageName?: string
  mixCutText?: string
  /** What AI was told to write it. */
  prompt?: string
  /** In the summary of a task. */
  mixCutAccountInfo?: { platform: string; nickName?: string; siteName?: string; lastLanguageName?: string }
}

export interface MixCutShotStuff {
  url: string
  coverPic?: string
  /** As shown. */
  videoTime?: string
  fileName?: string
}

/** A task that has been ordered, to be read. */
export interface MixCutSummary extends MixCutTask, MatrixTaskFacts {
  /** The names of its library voices, joined by ",". */
  chooseTimbreName?: string
  mixCutShots?: MixCutShot[]
}

/** Has the videos of a task published. */
export interface MixCutPublishRequest extends MatrixPublishSettings {
  coverPic?: string
  taskType: TaskType
  /** Where a time was chosen. */
  publishTime?: string
  mixCutAccountList: MatrixAccountEntry[]
  /** The task once more. */
  productId: number
  /** The accounts as the page has them, and their ids. */
  accountIds: PublishAccount[]
  platformsAccount: number[]
  shortVideoDesc: ''
  videoId: ''
  selectProduct: object
}

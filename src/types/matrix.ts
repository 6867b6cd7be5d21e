/** The two kinds of matrix tasks, which share one list. */
export const MixType = { mixCut: 1, learning: 2 } as const
export type MixType = (typeof MixType)[keyof typeof MixType]

/** Texts, unlike the states of a video. */
export const MatrixTaskStatus = {
  making: '0',
  generating: '1',
  generated: '2',
  failed: '3',
  unpaid: '4',
  unpublished: '5',
  submitted: '6',
  publishing: '7',
  parsed: '8',
  parseFailed: '9',
  parsing: '10',
} as const
export type MatrixTaskStatus = (typeof MatrixTaskStatus)[keyof typeof MatrixTaskStatus]

/** A matrix task as the list of creations has it. */
export interface MatrixTaskRow {
  id: number
  mixType: MixType
  status: MatrixTaskStatus
  step?: number
  /** How far the publishing is configured. */
  configStatus?: number
  name?: string
  title?: string
  coverPic?: string
  videoPlayTime?: string
  videoLanguage?: string
  timbreMakingSource?: string
}

/** Many videos cut from the same shots and texts, for many accounts. */
export interface MixCutTask {
  id: number
}

/** A part of a mix-cut video, cut from one of its materials. */
export interface MixCutShot {
  id: number
  mixCutShotStuffList?: MixCutShotStuff[]
}

export interface MixCutShotStuff {
  url: string
  coverPic?: string
  /** As shown. */
  videoTime?: string
  fileName?: string
}

/** Many videos after the model of one that sold well. */
export interface MatrixTask {
  id: number
  /** 1: goods, 2: accounts, 3: redraw, 4: figure and voice, 5: materials, 6: order. */
  step?: number
  peoplePicUrl?: string
  matrixTaskShotList?: MatrixShot[]
}

export interface MatrixShot {
  matrixTaskShotMaterialList?: { userUploadVideoUrl?: string }[]
}

/** An account that a task publishes to. */
export interface MatrixAccountSetting {
  id: number
  shortVideoAccountId: number
}

export interface MatrixAccountGroup {
  platform: string
  mixCutAccountList: MatrixAccountSetting[]
}

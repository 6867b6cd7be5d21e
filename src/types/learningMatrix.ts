import type { MatrixAccountEntry, MatrixAccountSetting, MatrixPublishSettings } from './matrix'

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

/** Has the videos of a task published. Its accounts are sent as they were loaded, with what was chosen for each. */
export interface LearningPublishRequest extends MatrixPublishSettings {
  /** The member's own cover. */
  configCoverPic?: string
  matrixTaskAccountList: (MatrixAccountSetting & MatrixAccountEntry)[]
}

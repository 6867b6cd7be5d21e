/** Many videos cut from the same shots and texts, for many accounts. */
export interface MixCutTask {
  id?: number
}

/** Many videos after the model of one that sold well. */
export interface MatrixTask {
  id?: number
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

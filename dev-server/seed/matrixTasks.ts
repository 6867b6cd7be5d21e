import type { ChosenAccount, MatrixAccountSetting, MatrixTaskStatus } from '../../src/types/matrix'
import { demoAccounts } from './accounts'
import type { Text } from './text'

/** What the two kinds of matrix tasks have in common. */
export interface DevMatrixTask {
  id: number
  /** Until the member names it. */
  name: Text
  /** The product shown; its clip and cover have that name in media/clips. */
  product?: string
  /** Those that get a video. */
  accounts: DevTaskAccount[]
  /** When the server has made its videos, in milliseconds. */
  readyAt?: number
  record: { status?: MatrixTaskStatus; name?: string }
}

/** What the task itself knows of an account. */
export type DevTaskAccount = Pick<
  MatrixAccountSetting,
  'id' | 'shortVideoAccountId' | 'languageId' | 'videoDesc' | 'prompt' | 'hotTopic' | 'publishTimeConfig'
> &
  Omit<ChosenAccount, 'id'>

/** These accounts of the demo members, as a task has them. */
export const demoTaskAccounts = (taskId: number, ids: number[]): DevTaskAccount[] =>
  demoAccounts()
    .filter(({ id }) => ids.includes(id))
    .map(({ id, lastLanguage }, index) => ({
      id: taskId * 100 + index + 1,
      shortVideoAccountId: id,
      languageId: lastLanguage,
    }))

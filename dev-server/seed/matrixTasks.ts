import { ENGLISH } from '../../src/types/creation'
import type { MatrixTask } from '../../src/types/learningMatrix'
import { MatrixTaskStatus, type ChosenAccount, type MatrixAccountSetting } from '../../src/types/matrix'
import type { MixCutShot, MixCutTask } from '../../src/types/mixCut'
import { demoAccounts } from './accounts'
import type { DevMatrixVideo } from './matrixVideos'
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
  /** What its videos are cut from. */
  shots?: MixCutShot[]
  /** One for each account, from when they are paid or submitted. */
  videos: DevMatrixVideo[]
  /** They are made before they are paid. */
  owes?: boolean
  record: Pick<MixCutTask, 'status' | 'name' | 'publishType' | 'timbreMaking' | 'timbreName'> &
    Pick<MatrixTask, 'timbreIds'>
}

const { generating, generated, failed, unpublished, submitted, publishing } = MatrixTaskStatus
const PAID: unknown[] = [generating, generated, failed, unpublished, submitted, publishing]

/** From then on its member can't change what the videos are made of. */
export const isPaid = ({ record }: DevMatrixTask) => PAID.includes(record.status)

/** What the task itself knows of an account. */
export interface DevTaskAccount
  extends
    Omit<ChosenAccount, 'id'>,
    Pick<
      MatrixAccountSetting,
      'id' | 'shortVideoAccountId' | 'videoDesc' | 'prompt' | 'hotTopic' | 'publishTimeConfig'
    > {
  languageId: number
}

/** These accounts of the demo members, as a task has them. */
export const demoTaskAccounts = (taskId: number, ids: number[]): DevTaskAccount[] =>
  demoAccounts()
    .filter(({ id }) => ids.includes(id))
    .map(({ id, lastLanguage }, index) => ({
      id: taskId * 100 + index + 1,
      shortVideoAccountId: id,
      languageId: lastLanguage ?? ENGLISH,
    }))

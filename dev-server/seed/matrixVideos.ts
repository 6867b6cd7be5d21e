import { MatrixTaskStatus } from '../../src/types/matrix'
import { MATRIX_RELEASE } from '../../src/types/videoPublish'
import { demoAccounts } from './accounts'
import { isPaid, type DevMatrixTask } from './matrixTasks'
import { publicationOn, type DevPublication, type DevRelease } from './releases'
import { DAY, MINUTE } from './text'

/** The video for one account. How far it is follows from the time. */
export interface DevMatrixVideo {
  id: number
  accountId: number
  /** When the server works on it, in milliseconds. */
  begins: number
  ends: number
  /** Halfway. */
  fails?: boolean
  /** The number that its publication has, or will have. */
  publicationId: number
  publication?: DevPublication
}

/** For the accounts of a task, one after the other. */
export const newVideos = ({ id, accounts }: DevMatrixTask, begins: number, lasts: number): DevMatrixVideo[] =>
  accounts.map(({ shortVideoAccountId }, index) => ({
    id: id * 1000 + index + 1,
    accountId: shortVideoAccountId,
    begins: begins + index * lasts,
    ends: begins + (index + 1) * lasts,
    publicationId: id * 1000 + index + 501,
  }))

const { generating, failed, unpublished, publishing } = MatrixTaskStatus

/** What became of a demo member's task by now. What is under way goes on for hours. */
export function demoMatrixVideos(task: DevMatrixTask, releases: DevRelease[] = []): DevMatrixVideo[] {
  const { status } = task.record
  if (!isPaid(task) && !task.owes) return []
  const [begun, lasts] =
    status === generating ? [Date.now() - 144 * MINUTE, 60 * MINUTE] : [Date.now() - DAY, MINUTE]
  const release = releases.find(({ type, videoId }) => type === MATRIX_RELEASE && videoId === task.id)
  return newVideos(task, begun, lasts).map((video, index) => {
    const { accountId, publicationId: id } = video
    const fails = status === failed || (index === 1 && (status === generating || status === unpublished))
    const account = demoAccounts().find((one) => one.id === accountId)!
    const sent = status === publishing ? publicationOn(account, Date.now() + 60 * MINUTE) : undefined
    const publication = release?.publications.find((one) => one.accountId === accountId) ?? sent
    return { ...video, fails, publication: publication && Object.assign(publication, { id }) }
  })
}

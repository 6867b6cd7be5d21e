import { MatrixTaskStatus, MatrixVideoStatus } from '../src/types/matrix'
import { PublishType } from '../src/types/publication'
import { MATRIX_RELEASE } from '../src/types/videoPublish'
import { Refusal } from './reply'
import type { DevMatrixTask } from './seed/matrixTasks'
import { newVideos, type DevMatrixVideo } from './seed/matrixVideos'
import type { DevMember } from './seed/members'
import { publicationOn, PUBLISHING_LASTS, type DevRelease } from './seed/releases'
import type { World } from './world'

/** Milliseconds for one video, and the most for all of a task. */
const LASTS = 5000
const ALL_LAST = 60_000

/** Has the videos of a task made one after the other; of three and more the second fails. */
export function startMatrixJob(task: DevMatrixTask): void {
  const { length } = task.accounts
  task.videos = newVideos(task, Date.now(), Math.min(LASTS, ALL_LAST / length))
  if (length > 2) task.videos[1]!.fails = true
  task.record.status = MatrixTaskStatus.generating
}

/** How far the server is with a video. */
export function progressOf({ begins, ends, fails }: DevMatrixVideo) {
  const rate = Math.floor(((Date.now() - begins) / (ends - begins)) * 100)
  const { waiting, generating, generated, failed } = MatrixVideoStatus
  if (rate < 0) return { status: waiting, rate: null }
  if (fails && rate >= 50) return { status: failed, rate: null }
  return rate < 100 ? { status: generating, rate } : { status: generated, rate: null }
}

export const isMade = (video: DevMatrixVideo) => progressOf(video).status === MatrixVideoStatus.generated

const { generating, failed, unpaid, unpublished, submitted, publishing } = MatrixTaskStatus
const FOLLOWING: unknown[] = [generating, failed, unpaid, unpublished, submitted, publishing]

/** Once a task has videos, its state follows from them. */
export function bringTaskUpToDate(task: DevMatrixTask): void {
  if (FOLLOWING.includes(task.record.status) && task.videos.length) task.record.status = statusOf(task)
}

function statusOf({ videos, owes }: DevMatrixTask): MatrixTaskStatus {
  const made = videos.filter(isMade)
  if (videos.some((video) => progressOf(video).status < MatrixVideoStatus.generated)) return generating
  if (!made.length) return failed
  if (owes) return unpaid
  if (made.some(({ publication }) => !publication)) return unpublished
  return made.some(({ publication }) => Date.now() < publication!.at) ? publishing : submitted
}

/** A video that is to go out at this time, or once it is made. */
interface Wish {
  video: DevMatrixVideo
  at: number
  desc?: string
}

/** All publications of a task stand in one release. */
export function publishVideos(task: DevMatrixTask, wishes: Wish[], member: DevMember, world: World): void {
  const publications = wishes.map(({ video, at, desc }) => {
    const account = member.accounts.find(({ id }) => id === video.accountId)
    if (!account) throw new Refusal('账号不存在', 'There is no such account')
    const published = Math.max(at, video.ends) + PUBLISHING_LASTS
    video.publication = { ...publicationOn(account, published), id: video.publicationId, desc }
    return video.publication
  })
  if (!publications.length) return
  const release = releaseOf(task, member) ?? newRelease(task, member, world)
  const others = release.publications.filter((one) => !publications.some(({ id }) => id === one.id))
  release.publications = [...others, ...publications]
}

export const releaseOf = ({ videos }: DevMatrixTask, { releases }: DevMember) =>
  releases.find(({ publications }) =>
    publications.some(({ id }) => videos.some(({ publicationId }) => publicationId === id)),
  )

function newRelease(task: DevMatrixTask, member: DevMember, world: World): DevRelease {
  const { record, product = 'candle' } = task
  const name = record.name ?? task.name.zh
  const release: DevRelease = {
    id: world.newId(),
    videoId: task.id,
    product,
    publications: [],
    submitted: Date.now(),
    type: member.mixCutTasks.some((one) => one === task) ? MATRIX_RELEASE : undefined,
    publishType: record.publishType ?? PublishType.traffic,
    desc: { zh: name, en: record.name ?? task.name.en },
    likes: 0,
    comments: 0,
    plays: 0,
  }
  member.releases.unshift(release)
  return release
}

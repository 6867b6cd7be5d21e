import { MatrixTaskStatus } from '../src/types/matrix'
import { VideoStatus } from '../src/types/video'
import { clip, cover } from './clips'
import type { DevMatrixTask } from './seed/matrixTasks'
import type { DevVideo } from './seed/videos'
import type { World } from './world'

export const LASTS = 12_000

/** Lets work fail halfway whose prompt says so. */
export const isToFail = (prompt = '') => /失败|fail/i.test(prompt)

/** Has the server make a video, or dub the one that is there. Its state follows from the time whenever it is read. */
export function startJob(video: DevVideo, { isMixing = false } = {}): void {
  video.job = { begun: Date.now(), lasts: LASTS, isMixing }
  Object.assign(video.record, { status: VideoStatus.generating, rate: 0 })
}

/** The same for the videos of a matrix task, which then await their publishing. */
export function startMatrixJob(task: DevMatrixTask): void {
  task.readyAt = Date.now() + LASTS
  task.record.status = MatrixTaskStatus.generating
}

export function bringUpToDate({ record, product, job }: DevVideo, world: World): void {
  if (job && record.status === VideoStatus.generating) {
    record.rate = Math.min(100, Math.floor(((Date.now() - job.begun) / job.lasts) * 100))
    if (record.rate >= 50 && isToFail(record.videoPrompt)) {
      Object.assign(record, { status: VideoStatus.failed, rate: -1 })
      return
    }
    if (record.rate < 100) return
    record.status = VideoStatus.generated
    if (job.isMixing) record.mixingUrl = clip(product, world)
  }
  if (record.status !== VideoStatus.generated) return
  record.videoUrl ??= clip(product, world)
  record.coverPic ??= cover(product, world)
  record.videoPlayTime ??= '00:05'
}

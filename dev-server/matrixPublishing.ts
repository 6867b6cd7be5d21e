import {
  MatrixTaskStatus,
  PublishTimeConfig,
  type MatrixAccountEntry,
  type MatrixPublishSettings,
} from '../src/types/matrix'
import { publishVideos } from './matrixVideos'
import { Refusal } from './reply'
import { checkWords } from './routes/publications'
import { isPaid, type DevMatrixTask } from './seed/matrixTasks'
import type { DevMember } from './seed/members'
import { DAY } from './seed/text'
import type { World } from './world'

interface Settings extends MatrixPublishSettings {
  /** Where a time was chosen. */
  publishTime?: string
}

/** Sends all videos of a task to their accounts that have not been sent yet. */
export function publishTask(
  task: DevMatrixTask,
  settings: Settings,
  entries: MatrixAccountEntry[],
  member: DevMember,
  world: World,
): void {
  if (!isPaid(task)) throw new Refusal('视频尚未支付', 'These videos are not paid yet')
  if (task.videos.every(({ fails, publication }) => fails || publication))
    throw new Refusal('视频已提交发布', 'These videos have been sent already')
  const wishes = entries.flatMap(({ shortVideoAccountId, platform, videoDesc: desc = '', ...entry }) => {
    checkWords(platform, desc)
    const video = task.videos.find(({ accountId }) => accountId === Number(shortVideoAccountId))
    const time = entry.publishTimeConfig ?? settings.publishTimeConfig ?? PublishTimeConfig.onceMade
    const isLeft = !video || video.fails || video.publication || time === PublishTimeConfig.byHand
    return isLeft ? [] : [{ video, at: startOf(time, settings), desc }]
  })
  publishVideos(task, wishes, member, world)
  for (const { id, videoDesc } of entries) {
    const account = task.accounts.find((one) => one.id === Number(id))
    if (account) account.videoDesc = videoDesc
  }
  const { configStatus, coverPicConfig, configType, publishTarget } = settings
  Object.assign(task.record, { configStatus, coverPicConfig, configType, publishTarget })
  if (task.record.status === MatrixTaskStatus.generated) task.record.status = MatrixTaskStatus.publishing
}

/** The golden hour is that of the server. */
function startOf(time: PublishTimeConfig, { publishTime }: Settings): number {
  if (publishTime) return new Date(publishTime).getTime()
  if (time !== PublishTimeConfig.goldenHour) return Date.now()
  const evening = new Date().setHours(20, 0, 0, 0)
  return evening < Date.now() ? evening + DAY : evening
}

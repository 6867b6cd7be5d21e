import type { Route } from '@/app/pages'
import { checkValueToLabel, getPublishStatusOptions, getVideoStatusOptions } from '@/common/js/util'
import { API } from '@/config/api'
import { MatrixVideoStatus, MixType, type MatrixVideo } from '@/types/matrix'
import { PublishStatus } from '@/types/videoPublish'

/** Where the two kinds of tasks keep what they have made. */
export const KINDS = {
  [MixType.mixCut]: { api: API.video.matrix, information: 'pages/video/matrix/detail/video' },
  [MixType.learning]: {
    api: API.video.learningMatrix.other,
    information: 'pages/video/learningMatrix/detail/video',
  },
} as const satisfies Record<MixType, { api: object; information: Route }>

const stateOf = ({ status }: MatrixVideo) => Number(status) as MatrixVideoStatus

/** How far the video is: its making, and then its publishing. */
export const statusText = (video: MatrixVideo): string | undefined =>
  stateOf(video) === MatrixVideoStatus.generated && video.publishStatus
    ? checkValueToLabel(Number(video.publishStatus), getPublishStatusOptions())
    : checkValueToLabel(stateOf(video), getVideoStatusOptions())

/** Missing where nothing is under way. */
export const progressOf = ({ rate }: MatrixVideo) =>
  typeof rate === 'number' && rate < 100 ? rate : undefined

export const isPublished = ({ publishStatus }: MatrixVideo) =>
  Number(publishStatus) === PublishStatus.published

/** The server is at work on it, or will be. */
export const isUnderWay = (video: MatrixVideo) =>
  stateOf(video) === MatrixVideoStatus.waiting || stateOf(video) === MatrixVideoStatus.generating

/** On its way, or there already. */
export const isSent = (video: MatrixVideo) =>
  isPublished(video) || Number(video.publishStatus) === PublishStatus.publishing

/** Why there is nothing to see or to save yet. */
export function missingText(video: MatrixVideo): string {
  const { waiting, generating, failed } = MatrixVideoStatus
  if (stateOf(video) === waiting) return '视频待生成'
  if (stateOf(video) === failed) return '视频生成失败'
  return stateOf(video) === generating ? '视频生成中' : '视频正在生成中，请稍等。'
}

export const languageLabel = ({ platform, lastLanguageName }: MatrixVideo) =>
  [platform, lastLanguageName].filter(Boolean).join('-')

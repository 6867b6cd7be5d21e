import { loadAigcDetail, loadVideoDetail } from '@/common/js/util'
import { dataOf, record } from '@/common/js/util/replies'
import { DUBBING, hasFailed, isGenerating } from '@/common/js/work'
import {
  GeneratorRule,
  VideoSource,
  VideoStatus,
  VideoType,
  type AigcTask,
  type DigitalVideo,
} from '@/types/video'
import { offersRetry, resultWayOf } from '../results'
import type { Way } from '../way'

// Where the digital videos of the history lead to.

/** Made by AI from texts, pictures or other videos: it has a page that tells how. */
export const hasDetails = ({ videoSource }: DigitalVideo) => (videoSource ?? 0) > VideoSource.generation

/** The status is still that of the video without a voice. */
const isHalfDubbed = (video: DigitalVideo) =>
  video.startMixing === 1 && video.status === VideoStatus.generated && !DUBBING.workOf(video)

export function isEditable(video: DigitalVideo): boolean {
  const { status, videoSource, startMixing } = video
  if ((videoSource === VideoSource.generation && startMixing !== 1) || isHalfDubbed(video)) return true
  return status === VideoStatus.making || status === VideoStatus.failed || status === VideoStatus.unpaid
}

/** Only videos of the classic wizard are paid for when they are finished. */
export const awaitsPayment = ({ status, videoSource }: DigitalVideo) =>
  status === VideoStatus.unpaid && (videoSource ?? 0) < VideoSource.generation

const loadRecord = (video: DigitalVideo): Promise<Partial<AigcTask> | undefined> =>
  dataOf(hasDetails(video) ? loadAigcDetail(video.id) : loadVideoDetail(video.id), record)

/**
 * The page where the member goes on with a video; none where it can't be gone on with. What AI makes may have been made, for
 * another phone, since the list has come.
 */
export async function wayOf(video: DigitalVideo, load = loadRecord): Promise<Way | undefined> {
  const { id, videoType, videoSource = 0 } = video
  if (videoSource >= VideoSource.generation) {
    const newest = await load(video)
    return newest && (hasDetails(video) ? detailsOf : generationOf)({ ...video, ...newest })
  }
  const page = videoType === VideoType.figure ? 'people' : 'edit'
  return { open: `pages/video/${page}/index`, query: { id } }
}

function generationOf(video: DigitalVideo): Way | undefined {
  const { id, status, startMixing } = video
  const isDubbed = status === VideoStatus.generated && !isHalfDubbed(video)
  if (startMixing === 1) return isDubbed || isGenerating(video) ? undefined : dubbingOf(video)
  const page = status === VideoStatus.making ? 'index' : 'detail'
  return { open: `pages/video/generation/${page}`, query: { id } }
}

function detailsOf(video: AigcTask): Way | undefined {
  const { id, status, step, startMixing, generatorRule, videoSource = 0 } = video
  if (startMixing === 1) {
    const isBroken = isHalfDubbed(video) || (hasFailed(video) && !offersRetry(video))
    return step !== 4 || status === VideoStatus.making || isBroken ? dubbingOf(video) : resultWayOf(video)
  }
  const frames = generatorRule === GeneratorRule.references ? 'referenceDiagram' : 'firstAndLastFrames'
  const ways: Record<number, Way> = {
    [VideoSource.textToVideo]: {
      replace: 'pages/video/wenshengVideo/videoGeneration/index',
      query: { shortVideoId: id },
    },
    [VideoSource.imageToVideo]: { replace: `pages/video/tuShengVideo/${frames}/index`, query: { id } },
    [VideoSource.driving]: { open: 'pages/video/AiDriven/index', query: { id } },
    [VideoSource.stitching]: { open: 'pages/video/videoStitching/index', query: { id } },
    [VideoSource.imagesAndText]: { replace: 'pages/video/imagesTextVideo/videoGeneration', query: { id } },
    [VideoSource.replacement]: {
      replace: 'pages/video/videoElementReplacement/videoGeneration',
      query: { id },
    },
  }
  return ways[videoSource]
}

/** The page for the step of dubbing that the member has reached. */
function dubbingOf(video: DigitalVideo): Way | undefined {
  const { id, step = 0 } = video
  const made = DUBBING.workOf(video) || undefined
  const from = 'generation'
  const ways: Way[] = [
    { replace: 'pages/video/generation/text', query: { id, made } },
    { replace: 'pages/video/generation/timbre', query: { id, made } },
    { replace: 'pages/video/material/index', query: { id, made, from } },
    { replace: 'pages/video/music/index', query: { id, made, from } },
  ]
  return ways[step - 1]
}

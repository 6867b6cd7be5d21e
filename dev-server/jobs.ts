import { VideoSource, VideoStatus, type AigcScene, type AigcTask } from '../src/types/video'
import { clip, cover, pictureOf, productIn } from './clips'
import { timeText } from './seed/text'
import type { DevJob, DevVideo } from './seed/videos'
import type { World } from './world'

export const LASTS = 12_000

/** Lets work fail halfway whose prompt, or lines, say so. */
export const isToFail = (prompt = '') => /失败|fail/i.test(prompt)

/** A video shows the first of these that it is made from: of the pictures drawn for a scene only the chosen one. */
const MADE_FROM: (keyof AigcTask | keyof AigcScene)[] = [
  'sceneList',
  'usePic',
  'firstImg',
  'referencePicList',
  'replaceSource',
  'baseVideoUrl',
  'peopleMakingSource',
  'videoUrl',
]

/** Has the server work on a video. Its state follows from the time whenever it is read. */
export function startJob(video: DevVideo, makes: DevJob['makes'] = 'video', sceneIds?: number[]): void {
  video.job = { begun: Date.now(), lasts: LASTS, makes, sceneIds }
  const now = timeText(new Date())
  Object.assign(video.record, {
    status: VideoStatus.generating,
    rate: 0,
    taskId: `T${video.id}${Date.now() % 100_000}`,
    showReGeneratorButton: false,
    showReEditButton: false,
    ...(makes === 'sound' ? { mixingSubmitTime: now } : { noMixingSubmitTime: now }),
  })
}

export function bringUpToDate(video: DevVideo, world: World): void {
  const { record, job, product } = video
  if (job && record.status === VideoStatus.generating) {
    const rate = Math.min(100, Math.floor(((Date.now() - job.begun) / job.lasts) * 100))
    record.rate = rateOfAll(record, job, rate)
    if (job.makes === 'pictures') drawScenes(record, job, rate, world)
    if (
      rate >= 50 &&
      [
        record.videoPrompt,
        record.realTextContent,
        ...scenesOf(record).map(({ sceneInfo }) => sceneInfo),
      ].some(isToFail)
    ) {
      delete video.job
      return void Object.assign(record, { status: VideoStatus.failed, rate: -1, showReGeneratorButton: true })
    }
    if (rate < 100) return
    delete video.job
    if (job.makes === 'pictures') return void (record.showStartGeneratorButton = true)
    const shown = job.makes === 'video' && productIn(JSON.stringify(record, MADE_FROM))
    if (shown) {
      video.product = shown
      record.coverPic = cover(shown, world)
    }
    finish(record, job, clip(video.product, world))
  }
  if (record.status !== VideoStatus.generated) return
  record.videoUrl ??= clip(product, world)
  record.coverPic ??= cover(product, world)
  record.videoPlayTime ??= '00:05'
}

/** The pictures to choose from are the first half of a video that is made from them. */
function rateOfAll({ startingStatus }: DevVideo['record'], { makes }: DevJob, rate: number): number {
  if (makes === 'pictures') return Math.floor(rate / 2)
  return makes === 'video' && startingStatus ? 50 + Math.floor(rate / 2) : rate
}

const scenesOf = ({ sceneList }: Pick<AigcTask, 'sceneList'>) => sceneList ?? []

function finish(record: DevVideo['record'], { makes }: DevJob, file: string) {
  const now = timeText(new Date())
  // Each work has an address of its own.
  const url = `${file}?${record.taskId}`
  Object.assign(record, {
    status: VideoStatus.generated,
    showReGeneratorButton: true,
    showReEditButton: true,
    ...(makes === 'sound'
      ? { mixingUrl: url, mixingGeneratorTime: now }
      : { noMixingUrl: url, noMixingGeneratorTime: now }),
    // What pages play. Only a video between two pictures keeps it as it was before its dubbing.
    ...((makes !== 'sound' || record.videoSource !== VideoSource.generation) && { videoUrl: url }),
  })
  for (const scene of scenesOf(record)) scene.generatorStatus = 2
}

const DRAWN = ['mushroom-lamp', 'candle', 'perfume', 'tumbler']
const DRAWN_AGAIN = ['lipstick', 'mug', 'plant-pot', 'tote-bag']

/** Every scene gets its pictures one after the other, or only those that are drawn again. */
function drawScenes(record: DevVideo['record'], { sceneIds }: DevJob, rate: number, world: World) {
  const names = sceneIds ? DRAWN_AGAIN : DRAWN
  for (const scene of scenesOf(record)) {
    if (sceneIds && !sceneIds.includes(scene.id!)) continue
    const count = Math.floor((rate / 100) * names.length)
    scene.rate = rate
    scene.generatorStatus = rate < 100 ? 1 : 2
    scene.showReGenButton = rate === 100
    scene.prePicUrlListVo = names.slice(0, count).map((name) => ({
      url: `${pictureOf({ name }, world)}?scene=${scene.sceneIndex}`,
    }))
  }
}

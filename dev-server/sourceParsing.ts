import {
  LearningMatrixStep,
  MusicUse,
  ShotSplitConfig,
  SourceParseStatus,
  SourceVideoType,
  type SourceParseRequest,
} from '../src/types/learningMatrix'
import { MatrixTaskStatus } from '../src/types/matrix'
import { isToFail } from './jobs'
import type { DevLearningTask, DevParsing } from './seed/learningTasks'
import type { DevMember } from './seed/members'
import { shotsIn, SOURCE_TEXTS } from './seed/sourceVideos'
import { inLanguageOf } from './seed/text'
import type { World } from './world'

const LASTS = 8000

/** Forgets what was found in an earlier source. */
export function dropShots({ record }: DevLearningTask): void {
  Object.assign(record, {
    status: MatrixTaskStatus.making,
    sourceVideoParseStatus: undefined,
    splitResult: 0,
    sourceVideoParseErrorInfo: undefined,
    sourceVideoLinkErrorInfo: undefined,
    matrixTaskShotList: [],
  })
}

/**
 * Takes a source apart. One whose words or file name say "fail" or "失败" can't be; one that says "silent" or "无声" has
 * nothing by which it could be split by text.
 */
export function startParsing(task: DevLearningTask, request: SourceParseRequest, world: World): void {
  const { sourceVideoLink, splitText, examplePrompt, examplePeoplePrompt, shotSplitConfig } = request
  const file = request.sourceVideoUrl?.split('/files/')[1]
  const fileName = file && world.uploads.get(decodeURIComponent(file))?.file?.name
  const words = [fileName, sourceVideoLink, splitText, examplePrompt, examplePeoplePrompt].join(' ')
  dropShots(task)
  // Without a scene, nothing is redrawn this time.
  Object.assign(task.record, { sceneType: undefined }, request, {
    step: LearningMatrixStep.source,
    allowUpdateOneAndTwo: false,
    status: MatrixTaskStatus.parsing,
    sourceVideoParseStatus: SourceParseStatus.parsing,
  })
  task.parsing = {
    begun: Date.now(),
    lasts: LASTS,
    fails: isToFail(words),
    isSilent: Number(shotSplitConfig) === ShotSplitConfig.byText && /无声|silent/i.test(words),
  }
}

/** Percent; -1: it has failed. */
export function rateOf({ begun, lasts, fails }: DevParsing): number {
  const rate = Math.min(100, Math.floor(((Date.now() - begun) / lasts) * 100))
  return fails && rate >= 50 ? -1 : rate
}

/** The state of a source follows from the time whenever its task is read. */
export function bringSourceUpToDate(task: DevLearningTask, member: DevMember, world: World): void {
  const { parsing, record } = task
  const rate = parsing && rateOf(parsing)
  if (rate === undefined || (rate >= 0 && rate < 100)) return
  delete task.parsing
  if (rate < 0) return void Object.assign(record, failureOf(record.sourceVideoType, member))
  Object.assign(record, SOURCE_TEXTS, {
    status: MatrixTaskStatus.parsed,
    sourceVideoParseStatus: SourceParseStatus.parsed,
    splitResult: parsing?.isSilent ? 1 : 0,
    useMusic: MusicUse.source,
    matrixTaskShotList: shotsIn(task, world.base, world.newId),
  })
}

function failureOf(type: unknown, member: DevMember) {
  const state = { status: MatrixTaskStatus.parseFailed, sourceVideoParseStatus: SourceParseStatus.failed }
  const file = { zh: '视频无法读取，请换一个视频', en: 'This video cannot be read, please take another one' }
  const link = { zh: '该链接的视频无法下载', en: 'The video behind this link cannot be fetched' }
  if (Number(type) === SourceVideoType.file)
    return { ...state, sourceVideoParseErrorInfo: inLanguageOf(member, file) }
  if (Number(type) === SourceVideoType.link)
    return { ...state, sourceVideoLinkErrorInfo: inLanguageOf(member, link) }
  return state
}

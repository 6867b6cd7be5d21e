import type { Route } from '@/app/pages'
import { loadLearningMatrixDetail } from '@/common/js/util'
import { StickerBusinessType } from '@/types/layer'
import {
  LearningMatrixStep,
  SourceParseStatus,
  SourceVideoType,
  type MatrixTask,
} from '@/types/learningMatrix'
import { MatrixTaskStatus, type MatrixTaskRow } from '@/types/matrix'
import type { Way } from '../way'

// Where a learning matrix goes on.

const EDITOR = 'pages/video/learningMatrix/setCamera/index'
const REDRAW = 'pages/video/redrawingVideo/setRddrawingVideo/index'
const FIGURE = 'pages/video/learningMatrix/chooseImage/index'
const ORDER = 'pages/video/learningMatrix/lists/index'

/** The pages of a new task, by its step. */
export const START_PAGES: Partial<Record<number, Route>> = {
  [LearningMatrixStep.goods]: 'pages/video/learningMatrix/setTakeGoods/index',
  [LearningMatrixStep.accounts]: 'pages/video/learningMatrix/accounts/index',
  [LearningMatrixStep.source]: REDRAW,
}

/** Some answers of the server have the state as a text, others as a number. */
export const hasStatus = ({ status }: Pick<MatrixTask, 'status'>, ...wanted: MatrixTaskStatus[]): boolean =>
  wanted.some((one) => Number(one) === Number(status))

const { generating, generated, failed, unpaid, unpublished, submitted, publishing } = MatrixTaskStatus

/** Its videos are being made, or are to be paid or published: it takes no changes any more. */
export const isSubmitted = (task?: MatrixTask): boolean =>
  task !== undefined &&
  hasStatus(task, generating, generated, failed, unpaid, unpublished, submitted, publishing)

/** Its goods and accounts stay as they are. A task that has not come yet is not locked. */
export const isLocked = (task?: MatrixTask): boolean => task?.allowUpdateOneAndTwo === false

/** The page that shows what became of the source: one redraws its pictures, on the other the member reworks the shots. */
function sourcePageOf(task: MatrixTask): Route {
  const { sourceVideoType, sourceVideoParseStatus, sceneType, matrixTaskShotList = [] } = task
  if (Number(sourceVideoType) === SourceVideoType.text) return EDITOR
  const isParsed = Number(sourceVideoParseStatus) === SourceParseStatus.parsed
  const isRedrawn = isParsed
    ? matrixTaskShotList.some(({ waitConfirmPicList }) => waitConfirmPicList?.length)
    : sceneType || !sourceVideoType
  return isRedrawn ? REDRAW : EDITOR
}

const { making, parsed, parseFailed, parsing } = MatrixTaskStatus

/** Where the member finds what was left. The list of creations knows too little of some steps, and asks for the task. */
export async function resumeWayOf(
  row: MatrixTaskRow,
  load = loadLearningMatrixDetail,
): Promise<Way | undefined> {
  const { id: cutId, step = 0, timbreMakingSource } = row
  const { goods, accounts, source, voice, materials, order } = LearningMatrixStep
  const start = START_PAGES[step]
  if (start && (step === goods || step === accounts)) return { open: start, query: { cutId } }
  const known = async () => {
    const reply = await load(cutId)
    return reply?.code === 0 ? reply.data : undefined
  }
  const hasOwnVoice = !!timbreMakingSource && (step === source || step === voice)
  // Who gives up the shots for another source may have come further with them.
  if (hasOwnVoice || (hasStatus(row, making) && step >= source)) {
    const task = await known()
    if (!task) return
    if ((step === source && !hasOwnVoice) || !task.matrixTaskShotList?.length)
      return { open: sourcePageOf(task), query: { cutId } }
  }
  if (hasOwnVoice) return { open: ORDER, query: { cutId } }
  // The later steps work on the shots that were found in the source.
  if (!hasStatus(row, making, parsed, parseFailed, parsing)) return
  if (step === voice) return { open: FIGURE, query: { cutId } }
  if (step === order) return { open: ORDER, query: { cutId } }
  const task = step === source || step === materials ? await known() : undefined
  if (!task) return
  if (step === source) return { open: sourcePageOf(task), query: { cutId } }
  if (!task.peoplePicUrl) return { open: ORDER, query: { cutId } }
  return backgroundWayOf(cutId)
}

/** To the canvas on which the figure gets its background and stickers. */
export function backgroundWayOf(id: number | string): Way {
  const businessType = StickerBusinessType.matrixBackground
  const query = { id, matrixTaskShotId: id, businessType, pageUrl: 'chooseImage' }
  return { open: 'pages/video/learningMatrix/material/index', query }
}

/** The bar of steps numbers the later pages anew. */
export const BarStep = { goods: 1, accounts: 2, source: 3, shots: 4, figure: 5, materials: 6 } as const
export type BarStep = (typeof BarStep)[keyof typeof BarStep]

/** Where a tap on a step leads from the page of the step `current`. */
export function stepWayOf(
  tapped: number,
  current: BarStep,
  { id: cutId, task }: { id: number | string; task?: MatrixTask },
): Way | undefined {
  const query = { cutId }
  if (current > BarStep.source) {
    if (tapped === BarStep.shots) return task && { open: sourcePageOf(task), query }
    return tapped === BarStep.figure && tapped < current ? { open: FIGURE, query } : undefined
  }
  // A page opened anew in its own place would lose what the member has written on it.
  return tapped < current ? startWayOf(tapped, cutId) : undefined
}

/** Back to one of the steps up to the source. */
export function startWayOf(tapped: number, cutId: number | string): Way | undefined {
  const start = tapped === BarStep.source ? EDITOR : START_PAGES[tapped]
  return start && { replace: start, query: { cutId } }
}

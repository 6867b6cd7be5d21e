import { LANMSG } from '@/app/store'
import { checkValueToLabel, loadLearningMatrixDetail, loadOrderPrice } from '@/common/js/util'
import { StickerBusinessType } from '@/types/layer'
import { MatrixTaskStatus, MixType, type MatrixTaskRow } from '@/types/matrix'
import { OrderType } from '@/types/order'
import { LEARNING_STARTS } from '../learningStarts'
import type { Way } from './way'

// Where the matrix tasks of the history lead to.

const { making, generating, generated, failed, unpaid, unpublished, submitted, publishing } = MatrixTaskStatus
const { parsed, parseFailed, parsing } = MatrixTaskStatus

/** The states that the list can be narrowed to. */
export const getTaskStatusOptions = () => [
  { value: unpaid, text: LANMSG.videoStatusValue4 },
  { value: unpublished, text: LANMSG.matrixPublishStatusValue2 },
  { value: publishing, text: '发布中' },
  { value: submitted, text: LANMSG.publishStatusValue4 },
]

const LEARNING_STATUS: Record<MatrixTaskStatus, string> = {
  [making]: '制作中',
  [generating]: '生成中',
  [generated]: '生成成功',
  [failed]: '生成失败',
  [unpaid]: '待支付',
  [unpublished]: '待发布',
  [submitted]: '已提交发布',
  [publishing]: '发布中',
  [parsed]: '解析成功',
  [parseFailed]: '解析失败',
  [parsing]: '解析中',
}

export const isLearning = ({ mixType }: MatrixTaskRow) => mixType === MixType.learning

export const statusOf = (task: MatrixTaskRow) =>
  isLearning(task) ? LEARNING_STATUS[task.status] : checkValueToLabel(task.status, getTaskStatusOptions())

/** The pages that both kinds of tasks have. */
export function pagesOf(task: MatrixTaskRow) {
  const folder = isLearning(task) ? 'pages/video/learningMatrix' : 'pages/video/matrix'
  const videos = isLearning(task)
    ? 'pages/video/learningMatrix/matrixList/index'
    : 'pages/video/matrixList/index'
  return {
    videos,
    publish: `${folder}/setPost/index`,
    detail: `${folder}/detail/index`,
    order: `${folder}/lists/index`,
  } as const
}

/** The page where the member goes on with a task. */
export async function wayOf(
  task: MatrixTaskRow,
  load = loadLearningMatrixDetail,
  price = loadOrderPrice,
): Promise<Way | undefined> {
  const { id: cutId, mixType, status, configStatus } = task
  const { videos, publish } = pagesOf(task)
  const hasVideos = status === unpublished || status === publishing || status === submitted
  if (isLearning(task)) return hasVideos ? { open: videos, query: { cutId } } : learningWayOf(task, load)
  if (status === submitted) return { open: videos, query: { mixType, cutId } }
  if (hasVideos) return { open: videos, query: { cutId } }
  if (status === unpaid) return paymentOf(task, price)
  if (status === failed || configStatus === 3) return
  if (status !== making && configStatus === 2) return { open: publish, query: { cutId } }
  return { open: 'pages/video/matrix/setTakeGoods/index', query: { cutId } }
}

async function learningWayOf(
  task: MatrixTaskRow,
  load: typeof loadLearningMatrixDetail,
): Promise<Way | undefined> {
  const { id: cutId, status, step = 0, timbreMakingSource } = task
  const start = LEARNING_STARTS[step]
  const order: Way = { open: pagesOf(task).order, query: { cutId } }
  if (start && step < 3) return { open: start, query: { cutId } }
  if (timbreMakingSource && (step === 3 || step === 4)) return order
  // The later steps work on the shots that were found in the source video.
  if (status !== parsed && status !== parseFailed && status !== parsing) return
  if (start) return { open: start, query: { cutId } }
  if (step === 4) return { open: 'pages/video/learningMatrix/chooseImage/index', query: { cutId } }
  if (step === 6) return order
  const reply = step === 5 ? await load(cutId) : undefined
  if (reply?.code !== 0) return
  if (!reply.data?.peoplePicUrl) return order
  const shots = { id: cutId, matrixTaskShotId: cutId, businessType: StickerBusinessType.matrixBackground }
  return { open: 'pages/video/learningMatrix/material/index', query: { ...shots, pageUrl: 'chooseImage' } }
}

/** To the order that awaits its payment, or to the page that makes one. */
export async function paymentOf(task: MatrixTaskRow, price = loadOrderPrice): Promise<Way | undefined> {
  const { id } = task
  const orderType = isLearning(task) ? OrderType.learningMatrix : OrderType.mixCut
  const order = await price({ orderType, mixCutId: id })
  if (!order) return
  if (!order.exitsOrder) return { open: pagesOf(task).order, query: { cutId: id } }
  const { shouldPrice: p, shouldBalancePrice: b } = order.aiOrder ?? {}
  return { open: 'pages/common/pay/index', query: { ot: orderType, oNo: order.orderNo, p, b, cutId: id } }
}

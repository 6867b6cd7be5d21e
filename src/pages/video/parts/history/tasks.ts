import { LANMSG } from '@/app/store'
import { checkValueToLabel, loadLearningMatrixDetail, loadOrderPrice } from '@/common/js/util'
import { ConfigStatus, MatrixTaskStatus, MixType, type MatrixTaskRow } from '@/types/matrix'
import { OrderType } from '@/types/order'
import { keepsShots } from '../keptShots'
import { resumeWayOf } from '../learning/ways'
import type { Way } from '../way'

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
  if (isLearning(task)) return hasVideos ? { open: videos, query: { cutId } } : resumeWayOf(task, load)
  if (status === submitted) return { open: videos, query: { mixType, cutId } }
  if (hasVideos) return { open: videos, query: { cutId } }
  if (status === unpaid) return paymentOf(task, price)
  if (status === failed || configStatus === ConfigStatus.closed) return
  if (status === making) return { open: 'pages/video/matrix/setTakeGoods/index', query: { cutId } }
  // It is paid: the steps of its making would begin it anew.
  return { open: configStatus === ConfigStatus.open ? publish : videos, query: { cutId } }
}

/** To the order that awaits its payment, or to the page that makes one. */
export async function paymentOf(task: MatrixTaskRow, price = loadOrderPrice): Promise<Way | undefined> {
  const { id } = task
  const orderType = isLearning(task) ? OrderType.learningMatrix : OrderType.mixCut
  const order = await price({ orderType, mixCutId: id })
  if (!order) return
  // Where the phone keeps shots, the order is not for all that the member has written.
  if (!order.exitsOrder || (!isLearning(task) && keepsShots(id)))
    return { open: pagesOf(task).order, query: { cutId: id } }
  const { shouldPrice: p, shouldBalancePrice: b } = order.aiOrder ?? {}
  return { open: 'pages/common/pay/index', query: { ot: orderType, oNo: order.orderNo, p, b, cutId: id } }
}

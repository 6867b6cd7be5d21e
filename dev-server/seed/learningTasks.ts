import type { MatrixTask } from '../../src/types/learningMatrix'
import { MatrixTaskStatus, type MatrixTaskRow } from '../../src/types/matrix'
import { demoMatrixVideos } from './matrixVideos'
import { demoTaskAccounts, type DevMatrixTask } from './matrixTasks'

/** Makes videos after the model of one that sold well. */
export interface DevLearningTask extends DevMatrixTask {
  record: Omit<MatrixTask, 'id'> & Omit<MatrixTaskRow, 'id' | 'mixType'>
}

type Row = [
  id: number,
  product: string,
  zh: string,
  en: string,
  record: DevLearningTask['record'],
  accounts?: number[],
]

const { unpaid, unpublished, publishing, parsed, parsing } = MatrixTaskStatus

// prettier-ignore
const rows: Row[] = [
  [700, 'portable-blender', '跟着爆款学：榨汁杯', 'Learn from a hit: the blender', { status: parsed, step: 3 }, [601]],
  [699, 'perfume', '香水爆款再创', 'Perfume, remade', { status: parsing, step: 3 }],
  [698, 'tumbler', '保温杯 5 个账号', 'Tumbler for 5 accounts', { status: unpaid, step: 6 }, [601, 602, 603, 606, 608]],
  [696, 'candle', '香薰蜡烛 周末发布', 'Candles for the weekend', { status: unpublished, step: 6 }, [606, 608]],
  [691, 'headphones', '头戴耳机', 'Headphones', { status: publishing, step: 6 }, [601, 606]],
]

/** What the demo members have begun, newest first. */
export const demoLearningTasks = (): DevLearningTask[] =>
  rows.map(([id, product, zh, en, record, ids = []]) => {
    const accounts = demoTaskAccounts(id, ids)
    const task = { id, product, name: { zh, en }, accounts, videos: [], record: { ...record } }
    return { ...task, videos: demoMatrixVideos(task) }
  })

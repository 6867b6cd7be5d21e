import {
  MatrixTaskStatus,
  MixType,
  type MatrixTask,
  type MatrixTaskRow,
  type MixCutShot,
} from '../../src/types/matrix'
import type { LanguageCode } from './languages'
import type { Text } from './text'

/** A matrix task of a member, of either kind. */
export interface DevMatrixTask {
  id: number
  /** Until the member names it. */
  name: Text
  /** The product shown; its cover has that name in media/clips. */
  product?: string
  language?: LanguageCode
  /** When the server has made its videos, in milliseconds. */
  readyAt?: number
  /** Of a mix-cut task. */
  shots?: MixCutShot[]
  record: Omit<MatrixTaskRow & MatrixTask, 'id'>
}

const { making, generated, failed, unpaid, unpublished, submitted, publishing, parsed, parsing } =
  MatrixTaskStatus
const { mixCut, learning } = MixType

type Row = [product: string, zh: string, en: string, record: DevMatrixTask['record'], language?: LanguageCode]

// prettier-ignore
const rows: Row[] = [
  ['portable-blender', '跟着爆款学：榨汁杯', 'Learn from a hit: the blender', { mixType: learning, status: parsed, step: 3 }, 'en'],
  ['perfume', '香水爆款再创', 'Perfume, remade', { mixType: learning, status: parsing, step: 3 }],
  ['tumbler', '保温杯 5 个账号', 'Tumbler for 5 accounts', { mixType: learning, status: unpaid, step: 6 }, 'en'],
  ['mushroom-lamp', '蘑菇灯混剪', 'Mushroom lamp mix', { mixType: mixCut, status: unpaid, step: 4 }, 'es'],
  ['candle', '香薰蜡烛 周末发布', 'Candles for the weekend', { mixType: learning, status: unpublished, step: 6 }, 'fr'],
  ['bunny-light', '兔子灯 20 条', 'Bunny light, 20 videos', { mixType: mixCut, status: submitted, step: 4, configStatus: 3 }, 'en'],
  ['lipstick', '口红三色混剪', 'Three lipsticks, one mix', { mixType: mixCut, status: generated, step: 4, configStatus: 2 }, 'de'],
  ['earbuds', '耳机 街头实测混剪，十个账号同时发布，三种语言', 'Earbuds tested in the street, for ten accounts at once and in three languages', { mixType: mixCut, status: unpublished, step: 4 }, 'en'],
  ['mini-fan', '小风扇', 'Handheld fan', { mixType: mixCut, status: making, step: 1 }],
  ['headphones', '头戴耳机', 'Headphones', { mixType: learning, status: publishing, step: 6 }, 'pt'],
  ['candle', '烛光晚餐', 'Dinner by candlelight', { mixType: mixCut, status: failed, step: 4 }, 'en'],
]

/** What the demo members have begun, newest first. */
export const demoMatrixTasks = (): DevMatrixTask[] =>
  rows.map(([product, zh, en, record, language], index) => ({
    id: 700 - index,
    product,
    name: { zh, en },
    language,
    record: { ...record },
  }))

/*
 * Supplies the library of presenters and the one figure that a demo member has made. Library
 * figures keep a media name, from which both files are found, while own figures carry complete
 * addresses built from `base`.
 */
import { ChargeType } from '../../src/types/creation'
import type { DevFee } from '../fees'
import type { Text } from './text'

export interface DevFigure {
  id: number
  category: number
  /** Its still and its video are media/figures/MEDIA.webp and .mp4. */
  media: string
  name: Text
  fee: DevFee
}

const { free, members, timed, single } = ChargeType

/**
 * The category is one of 11 to 13 in categories.ts.
 */
const rows: [category: number, media: string, zh: string, en: string, fee: DevFee][] = [
  [11, 'lily', '莉莉', 'Lily', [free]],
  [11, 'marcus', '马库斯', 'Marcus', [free]],
  [11, 'sofia', '索菲亚', 'Sofia', [members]],
  [11, 'aisha', '艾莎', 'Aisha', [timed, 18]],
  [12, 'noah', '诺亚', 'Noah', [free]],
  [12, 'priya', '普丽娅', 'Priya', [timed, -3]],
  [12, 'kenji', '健司', 'Kenji', [single, 120]],
  [13, 'grace', '格蕾丝教授', 'Professor Grace', [free]],
  [13, 'omar', '奥马尔医生', 'Dr Omar', [members]],
  [13, 'chloe', '克洛伊', 'Chloe', [single, -40]],
]

/**
 * Ids follow the row order, from 301 for Lily to 310 for Chloe, so add new rows at the end.
 */
export const figures: DevFigure[] = rows.map(([category, media, zh, en, fee], i) => ({
  id: 301 + i,
  category,
  media,
  name: { zh, en },
  fee,
}))

/** A figure made from a video of the member. */
export interface DevOwnFigure {
  id: number
  name: Text
  picUrl: string
  videoUrl: string
}

export const demoFigures = (base: string): DevOwnFigure[] => [
  {
    id: 391,
    name: { zh: '我的形象', en: 'My own look' },
    picUrl: `${base}/media/figures/momo.webp`,
    videoUrl: `${base}/media/figures/momo.mp4`,
  },
]

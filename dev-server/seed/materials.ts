/*
 * Builds the videos and pictures that the demo members keep, out of two tables. demoMaterials
 * brings both to one shape, sorts them by age and only then hands out ids and times, so that the
 * newest has the highest id. The tables hold just names of media; the base passed in turns them
 * into addresses.
 */
import type { MaterialKind } from '../../src/types/material'
import { languages, type LanguageCode } from './languages'
import { DAY, timeText, type Text } from './text'

/** A video or picture that a member keeps. */
export interface DevMaterial {
  id: number
  kind: MaterialKind
  /** When it was stored, as the server writes times. */
  time: string
  title: Text
  url: string
  source: Text
  /** The rest only of a video. */
  coverPic?: string
  /**
   * Minutes and seconds as text, such as 00:05.
   */
  length?: string
  /** What it is dubbed in. */
  language?: Text
}

/**
 * Which of the two a video gets depends on whether its row has a language. Pictures are listed as
 * uploaded.
 */
const FROM_PHONE = { zh: '本地上传', en: 'Uploaded' }
const MADE_HERE = { zh: 'AI 生成', en: 'Made with AI' }

/** Of media/clips and media/figures; with a language: made in the app. */
// prettier-ignore
const videos: [daysAgo: number, media: string, zh: string, en: string, length: string, language?: LanguageCode][] = [
  [0, 'clips/bunny-light', '睡前仪式感：小兔子拍拍灯', 'Bedtime ritual: the bunny night light', '00:05', 'en'],
  [0, 'clips/mini-fan', '小风扇 街头实拍', 'Handheld fan, out in the street', '00:05'],
  [1, 'figures/lily', '莉莉口播 口红三色', 'Lily presents three lipsticks', '00:03', 'es'],
  [1, 'clips/lipstick', '口红旋转展示', 'Lipstick on a turntable', '00:05'],
  [1, 'clips/perfume', '雨后花园的味道', 'It smells like a garden after rain', '00:05', 'fr'],
  [3, 'clips/headphones', '耳机开箱 第二版 加了近景和充电盒的镜头', 'Headphones unboxing, second cut with the close-ups and the charging case', '00:05', 'en'],
  [3, 'clips/tumbler', '保温杯', 'Tumbler', '00:05'],
  [4, 'figures/marcus', '马库斯讲耳机', 'Marcus on earbuds', '00:03', 'en'],
  [4, 'clips/earbuds', '耳机充电盒特写', 'Earbuds, the case up close', '00:05'],
  [6, 'clips/portable-blender', '三十秒冰沙', 'Smoothie in thirty seconds', '00:05', 'de'],
  [6, 'clips/candle', '烛光', 'Candlelight', '00:05'],
  [6, 'clips/mushroom-lamp', '蘑菇灯 三档亮度', 'Mushroom lamp, three levels', '00:05', 'en'],
  [11, 'figures/noah', '诺亚 旅行好物', 'Noah packs for a trip', '00:03', 'pt'],
  [11, 'figures/grace', '格蕾丝教授 护眼灯讲解', 'Professor Grace on good light', '00:03', 'en'],
]

/** Of media/products. */
const pictures: [daysAgo: number, media: string, zh: string, en: string][] = [
  [0, 'bunny-light', '小兔子灯 主图', 'Bunny light, main picture'],
  [0, 'mini-fan', '小风扇 蓝色', 'Handheld fan, blue'],
  [1, 'lipstick', '口红三色', 'Lipstick, three shades'],
  [2, 'perfume', '香水', 'Perfume'],
  [2, 'serum', '精华液 白底', 'Serum on white'],
  [3, 'headphones', '头戴耳机 奶油白', 'Headphones, cream white'],
  [5, 'tumbler', '保温杯 粉色', 'Tumbler, pink'],
  [5, 'tote-bag', '帆布包', 'Tote bag'],
  [5, 'sunglasses', '墨镜', 'Sunglasses'],
  [8, 'smart-watch', '手表 表盘特写', 'Watch, the face up close'],
  [8, 'mug', '马克杯', 'Mug'],
  [14, 'yoga-mat', '瑜伽垫', 'Yoga mat'],
]

/** What the demo members keep, the newest first. */
export function demoMaterials(base: string): DevMaterial[] {
  // Read once, so that materials of the same day get exactly the same time.
  const now = Date.now()
  // The clip and its cover differ just in their ending, so both files need the same name. A video
  // without a language keeps it undefined, and pictures lack the cover, length and language
  // altogether.
  const rows = [
    ...videos.map(([daysAgo, media, zh, en, length, language]) => ({
      kind: 'VIDEO' as const,
      daysAgo,
      title: { zh, en },
      url: `${base}/media/${media}.mp4`,
      source: language ? MADE_HERE : FROM_PHONE,
      coverPic: `${base}/media/${media}.webp`,
      length,
      language: language && languages[language].name,
    })),
    ...pictures.map(([daysAgo, media, zh, en]) => ({
      kind: 'PIC' as const,
      daysAgo,
      title: { zh, en },
      url: `${base}/media/products/${media}.webp`,
      source: FROM_PHONE,
    })),
  ]
  // The sort is stable: within a day the videos come before the pictures, both in the order of
  // their tables. The two videos of today get 2100 and 2099, the two pictures 2098 and 2097, and
  // the yoga mat, last of 26, gets 2075. A row added in between lowers the ids of those after it.
  // The list sorted here is a new one, so the tables keep their order, and daysAgo is dropped once
  // the time is known.
  return rows
    .sort((a, b) => a.daysAgo - b.daysAgo)
    .map(({ daysAgo, ...material }, i) => ({
      ...material,
      id: 2100 - i,
      time: timeText(new Date(now - daysAgo * DAY)),
    }))
}

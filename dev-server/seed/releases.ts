import type { Text } from './text'

export interface DevRelease {
  id: number
  /** The product shown; clip and cover have its name in media/clips. */
  product: string
  platform: string
  desc: Text
  language: Text
  profit: number
  likes: number
  comments: number
  plays: number
}

const ENGLISH = { zh: '英语', en: 'English' }
const THAI = { zh: '泰语', en: 'Thai' }

/** What the demo members have published. */
export const demoReleases = (): DevRelease[] => [
  {
    id: 88,
    product: 'bunny-light',
    platform: 'tiktok',
    desc: { zh: '睡前仪式感：小兔子拍拍灯', en: 'Bedtime ritual: the bunny night light' },
    language: ENGLISH,
    profit: 12860.5,
    likes: 45300,
    comments: 1120,
    plays: 690000,
  },
  {
    id: 87,
    product: 'perfume',
    platform: 'tiktok',
    desc: { zh: '雨后花园的味道', en: 'It smells like a garden after rain' },
    language: ENGLISH,
    profit: 946.2,
    likes: 3980,
    comments: 87,
    plays: 56100,
  },
  {
    id: 86,
    product: 'mini-fan',
    platform: 'tiktok',
    desc: {
      zh: '曼谷四十度的夏天，包里必须有的一件小东西，折起来比手机还小',
      en: 'Forty degrees in Bangkok and the one small thing that has to be in my bag, smaller than a phone',
    },
    language: THAI,
    profit: 0,
    likes: 12,
    comments: 0,
    plays: 431,
  },
  {
    id: 85,
    product: 'headphones',
    platform: 'youtube',
    desc: { zh: '一周深度体验', en: 'One week with these headphones' },
    language: ENGLISH,
    profit: 318,
    likes: 640,
    comments: 35,
    plays: 9800,
  },
  {
    id: 84,
    product: 'candle',
    platform: 'instagram',
    desc: { zh: '', en: '' },
    language: ENGLISH,
    profit: 57.75,
    likes: 211,
    comments: 9,
    plays: 3050,
  },
]

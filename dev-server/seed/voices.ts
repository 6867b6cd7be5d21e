import type { LanguageCode } from './languages'
import type { Text } from './text'

export interface DevVoice {
  id: number
  category: number
  /** Its sample is media/voices/MEDIA.mp3. */
  media: string
  name: Text
  speaks: LanguageCode[]
}

const WIDE = 'en es fr de it pt pl tr ru nl cs ar zh ko ja'

const rows: [category: number, media: string, zh: string, en: string, speaks: string][] = [
  [21, 'ruby', '露比', 'Ruby', WIDE],
  [21, 'jack', '杰克', 'Jack', WIDE],
  [21, 'mia', '米娅', 'Mia', 'en es fr de pt'],
  [
    21,
    'max',
    '麦克斯 · 限时抢购专用的高能量快节奏男声',
    'Max, the fast high-energy voice for flash sales',
    'en es de',
  ],
  [22, 'olivia', '奥利维亚', 'Olivia', WIDE],
  [22, 'henry', '亨利', 'Henry', 'en fr it'],
  [22, 'luna', '露娜', 'Luna', 'en zh ko ja'],
  [23, 'carmen', '卡门', 'Carmen', 'es en pt'],
  [23, 'jonas', '约纳斯', 'Jonas', 'de en nl'],
  [23, 'amelie', '艾米丽', 'Amélie', 'fr en'],
  [23, 'bruno', '布鲁诺', 'Bruno', 'pt es'],
  [23, 'xiaoyu', '小雨', 'Xiaoyu', 'zh en'],
]

export const voices: DevVoice[] = rows.map(([category, media, zh, en, speaks], i) => ({
  id: 501 + i,
  category,
  media,
  name: { zh, en },
  speaks: speaks.split(' ') as LanguageCode[],
}))

/** A voice made from a recording of the member. */
export interface DevOwnVoice {
  id: number
  name: Text
  sampleUrl: string
}

export const demoVoices = (base: string): DevOwnVoice[] => [
  { id: 591, name: { zh: '我的声音', en: 'My own voice' }, sampleUrl: `${base}/media/voices/momo.mp3` },
]

/** What a member reads aloud to record a voice. */
export const EXAMPLE_TEXT: Text = {
  zh: '大家好，欢迎来到我的直播间！今天给大家带来一盏我每天都在用的小夜灯，灯光柔和，充一次电可以用一个星期。喜欢的朋友，点击左下角就可以带回家。',
  en: 'Hello and welcome! Today I am showing you the little lamp that I use every night. The light is soft, and one charge lasts a whole week. If you like it, just tap the link below.',
}

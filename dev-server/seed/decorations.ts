/*
 * Builds the stickers, backgrounds and music tracks from short rows. Ids come from the position in
 * the list, so new rows belong at the end; one put in the middle would renumber those after it.
 * holdings.ts uses a different `DevPicture`, the one from ./pictures.
 */
import type { Text } from './text'

/** A picture to lay on a video: media/stickers/MEDIA.webp or media/backgrounds/MEDIA.webp. */
export interface DevPicture {
  id: number
  /**
   * An id from categories.ts: 41 to 44 for stickers, 31 to 33 for backgrounds.
   */
  category: number
  media: string
  name: Text
}

/**
 * The last three parts are all strings, so swapping them by mistake would still compile.
 */
type Row = [category: number, media: string, zh: string, en: string]

/**
 * Counts up from `firstId`: the third row of a list that begins at 601 gets 603.
 */
const numbered = (firstId: number, rows: Row[]): DevPicture[] =>
  rows.map(([category, media, zh, en], i) => ({ id: firstId + i, category, media, name: { zh, en } }))

/**
 * Takes 601 to 624; a hundred stickers would fit before the ids ran into the backgrounds.
 */
export const stickers = numbered(601, [
  [41, 'sale', '大促', 'Sale'],
  [41, 'half-price', '五折', 'Half price'],
  [41, 'price-tag', '价格标签', 'Price tag'],
  [41, 'new', '新品', 'New'],
  [41, 'free-shipping', '包邮', 'Free shipping'],
  [41, 'best-seller', '爆款', 'Best seller'],
  [42, 'arrow-curved', '弯箭头', 'Curved arrow'],
  [42, 'arrow-down', '向下', 'Down'],
  [42, 'arrow-bold', '大箭头', 'Bold arrow'],
  [42, 'pointing-hand', '点这里', 'Tap here'],
  [42, 'circle', '圈重点', 'Circle'],
  [42, 'underline', '下划线', 'Underline'],
  [43, 'heart-eyes', '爱了', 'Love it'],
  [43, 'laughing', '笑哭', 'Laughing'],
  [43, 'wow', '哇', 'Wow'],
  [43, 'cool', '酷', 'Cool'],
  [43, 'thumbs-up', '点赞', 'Thumbs up'],
  [43, 'party', '庆祝', 'Party'],
  [44, 'star', '星星', 'Star'],
  [44, 'sparkles', '闪闪', 'Sparkles'],
  [44, 'heart', '爱心', 'Heart'],
  [44, 'fire', '火爆', 'Fire'],
  [44, 'bolt', '闪电', 'Bolt'],
  [44, 'speech-bubble', '气泡', 'Speech bubble'],
])

export const backgrounds = numbered(701, [
  [31, 'studio', '直播间', 'Studio'],
  [31, 'kitchen', '厨房', 'Kitchen'],
  [31, 'living-room', '客厅', 'Living room'],
  [31, 'shop', '小店', 'Shop'],
  [32, 'beach', '海滩', 'Beach'],
  [32, 'park', '公园', 'Park'],
  [32, 'city', '城市夜景', 'City at night'],
  [32, 'mountains', '雪山', 'Mountains'],
  [33, 'peach', '蜜桃', 'Peach'],
  [33, 'mint', '薄荷', 'Mint'],
  [33, 'aurora', '极光', 'Aurora'],
  [33, 'midnight', '午夜', 'Midnight'],
])

export interface DevTrack {
  id: number
  /** Its sound is media/music/MEDIA.mp3. */
  media: string
  name: Text
  /**
   * Minutes and seconds as text, written by hand and not read from the sound file.
   */
  length: string
}

/**
 * Ids run from 801 to 808. The videos in dubbedVideos.ts use 803, which is `slow-morning`, so that
 * row has to stay third. `as const` keeps each row a tuple of four parts.
 */
export const tracks: DevTrack[] = (
  [
    ['sunny-side', '阳光面', 'Sunny Side', '00:13'],
    ['city-walk', '城市漫步', 'City Walk', '00:11'],
    ['slow-morning', '慢慢早晨', 'Slow Morning', '00:13'],
    ['flash-sale', '限时抢购', 'Flash Sale', '00:15'],
    ['deep-focus', '专注', 'Deep Focus', '00:12'],
    ['island-time', '海岛时光', 'Island Time', '00:10'],
    ['bedtime', '睡前故事', 'Bedtime Story', '00:13'],
    ['arcade', '像素街机', 'Pixel Arcade', '00:14'],
  ] as const
).map(([media, zh, en, length], i) => ({ id: 801 + i, media, name: { zh, en }, length }))

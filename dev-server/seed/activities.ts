import { AwardType, type ActivityIndicator, type PrizeReceipt } from '../../src/types/community'
import { cents } from './sales'
import { DAY, type Text } from './text'

/** A ranking activity of the square. Its state follows from the time. */
export interface DevActivity {
  id: number
  title: Text
  isEnterprise: boolean
  indicator: ActivityIndicator
  /** Of media/, in the language of the member. */
  banner: string
  /** Of media/, without words: they stand beneath what the page draws over them. */
  slides: string[]
  starts: number
  ends: number
  isStopped: boolean
  /** The publishing platform whose videos may enter. */
  platform: string
  /** How many works a member may enter. */
  limit: number
  /** Each place that wins has one, the first place first. */
  prizes: DevPrize[]
  remark: Text
  rule: Text
  rivals: DevRival[]
  /** The releases that members of this server have entered, by member id. */
  entries: Map<string, number[]>
  /** Ids of members of this server, besides what others did before. */
  likedBy: Set<string>
  /** Where its winners want their prizes, by member id; those credited at once have an empty one. */
  receipts: Map<string, Partial<PrizeReceipt>>
  likes: number
  shares: number
  /** The newest first. */
  comments: DevComment[]
}

interface DevPrize {
  level: Text
  name: Text
  /** Of media/. */
  picture: string
  type: number
  quantity?: number
}

/** Somebody else who takes part. */
interface DevRival {
  name: string
  /** Of media/; some have none. */
  avatar?: string
  works: number
  value: number
}

interface DevComment {
  id: number
  name: string
  /** Of media/, or the whole address of a member's own. */
  avatar?: string
  at: number
  text: string
}

const NAMES = [
  '阿May爱分享',
  'Luna Park',
  '好物研究所',
  'Ben Okafor',
  '小鹿家居',
  'Priya Deals',
  '北岸杂货铺',
  'Mateo R.',
  '橙子的一天',
  'Grace & Co',
  '周末宿舍好物',
  'Noah Finds',
  '一只会带货的猫',
  'Ivy Lindqvist-Andersson of Stockholm',
  '阿杰数码',
  'Sofia M.',
  '晚安小灯',
  'Kenji Tanaka',
  '草莓茶话会',
  'Omar Selects',
]
const AVATARS = [
  'figures/chloe.webp',
  'avatars/ada.webp',
  'figures/marcus.webp',
  '',
  'figures/lily.webp',
  'avatars/leo.webp',
  'figures/priya.webp',
  'figures/noah.webp',
  'figures/sofia.webp',
  'figures/kenji.webp',
  'figures/aisha.webp',
]
const COMMENTS = [
  '冲冲冲！这次一定要进前十',
  'Good luck to everybody!',
  '请问口红类目也能参赛吗？',
  'My lamp video is finally in.',
  '第一名的视频拍得真好，学习了',
  'When do the prizes arrive?',
  '求带，新人第一次参加',
  'Three days left and I am 12th, so close!',
  '谢谢平台，上次的奖品已收到',
]

/** The n-th thing of a list that starts again at its end. */
const nth = <T>(list: readonly T[], n: number) => list[n % list.length] as T

const LEVELS: Text[] = [
  { zh: '一等奖', en: 'First prize' },
  { zh: '二等奖', en: 'Second prize' },
  { zh: '三等奖', en: 'Third prize' },
]

const PRIZES: Omit<DevPrize, 'level'>[] = [
  {
    name: { zh: '头戴式无线耳机', en: 'Over-ear headphones' },
    picture: 'products/headphones.webp',
    type: AwardType.post,
  },
  {
    name: { zh: '数字豆', en: 'Digital beans' },
    picture: 'products/ring-light.webp',
    type: AwardType.credited,
    quantity: 1000,
  },
  {
    name: { zh: '一对一直播陪跑', en: 'A live coach for a day' },
    picture: 'products/speaker.webp',
    type: AwardType.contact,
  },
]

const SLIDES = ['sunglasses', 'mushroom-lamp', 'tote-bag', 'perfume', 'serum']

type Row = [
  id: number,
  zh: string,
  en: string,
  indicator: ActivityIndicator,
  starts: number,
  ends: number,
  banner: string,
  platform: string,
  rivals: number,
  more?: Partial<Pick<DevActivity, 'isEnterprise' | 'isStopped' | 'limit'>>,
]

/** Days from now. The demo members' messages name 35 and 31. */
// prettier-ignore
const rows: Row[] = [
  [35, '夏日清凉季', 'Cool Summer', 1, -12, 18, 'summer', 'tiktok', 186],
  [38, '新年第一爆：百万点赞挑战', 'First hit of the year: the million likes challenge', 3, -3, 27, 'warm-up', 'tiktok', 64],
  [37, '高佣好物冲刺', 'High commission sprint', 2, -20, 5, 'commission', 'youtube', 122, { isEnterprise: true, limit: 2 }],
  [36, '涨粉训练营', 'Follower boot camp', 4, -6, 40, 'cosy', 'instagram', 41, { limit: 3 }],
  [40, '春日出游季', 'Spring getaways', 1, 9, 39, 'summer', 'tiktok', 0],
  [39, 'Lindqvist & Söhne 家居联名赛：让每一盏灯都有故事', 'Lindqvist & Söhne home design cup: give every single lamp a story of its own', 2, 4, 24, 'cosy', 'youtube', 0, { isEnterprise: true }],
  [34, '美妆达人大赏', 'Beauty creator awards', 3, -58, -30, 'commission', 'tiktok', 143, { isEnterprise: true }],
  [33, '露营装备周', 'Camping week', 1, -40, -33, 'summer', 'youtube', 18, { isStopped: true }],
  [32, '开学季好物', 'Back to school', 1, -110, -90, 'warm-up', 'tiktok', 97],
  [31, '黑五冲刺赛', 'Black Friday Sprint', 2, -45, -32, 'commission', 'tiktok', 203],
  ...Array.from({ length: 9 }, (_, i): Row => [
    30 - i, `第 ${9 - i} 届带货月赛`, `Monthly cup no. ${9 - i}`, nth([1, 2, 3, 4] as const, i), -150 - i * 30, -121 - i * 30, nth(['cosy', 'summer'], i), 'tiktok', 4 + i,
  ]),
]

const DEMO_MEMBERS = ['1000', '1001']
/** The releases that the demo members have entered. */
const ENTERED: Record<number, number[]> = {
  38: [86],
  37: [81, 80],
  34: [88],
  32: [76],
  31: [82],
  30: [79],
  29: [77],
  28: [78],
}

/** What the videos of the n-th best have: pieces or yuan sold, or ten times as many likes or plays. */
function valueOf(n: number, indicator: ActivityIndicator): number {
  const value = (indicator < 3 ? 2900 : 29000) / (n + 1.4) + 3
  return indicator === 2 ? cents(value) : Math.round(value)
}

/** The newest first; coming, running, ended and one that was stopped. */
export function demoActivities(): DevActivity[] {
  const now = Date.now()
  return rows.map(([id, zh, en, indicator, starts, ends, banner, platform, rivals, more = {}]) => ({
    id,
    title: { zh, en },
    isEnterprise: false,
    isStopped: false,
    limit: 5,
    indicator,
    banner: `banners/${banner}`,
    slides: [0, 1, 2].map((i) => `pictures/${nth(SLIDES, id + i)}-1-wide.webp`),
    starts: now + starts * DAY,
    ends: now + ends * DAY,
    platform,
    prizes: LEVELS.map((level, i) => ({ level, ...nth(PRIZES, i + id) })),
    remark: {
      zh: `<p>活动期间，用你的视频带动<b>${zh}</b>。</p><ul><li>每位达人最多可报名若干作品</li><li>榜单每小时更新</li></ul>`,
      en: `<p>Show what sells during <b>${en}</b>.</p><ul><li>Enter your published videos</li><li>Places are counted every hour</li></ul>`,
    },
    rule: {
      zh: '<h3>参赛条件</h3><p>活动开始后发布的视频均可参赛。</p><h3>禁止作弊</h3><p>刷单、刷赞将取消资格。</p>',
      en: '<h3>Who can enter</h3><p>Every video published since the start.</p><h3>Fair play</h3><p>Bought orders and likes end your entry.</p>',
    },
    rivals: Array.from({ length: rivals }, (_, i) => ({
      name: i < NAMES.length ? nth(NAMES, i + id) : `${nth(NAMES, i + id)} ${i}`,
      avatar: nth(AVATARS, i + id),
      works: 1 + ((i * 7 + id) % 5),
      value: valueOf(i, indicator),
    })),
    entries: new Map(DEMO_MEMBERS.map((member) => [member, ENTERED[id] ?? []])),
    likedBy: new Set(),
    receipts: new Map(),
    likes: rivals * 3,
    shares: Math.floor(rivals / 4),
    comments: Array.from({ length: Math.floor(rivals / 8) }, (_, i) => ({
      id: id * 1000 - i,
      name: nth(NAMES, i * 3 + id),
      avatar: nth(AVATARS, i + 2),
      at: now - (i + 0.2) * 0.4 * DAY,
      text: nth(COMMENTS, i),
    })),
    ...more,
  }))
}

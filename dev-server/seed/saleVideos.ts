import type { Text } from './text'

export interface DevSaleVideo {
  id: number
  /** The product shown; clip and cover have its name in media/clips. */
  product: string
  platform: string
  site: Text
  title: Text
  desc: Text
  sold: number
  likes: number
  comments: number
  plays: number
}

type Row = [
  product: string,
  platform: string,
  site: keyof typeof SITES,
  zh: [title: string, desc: string],
  en: [title: string, desc: string],
  counts: [sold: number, likes: number, comments: number, plays: number],
]

const SITES = {
  US: { zh: '美国', en: 'United States' },
  UK: { zh: '英国', en: 'United Kingdom' },
  MY: { zh: '马来西亚', en: 'Malaysia' },
  TH: { zh: '泰国', en: 'Thailand' },
}

// prettier-ignore
const rows: Row[] = [
  ['mushroom-lamp', 'tiktok', 'US',
    ['关灯后的房间，才是我的主场', '把它放在床头的第一晚，我妈问我是不是重新装修了。触控三档亮度，充一次电能用一周，送礼也很体面。'],
    ['The room after lights-off is my stage', 'First night on my bedside table and mum asked whether I had redecorated. Three brightness levels, one charge lasts a week.'],
    [21840, 186300, 4215, 3120000]],
  ['lipstick', 'tiktok', 'US',
    ['喝完咖啡杯沿一点都没沾', '通勤的一天：早上八点涂，晚上八点还在。黄皮闭眼入复古红。'],
    ['Not a trace on the coffee cup', 'On at eight in the morning, still there at eight in the evening.'],
    [17420, 142800, 3890, 2480000]],
  ['tumbler', 'tiktok', 'US',
    ['冰块第二天还在', '放车里晒了一整天，打开还是冰的。杯架刚好放得下。'],
    ['The ice was still there next morning', 'A whole day in a hot car and still ice-cold. Fits the cup holder.'],
    [15110, 98700, 2764, 1860000]],
  ['earbuds', 'youtube', 'UK',
    ['地铁里突然安静了', '降噪一开，世界只剩下鼓点。实测连续听了三天才充电，通话对面也听得很清楚，四十块以内没有对手。'],
    ['The tube went silent', 'Noise cancelling on, only the beat remains. I charged them once in three days, and calls are clear too.'],
    [12030, 76400, 1985, 1540000]],
  ['portable-blender', 'tiktok', 'MY',
    ['办公室也能喝现打冰沙', '三十秒，一杯芒果冰沙。'],
    ['Fresh smoothies at the office', 'Thirty seconds to mango heaven.'],
    [10001, 68900, 1640, 1210000]],
  ['mini-fan', 'tiktok', 'TH',
    ['三十八度，我靠它续命', '折起来比手机还小，风力五档，还能给手机充电。'],
    ['38 degrees and it keeps me alive', 'Folds smaller than a phone, five speeds, and it charges your phone.'],
    [10000, 61200, 1422, 1080000]],
  ['headphones', 'youtube', 'US',
    ['戴上就不想摘', '耳罩像云一样软，戴眼镜也不夹头。'],
    ['Once on, never off', 'Cushions as soft as clouds, comfortable even with glasses.'],
    [7350, 52100, 1307, 940000]],
  ['candle', 'instagram', 'UK',
    ['一点火，整个客厅都安静下来', '无花果和雪松，前调清甜，后调很稳。燃烧四十小时。'],
    ['One flame and the room calms down', 'Fig and cedar, sweet at first, then steady. Burns for forty hours.'],
    [6120, 48900, 986, 720000]],
  ['bunny-light', 'tiktok', 'US',
    ['拍一下就变颜色的小兔子', '女儿每天晚上要抱着它睡。'],
    ['A bunny that changes colour when you tap it', 'My daughter will not sleep without it.'],
    [5480, 45300, 1120, 690000]],
  ['perfume', 'instagram', 'UK',
    ['电梯里被问了三次', '像清晨刚下过雨的花园。'],
    ['Asked about it three times in the lift', 'Like a garden after morning rain.'],
    [4210, 39800, 874, 560000]],
  ['mushroom-lamp', 'youtube', 'UK',
    ['十五平小房间改造 第一件就买它', '花了不到二十块，氛围完全不一样。'],
    ['Small-room makeover: buy this first', 'Under twenty, and the mood is a different one.'],
    [3960, 28700, 640, 410000]],
  ['earbuds', 'tiktok', 'TH',
    ['跑十公里没掉过', '四种耳塞大小，出汗也不滑。'],
    ['Ten kilometres and they stayed in', 'Four tip sizes, no slipping when you sweat.'],
    [3145, 22600, 518, 365000]],
  ['lipstick', 'instagram', 'MY',
    ['三支颜色一次试给你看', '樱花粉日常，落日橙显白，复古红见前任。'],
    ['All three shades on one face', 'Pink for every day, orange for a glow, red to meet your ex.'],
    [2480, 19400, 477, 298000]],
  ['tumbler', 'facebook', 'US',
    ['孩子的足球课，全场都在问杯子', '一杯够喝一个下午。'],
    ['The cup every football parent asked about', 'One fill lasts the afternoon.'],
    [1890, 12300, 365, 186000]],
  ['portable-blender', 'instagram', 'US',
    ['健身完三十秒一杯蛋白奶昔', '清洗只要加水再按一次。'],
    ['A protein shake thirty seconds after training', 'To clean it, add water and press again.'],
    [1260, 9870, 241, 142000]],
  ['headphones', 'tiktok', 'MY',
    ['开箱：比图片还好看', '奶油白真的绝了。'],
    ['Unboxing: prettier than the pictures', 'That cream white!'],
    [1000, 8120, 206, 118000]],
  ['mini-fan', 'facebook', 'TH',
    ['露营必备的三件小东西', '第一件就是它。'],
    ['Three small things to take camping', 'This is the first.'],
    [430, 3140, 88, 52000]],
  ['candle', 'youtube', 'US',
    ['周末一个人的晚上', ''],
    ['A quiet weekend night', ''],
    [0, 640, 12, 9300]],
]

export const saleVideos: DevSaleVideo[] = rows.map(([product, platform, site, zh, en, counts], i) => {
  const [sold, likes, comments, plays] = counts
  return {
    id: 8001 + i,
    product,
    platform,
    site: SITES[site],
    title: { zh: zh[0], en: en[0] },
    desc: { zh: zh[1], en: en[1] },
    sold,
    likes,
    comments,
    plays,
  }
})

/** Recordings of live rooms that sold a product. */
export interface DevReplay {
  id: number
  product: string
  title: Text
}

const REPLAYS: Partial<Record<string, number>> = { 'mushroom-lamp': 14, lipstick: 2, tumbler: 1, earbuds: 25 }

export const replays: DevReplay[] = Object.entries(REPLAYS).flatMap(([product, count = 0], at) =>
  Array.from({ length: count }, (_, i) => ({
    id: 8501 + at * 100 + i,
    product,
    title: { zh: `第${count - i}场 直播回放`, en: `Live room no. ${count - i}` },
  })),
)

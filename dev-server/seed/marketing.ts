/*
 * Holds the promotion packages on offer and the campaigns that the demo members have ordered from
 * them. A campaign names its package by id, and its start is counted in days from today, so
 * demoCampaigns gives fresh dates on each call. How far a campaign has come follows from that
 * start, the days of its package and whether it has a payType.
 */
import { GrowthTarget } from '../../src/types/aiMarketing'
import { PayType, type AdsCampaign } from '../../src/types/order'
import { DAY, timeText, type Text } from './text'

export interface DevMarketingPackage {
  id: number
  target: GrowthTarget
  name: Text
  /** Yuan. */
  price: number
  days: number
  countries: Text[]
  remark: Text
}

/**
 * Names and countries are matched by position, so a new country has to go to the same place in
 * both lists.
 */
const [us, uk, de, fr, th, my, vn, mx] = [
  { zh: '美国', en: 'United States' },
  { zh: '英国', en: 'United Kingdom' },
  { zh: '德国', en: 'Germany' },
  { zh: '法国', en: 'France' },
  { zh: '泰国', en: 'Thailand' },
  { zh: '马来西亚', en: 'Malaysia' },
  { zh: '越南', en: 'Vietnam' },
  { zh: '墨西哥', en: 'Mexico' },
] as const

const { traffic, sales } = GrowthTarget
const remark = {
  zh: '推广从期望开始日当天开始，期间每天更新成果。\n视频在推广期间请勿删除或设为私密，否则推广会提前结束，费用不予退还。',
  en: 'The promotion begins on the day you choose, and its results are updated daily.\nPlease keep the video public until it ends. Otherwise it ends early, and the fee is not refunded.',
}

/**
 * The campaigns below refer to these ids and repeat the target, so a change of either has to be
 * made there too.
 */
export const MARKETING_PACKAGES: DevMarketingPackage[] = [
  {
    id: 31,
    target: traffic,
    price: 9.9,
    days: 3,
    countries: [us],
    remark,
    name: { zh: '新手体验包', en: 'Starter' },
  },
  {
    id: 32,
    target: traffic,
    price: 199,
    days: 7,
    countries: [us, uk, de, fr],
    remark,
    name: { zh: '欧美涨粉包', en: 'Europe and America' },
  },
  {
    id: 33,
    target: traffic,
    price: 1280.5,
    days: 30,
    remark,
    countries: [us, uk, de, fr, th, my, vn, mx],
    name: { zh: '全球爆款加速包', en: 'Worldwide' },
  },
  {
    id: 41,
    target: sales,
    price: 299,
    days: 7,
    countries: [th, my, vn],
    remark,
    name: { zh: '东南亚带货包', en: 'South-East Asia' },
  },
  {
    id: 42,
    target: sales,
    price: 12800,
    days: 60,
    countries: [us, mx],
    remark,
    name: { zh: '北美热卖包', en: 'North America' },
  },
]

export interface DevCampaign {
  request: AdsCampaign
  /** Missing while the order awaits its payment. */
  payType?: PayType
}

/**
 * A negative number lies in the past. The cut after ten characters leaves the date without the
 * time.
 */
const day = (fromToday: number) => timeText(new Date(Date.now() + fromToday * DAY)).slice(0, 10)

/** What the demo members have ordered, the oldest first: a campaign in every state. */
export const demoCampaigns = (): DevCampaign[] => [
  campaign(8500, traffic, 32, -40, PayType.alipay),
  campaign(8800, sales, 41, -20, PayType.wechat),
  campaign(8700, traffic, 33, -12, PayType.wechat),
  campaign(7600, sales, 42, -9, PayType.alipay),
  campaign(8200, traffic, 31, 4, PayType.paypal),
  campaign(8600, traffic, 32, 5),
]

/**
 * Package 32 runs 7 days, so a start 40 days ago ended 33 days ago. Package 33 runs 30, so one
 * begun 12 days ago has 18 to go. Nothing here checks that the package exists or has this target.
 */
function campaign(
  shortVideoId: number,
  target: GrowthTarget,
  packageId: number,
  start: number,
  payType?: PayType,
): DevCampaign {
  // The request carries its ids and target as strings. A campaign for traffic has no marketingTerm
  // key at all, because spreading false adds nothing.
  return {
    request: {
      shortVideoId: String(shortVideoId),
      bagType: String(target),
      aiMarketingBagId: String(packageId),
      marketingBagStartTime: day(start),
      keywords: 'night light,cosy room,gift ideas',
      ...(target === sales && {
        marketingTerm: 'The little light that half of the internet puts on its desk.',
      }),
    },
    payType,
  }
}

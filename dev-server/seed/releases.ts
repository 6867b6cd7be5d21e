import { PublishType } from '../../src/types/publication'
import { MATRIX_RELEASE } from '../../src/types/videoPublish'
import { demoAccounts, type DevAccount } from './accounts'
import { languages, type LanguageCode } from './languages'
import { products } from './products'
import { DAY, type Text } from './text'

export interface DevRelease {
  id: number
  /** The product shown; clip and cover have its name in media/clips, unless the video has its own. */
  product: string
  videoUrl?: string
  coverPic?: string
  /** The product sold, where that is another one. */
  sells?: string
  /** The published video, or the matrix task. */
  videoId: number
  type?: number
  publishType: PublishType
  desc: Text
  language?: Text
  /** When the member submitted it, in milliseconds. */
  submitted: number
  publications: DevPublication[]
  likes: number
  comments: number
  plays: number
}

/** A release on one of its accounts. What became of it follows from the time. */
export interface DevPublication {
  /** Of a matrix task's video, which has sales of its own. */
  id?: number
  accountId: number
  platform: string
  nickName?: string
  /** Where it differs from that of the release. */
  desc?: string
  at: number
}

/** The product of a selling video. */
export const soldBy = ({ publishType, product, sells = product }: DevRelease) =>
  publishType === PublishType.selling ? products.find(({ name }) => name === sells) : undefined

/** Nothing can be published on this account. */
export const REFUSING = 602
export const REFUSAL: Text = {
  zh: 'cosy.corner.deals：平台授权已过期，请在账号管理中重新授权后再次发布。',
  en: 'cosy.corner.deals: the authorization has expired. Renew it among your accounts and publish again.',
}

/** How long a platform takes to publish a video. */
export const PUBLISHING_LASTS = 8000

export const publicationOn = (
  { id, platform, nickName }: DevAccount,
  at = Date.now() + PUBLISHING_LASTS,
): DevPublication => ({ accountId: id, platform, nickName, at })

type Counts = [likes: number, comments: number, plays: number]
type Row = [
  product: string,
  accounts: number[],
  zh: string,
  en: string,
  language: LanguageCode,
  counts: Counts,
  more?: Partial<DevRelease>,
]

const traffic = { publishType: PublishType.traffic }

// prettier-ignore
const rows: Row[] = [
  ['bunny-light', [601, 602, 606], '睡前仪式感：小兔子拍拍灯', 'Bedtime ritual: the bunny night light', 'en', [45300, 1120, 690000]],
  ['perfume', [601], '雨后花园的味道', 'It smells like a garden after rain', 'en', [3980, 87, 56100]],
  ['mini-fan', [601, 603], '曼谷四十度的夏天，包里必须有的一件小东西，折起来比手机还小', 'Forty degrees in Bangkok and the one small thing that has to be in my bag, smaller than a phone', 'en', [12, 0, 431]],
  ['headphones', [606], '一周深度体验', 'One week with these headphones', 'en', [640, 35, 9800]],
  ['candle', [607], '', '', 'en', [211, 9, 3050], traffic],
  ['bunny-light', [601, 602, 603, 606], '兔子灯 20 条', 'Bunny light, 20 videos', 'en', [8120, 264, 118000], { type: MATRIX_RELEASE, videoId: 695 }],
  ['lipstick', [601, 602], '喝完咖啡也不掉色 #口红 #试色', 'Coffee-proof lipstick #lipstick #swatches', 'es', [12400, 530, 204000]],
  ['tumbler', [603], '冰块第二天还在', 'The ice is still there', 'fr', [930, 41, 12700]],
  ['earbuds', [601], '地铁里终于安静了', 'Quiet on the underground at last', 'en', [5210, 96, 73400]],
  ['perfume', [601], '早晨的第一缕香', 'The first scent of the morning', 'it', [318, 12, 4100], traffic],
  ['candle', [603], '窗台上的小花园', 'A garden on the window sill', 'de', [142, 3, 1980]],
  ['headphones', [601], '戴上它，一个人的周末', 'A weekend to yourself', 'en', [1750, 66, 22800]],
  ['mushroom-lamp', [601], '床头蘑菇灯 30 秒讲解', 'The mushroom lamp in 30 seconds', 'en', [22100, 810, 341000]],
  ['portable-blender', [601], '健身完三十秒一杯', 'A shake thirty seconds after training', 'pt', [2630, 48, 38900]],
  ['candle', [601], '下雨天的仪式感', 'A candle for rainy evenings', 'es', [870, 24, 10400]],
]

/** What the demo members have published, newest first. */
export const demoReleases = (): DevRelease[] => {
  const accounts = demoAccounts()
  return rows.map(([product, ids, zh, en, language, [likes, comments, plays], more], index) => {
    const submitted = Date.now() - index * 3 * DAY - DAY / 12
    return {
      id: 88 - index,
      videoId: 300 - index,
      product,
      publishType: PublishType.selling,
      desc: { zh, en },
      language: languages[language].name,
      submitted,
      likes,
      comments,
      plays,
      publications: accounts
        .filter(({ id }) => ids.includes(id))
        .map((account) => publicationOn(account, submitted + PUBLISHING_LASTS)),
      ...more,
    }
  })
}

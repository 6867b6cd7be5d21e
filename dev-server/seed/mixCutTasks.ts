import { ConfigStatus, MatrixTaskStatus } from '../../src/types/matrix'
import type { MixCutShot, MixCutShotText, MixCutTask } from '../../src/types/mixCut'
import { PublishType } from '../../src/types/publication'
import { MakingType } from '../../src/types/video'
import { languages } from './languages'
import { demoTaskAccounts, type DevMatrixTask, type DevTaskAccount } from './matrixTasks'
import { demoMatrixVideos } from './matrixVideos'
import { products } from './products'
import type { DevRelease } from './releases'

/** Cuts a video for each account from the same shots. */
export interface DevMixCutTask extends DevMatrixTask {
  shots: MixCutShot[]
  record: Omit<MixCutTask, 'id'>
}

/** What a task of the demo members has: its goods alone, or its accounts and shots too, or all. */
type Row = [
  id: number,
  product: string,
  zh: string,
  en: string,
  status: MatrixTaskStatus,
  step: MixCutTask['step'],
  accounts?: number[],
  record?: Partial<MixCutTask>,
]

const { making, generating, generated, failed, unpaid, unpublished, submitted } = MatrixTaskStatus
const traffic = { publishType: PublishType.traffic, productPublishId: undefined }

// prettier-ignore
const rows: Row[] = [
  [702, 'perfume', '香水 出门前三秒', 'Perfume, three seconds before you go', making, 3, [601, 602, 605, 608]],
  [701, 'tumbler', '保温杯 通勤路上', 'Tumbler on the way to work', generating, 4, [601, 602, 603, 606]],
  [697, 'mushroom-lamp', '蘑菇灯混剪', 'Mushroom lamp mix', unpaid, 4, [601, 602, 608]],
  [695, 'bunny-light', '兔子灯 20 条', 'Bunny light, 20 videos', submitted, 4, [601, 602, 603, 606], { configStatus: 1 }],
  [694, 'lipstick', '口红三色混剪', 'Three lipsticks, one mix', generated, 4, [601, 608], traffic],
  [693, 'earbuds', '耳机 街头实测混剪，十个账号同时发布，三种语言', 'Earbuds tested in the street, for ten accounts at once and in three languages', unpublished, 4, [601, 602, 606, 608]],
  [692, 'mini-fan', '小风扇', 'Handheld fan', making, 1],
  [690, 'candle', '烛光晚餐', 'Dinner by candlelight', failed, 4, [608]],
]

const LINES = {
  zh: ['朋友来家里，第一眼就问我这是在哪儿买的。', '用了三个月，每天都离不开它，今天下单还有小礼物。'],
  en: [
    'Every friend who comes by asks where I got this.',
    'Three months in, I still use it every day. Order now and there is a small gift.',
  ],
  fr: [
    'Tous mes amis me demandent où je l’ai trouvé.',
    'Trois mois plus tard, je l’utilise encore chaque jour. Un petit cadeau vous attend.',
  ],
}

/** What the demo members have begun, newest first. */
export const demoMixCutTasks = (base: string, releases: DevRelease[]): DevMixCutTask[] =>
  rows.map(([id, product, zh, en, status, step, ids = [], more]) => {
    const accounts = demoTaskAccounts(id, ids)
    const task: DevMixCutTask = {
      id,
      product,
      name: { zh, en },
      accounts,
      videos: [],
      shots: accounts.length ? LINES.zh.map((_, place) => shotOf(id, place, product, accounts, base)) : [],
      record: {
        status,
        step,
        configStatus: ConfigStatus.open,
        publishType: PublishType.selling,
        productPublishId: products.find(({ name }) => name === product)?.id,
        ...(step === 4 && { timbreType: 21, timbreIds: '501,503', timbreMaking: MakingType.library }),
        ...more,
      },
    }
    return { ...task, videos: demoMatrixVideos(task, releases) }
  })

function shotOf(
  taskId: number,
  place: number,
  product: string,
  accounts: DevTaskAccount[],
  base: string,
): MixCutShot {
  const id = taskId * 100 + 51 + place
  const clips = place ? [product] : [product, 'candle']
  return {
    id,
    shotTime: 5 + place * 3,
    shotText: LINES.zh[place],
    mixCutShotTextList: accounts.map(({ id: mixCutAccountId, languageId }): MixCutShotText => ({
      id: mixCutAccountId * 10 + place,
      mixCutAccountId,
      languageId,
      mixCutText: LINES[languageId === languages.fr.id ? 'fr' : 'en'][place],
    })),
    mixCutShotStuffList: clips.map((clip) => ({
      url: `${base}/media/clips/${clip}.mp4`,
      coverPic: `${base}/media/clips/${clip}.webp`,
      videoTime: '00:05',
      fileName: clip,
    })),
  }
}

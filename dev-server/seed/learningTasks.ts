/*
 * Builds the demo tasks that remake a video which sold well, from one compact row per task.
 * demoLearningTasks starts with what the row's status and step call for and lays the row's own
 * fields over it. Shots come next, if the record says that the source is parsed, and then the
 * videos with what they are cut from. The order counts: the shots depend on the parse status in
 * the finished record, and cutShots reads those shots. Since handedIn, dubbed and cutShots are
 * constants further down, demoLearningTasks can't be called before the module has loaded.
 */
import {
  LearningMatrixStep,
  MusicUse,
  RedrawSceneType,
  ShotSplitConfig,
  ShotType,
  SourceParseStatus,
  SourceVideoType,
  type MatrixTask,
  type MatrixTaskShot,
} from '../../src/types/learningMatrix'
import { MatrixTaskStatus } from '../../src/types/matrix'
import type { MixCutShot } from '../../src/types/mixCut'
import { PublishType } from '../../src/types/publication'
import { MakingType } from '../../src/types/video'
import { demoTaskAccounts, type DevMatrixTask } from './matrixTasks'
import { demoMatrixVideos } from './matrixVideos'
import { products } from './products'
import { shotsIn, SOURCE_TEXTS } from './sourceVideos'
import { MINUTE } from './text'

/** Makes videos after the model of one that sold well. */
export interface DevLearningTask extends DevMatrixTask {
  /**
   * The id, title and accounts stay out of the record, as the task itself holds them under id,
   * name and accounts.
   */
  record: DevMatrixTask['record'] &
    Omit<MatrixTask, 'id' | 'title' | 'status' | 'matrixTaskAccountList'> & { status: MatrixTaskStatus }
  /** The server takes apart what its member has handed in. */
  parsing?: DevParsing
}

/**
 * With begun as a time from Date.now(), the work is over at begun + lasts. The demo row began 20
 * minutes ago and lasts 60, so 40 minutes are left when the seed is built.
 */
export interface DevParsing {
  begun: number
  /** Milliseconds. */
  lasts: number
  /** Halfway. */
  fails?: boolean
  /** It says nothing by which it could be split. */
  isSilent?: boolean
}

/**
 * Without accounts the task gets an empty list. The record at the end is spread last, so it wins
 * over whatever status and step have filled in.
 */
type Row = [
  id: number,
  product: string,
  zh: string,
  en: string,
  status: MatrixTaskStatus,
  step: LearningMatrixStep,
  accounts?: number[],
  record?: Partial<DevLearningTask['record']>,
]

const { making, generating, failed, unpaid, unpublished, publishing } = MatrixTaskStatus
/**
 * States of the whole task. The source has a parse status of its own, which handedIn derives from
 * these.
 */
const { parsed, parseFailed, parsing } = MatrixTaskStatus

/**
 * The undefined address is needed: it overwrites the uploaded file that handedIn puts into the
 * record, which would otherwise stay beside the link.
 */
const LINK = {
  sourceVideoType: SourceVideoType.link,
  sourceVideoUrl: undefined,
  sourceVideoLink: 'https://www.tiktok.com/@lampclub/video/7312004410',
}
const DEAD_LINK = {
  ...LINK,
  sourceVideoLinkErrorInfo: '该视频已被作者删除或设为私密，请更换链接后重试 / This video is private or gone',
}
const TEXT = {
  sourceVideoType: SourceVideoType.text,
  sourceVideoUrl: undefined,
  splitText: '下雨天最适合点一支蜡烛。无花果和雪松的味道，一进门就闻得到。一支可以点四十个小时。',
  splitTime: '15',
}
/**
 * Replaces the split by picture from handedIn. The task still counts as parsed, so it gets its
 * shots like the others.
 */
const SILENT = { shotSplitConfig: ShotSplitConfig.byText, splitResult: 1 }
const REDRAWN = {
  sceneType: RedrawSceneType.idea,
  examplePrompt: '把参考图中的粉色香水瓶替换图一中的蜡烛',
  examplePeoplePrompt: '',
}

// prettier-ignore
const rows: Row[] = [
  [700, 'portable-blender', '跟着爆款学：榨汁杯', 'Learn from a hit: the blender', parsed, 3, [601]],
  [699, 'perfume', '香水爆款再创', 'Perfume, remade', parsing, 3, [601, 608], { ...LINK, sceneType: RedrawSceneType.shape }],
  [698, 'tumbler', '保温杯 5 个账号', 'Tumbler for 5 accounts', unpaid, 6, [601, 602, 603, 606, 608]],
  [696, 'candle', '香薰蜡烛 周末发布', 'Candles for the weekend', unpublished, 6, [606, 608]],
  [691, 'headphones', '头戴耳机', 'Headphones', publishing, 6, [601, 606]],
  [689, 'mini-fan', '小风扇 还没想好', 'Handheld fan, undecided', making, 1],
  [688, 'earbuds', '耳机 先选账号', 'Earbuds, which accounts?', making, 2],
  [687, 'lipstick', '口红 等一支爆款', 'Lipstick, waiting for a hit', making, 3, [601, 602, 608]],
  [686, 'mushroom-lamp', '蘑菇灯 链接打不开', 'Mushroom lamp, a dead link', parseFailed, 3, [601], DEAD_LINK],
  [685, 'bunny-light', '兔子灯 只有音乐', 'Bunny light, music only', parsed, 3, [601], SILENT],
  [684, 'perfume', '香水 换上我的产品', 'Perfume, with my own bottle', parsed, 3, [601, 608], REDRAWN],
  [683, 'candle', '蜡烛 从一段文案开始', 'Candle, from a few lines', parsed, 3, [601, 602, 606, 608], TEXT],
  [682, 'tumbler', '保温杯 找个好声音', 'Tumbler, looking for a voice', parsed, 4, [601, 606]],
  [681, 'headphones', '耳机 贴纸还没贴', 'Headphones, stickers to come', parsed, 5, [601, 606]],
  [680, 'mini-fan', '小风扇 准备提交', 'Handheld fan, ready to go', parsed, 6, [601, 602, 606]],
  [679, 'lipstick', '口红 正在制作', 'Lipstick in the making', generating, 6, [601, 602, 606, 608]],
  [678, 'earbuds', '耳机 没有成功', 'Earbuds that did not work out', failed, 6, [601]],
]

/** What the demo members have begun, newest first. */
export const demoLearningTasks = (base: string): DevLearningTask[] =>
  rows.map(([id, product, zh, en, status, step, ids = [], more]) => {
    // Also true for a failed parse. A task at the source step can still be making, as 687 is: it
    // has its product and accounts but no source yet.
    const isHandedIn = status !== making
    const task: DevLearningTask = {
      id,
      product,
      name: { zh, en },
      accounts: demoTaskAccounts(id, ids),
      videos: [],
      owes: status === unpaid || status === generating,
      parsing: status === parsing ? { begun: Date.now() - 20 * MINUTE, lasts: 60 * MINUTE } : undefined,
      record: {
        status,
        step,
        allowUpdateOneAndTwo: !isHandedIn,
        ...(step > LearningMatrixStep.goods && {
          publishType: PublishType.selling,
          productId: products.find(({ name }) => name === product)?.id,
        }),
        ...(isHandedIn && handedIn(status, base)),
        ...(step >= LearningMatrixStep.materials && dubbed(base)),
        ...more,
      },
    }
    // Shot ids count up from the task's number: the first one handed out for task 700 is 700001.
    let lastId = id * 1000
    if (task.record.sourceVideoParseStatus === SourceParseStatus.parsed)
      Object.assign(task.record, SOURCE_TEXTS, {
        matrixTaskShotList: shotsIn(task, base, () => ++lastId).map((shot, place) =>
          step > LearningMatrixStep.source ? reworked(shot, place, base) : shot,
        ),
      })
    // An unpaid task gets videos just because owes is set. For 679, which is generating, an hour
    // goes to each video and the first began 144 minutes ago: two have had their hour, the second
    // of them failing, the third is 24 minutes in and the fourth starts in 36.
    const videos = demoMatrixVideos(task)
    return { ...task, videos, shots: videos.length ? cutShots(task) : undefined }
  })

/** What is cut into the videos of a task once it is submitted. */
export const cutShots = ({ record, accounts }: DevLearningTask): MixCutShot[] =>
  (record.matrixTaskShotList ?? []).map((shot) => {
    // The defaults let a shot without texts or clip through: it gets an empty list and an empty
    // address instead of throwing.
    const { id, shotVideoNumberTime: shotTime, matrixTaskShotTextList: texts = [], shotVideoUrl = '' } = shot
    const own = (shot.matrixTaskShotMaterialList ?? []).map(({ userUploadVideoUrl: url = '', coverPic }) => ({
      url,
      coverPic,
    }))
    // Texts and accounts are matched by place, so both lists must keep the same order. In task 698
    // the second text goes to account 69802, the task's own id for it and not the 602 of the short
    // video account. A text beyond the last account gets 0. Own material replaces the clip of the
    // source, which is used just when there is none.
    return {
      id,
      shotTime,
      shotText: texts[0]?.initText,
      mixCutShotTextList: texts.map((text, place) => ({
        id: text.id,
        mixCutAccountId: accounts[place]?.id ?? 0,
        mixCutText: text.userAiTranslateText,
      })),
      mixCutShotStuffList: own.length ? own : [{ url: shotVideoUrl, coverPic: shot.coverPic }],
    }
  })

/**
 * Call it only for a task that is no longer making, because any status besides parsing and
 * parseFailed comes out as a parsed source. The three durations describe the same five seconds and
 * have to change together.
 */
const handedIn = (status: MatrixTaskStatus, base: string): Partial<DevLearningTask['record']> => ({
  sourceVideoType: SourceVideoType.file,
  sourceVideoName: 'a-hit.mp4',
  sourceVideoUrl: `${base}/media/clips/candle.mp4`,
  sourceVideoCoverPic: `${base}/media/clips/candle.webp`,
  sourceVideoNumberTime: 5,
  sourceVideoFormatTime: '00:05',
  sourceVideoRealTime: 5,
  sourceVideoLanguage: 1,
  shotSplitConfig: ShotSplitConfig.byPicture,
  expertShotCount: '0',
  sourceVideoParseStatus:
    SourceParseStatus[status === parsing ? 'parsing' : status === parseFailed ? 'failed' : 'parsed'],
  useMusic: MusicUse.source,
})

const dubbed = (base: string): Partial<DevLearningTask['record']> => ({
  timbreMaking: MakingType.library,
  timbreType: 21,
  timbreIds: 501,
  peopleMaking: MakingType.library,
  peopleType: 11,
  peopleId: 301,
  peopleName: 'Lily',
  usePeople: 1,
  peoplePicUrl: `${base}/media/figures/lily.webp`,
  peopleMakingSource: `${base}/media/figures/lily.mp4`,
})

/** With an own video or with another element, in turns. */
function reworked(shot: MatrixTaskShot, place: number, base: string): MatrixTaskShot {
  // Counted from 0, even places get an own video and odd ones a replaced element. The marker has
  // to lie within the canvas: x 270 is the middle of 540, y 520 a little below the middle of 960.
  // The own video takes over the shot's durations, so the shot keeps its length.
  const { coverPic = '', shotVideoFormatTime, shotVideoNumberTime, shotVideoRealTime } = shot
  if (place % 2)
    return {
      ...shot,
      shotType: ShotType.element,
      isUpdate: 1,
      replaceElementConfigList: [
        { coverPic, canvasWidth: 540, canvasHeight: 960, extractFrame: 30, markers: [{ x: 270, y: 520 }] },
      ],
      replaceImg: `${base}/media/products/tumbler.webp`,
    }
  return {
    ...shot,
    matrixTaskShotMaterialList: [
      {
        userUploadVideoUrl: `${base}/media/clips/mini-fan.mp4`,
        coverPic: `${base}/media/clips/mini-fan.webp`,
        userUploadVideoFormatTime: shotVideoFormatTime,
        userUploadVideoNumberTime: shotVideoNumberTime,
        userUploadVideoRealTime: shotVideoRealTime,
      },
    ],
  }
}

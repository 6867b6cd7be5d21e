/*
 * Builds the demo live sessions of a member, with their scenes and spoken lines, from a short
 * table. demoLiveSessions turns each row into a session and has sceneOf fill in its scenes,
 * passing down the session's ids and the language of its first account. The place of a row in the
 * table decides its id and its number, and publishedSessions picks sessions by that same place, so
 * the order of the rows is part of the data. Texts stay in both languages until they are replaced.
 */
import {
  AnchorType,
  LiveBgType,
  LiveCameraType,
  LiveStatus,
  PromptVoiceFlag,
  type LiveScene,
  type LiveSession,
  type SceneText,
} from '../../src/types/live'
import { languages, type LanguageCode } from './languages'
import { products } from './products'
import { DAY, MINUTE, timeText, type Text } from './text'

/** A record whose texts are in both languages until its member writes others. */
type Bilingual<T> = T extends string
  ? T | Text
  : T extends (infer Row)[]
    ? Bilingual<Row>[]
    : T extends object
      ? { [Key in keyof T]: Bilingual<T[Key]> }
      : T

/**
 * Kept out of Bilingual, which would let them be a pair of texts as well, so that they can be
 * compared and looked up as simple values.
 */
type Plain = 'liveSessionNo' | 'liveStatus' | 'liveDeviceId'

export type DevLiveSession = Bilingual<Omit<LiveSession, 'id' | Plain>> &
  Pick<LiveSession, Plain> & {
    id: number
    /** The accounts on which it runs, with the language that it speaks there. */
    accounts: { shortVideoAccountId: number; languageId: number }[]
    /** The day under which the list has it. */
    date: string
  }

/** The id of the PC that has the lives which are on air at the start. */
export const OTHER_PC = 'PC-51B0E94D'

/**
 * Without a product the scene sells nothing. The voice ends up as liveTimbreId.
 */
type SceneRow = [name: Text, product: string | undefined, voice: string, lines: Text[]]

/**
 * Several rows share this scene, and its text objects go into their sessions uncopied. Put a new
 * text in place of an old one rather than changing it, or the other sessions change too.
 */
const LAMP: SceneRow = [
  { zh: '关灯后的第一盏灯', en: 'The first light after dark' },
  'mushroom-lamp',
  'Ruby',
  [
    {
      zh: '大家好，欢迎来到直播间！先别划走，看看我手里这盏蘑菇灯。',
      en: 'Hello and welcome! Stay for a moment and look at this mushroom lamp.',
    },
    {
      zh: '轻轻一碰就亮，三档亮度，充一次电能用一周。',
      en: 'One touch and it lights up. Three levels, and a charge lasts a week.',
    },
  ],
]
const CHAT: SceneRow = [
  { zh: '开场聊天', en: 'Small talk at the start' },
  undefined,
  'Henry',
  [
    {
      zh: '新来的朋友点个关注，今晚九点抽奖，送出三份小礼物。',
      en: 'If you are new here, follow us: at nine we give away three small presents.',
    },
  ],
]
const LIPSTICK: SceneRow = [
  {
    zh: '复古红口红试色，黄皮也能闭眼入，喝水吃饭都不掉色的那一支',
    en: 'Trying on the vintage red that survives coffee, lunch and the whole way home',
  },
  'lipstick',
  'Mia',
  [
    {
      zh: '我先喝一口咖啡，你们看杯沿，一点都没沾。',
      en: 'I take a sip of coffee. Look at the cup: not a trace.',
    },
  ],
]

interface Row {
  title: Text
  /** From today. */
  day: number
  status: string
  /**
   * Needs at least one entry, since the language of the first is the one in which the scenes are
   * spoken.
   */
  accounts: [id: number, language: LanguageCode][]
  scenes: SceneRow[]
  /**
   * Spread last over the session, so it wins over the defaults and over what is worked out from
   * the row.
   */
  more?: Partial<Omit<DevLiveSession, 'accounts'>>
}

const english: Row['accounts'] = [[601, 'en']]

/**
 * Add new rows at the end: one put in earlier shifts the ids and numbers after it, and with them
 * what publishedSessions returns.
 */
const rows: Row[] = [
  {
    title: { zh: '周五晚间家居专场', en: 'Friday night home special' },
    day: 0,
    status: LiveStatus.waiting,
    accounts: english,
    scenes: [LAMP, CHAT],
  },
  {
    title: { zh: '口红新色首发', en: 'New lipstick colours' },
    day: 0,
    status: LiveStatus.waiting,
    accounts: [[608, 'fr']],
    scenes: [LIPSTICK, CHAT],
    more: { bgType: LiveBgType.virtual, cameraType: LiveCameraType.phone, topicId: 42 },
  },
  {
    title: { zh: '正在直播：夜灯半价', en: 'On air now: night lights at half price' },
    day: 0,
    status: LiveStatus.live,
    accounts: english,
    scenes: [LAMP, LIPSTICK, CHAT],
    more: { liveDeviceId: OTHER_PC, aiDeviceName: 'AILiveServer_Attic' },
  },
  {
    title: {
      zh: '昨晚的首播，从开箱到抽奖一共三个小时，感谢每一位新朋友',
      en: 'Last night’s premiere, three hours from the first box to the last prize',
    },
    day: -1,
    status: LiveStatus.ended,
    accounts: english,
    scenes: [LAMP, LIPSTICK],
  },
  {
    title: { zh: 'AI 主播：凌晨场', en: 'AI anchor after midnight' },
    day: 1,
    status: LiveStatus.waiting,
    accounts: english,
    scenes: [LAMP],
    more: {
      liveType: AnchorType.ai,
      liveTime: timeText(new Date(Date.now() + DAY)).slice(0, 16),
      delayMins: 30,
    },
  },
]

/** The first is being written, the second published, the third on air, the fourth ended, the fifth an AI anchor's. */
const numberOf = (memberId: string, place: number) => `${memberId}No${place}`

/**
 * Places count from 1, as in demoLiveSessions. For a member m7 these are m7No2 and m7No3.
 */
export const publishedSessions = (memberId: string) => [2, 3].map((place) => numberOf(memberId, place))

export const demoLiveSessions = (base: string, memberId: string): DevLiveSession[] =>
  rows.map(({ title, day, status, accounts, scenes, more }, index) => {
    // Ids grow by a digit per level: session 901 has scenes 9010 and 9011, and the lines of the
    // first are 90100 and 90101. They stay unique up to ten scenes in a session and ten lines in a
    // scene. They are the same for any member; the member's id is just in liveSessionNo.
    const id = 901 + index
    const liveSessionNo = numberOf(memberId, index + 1)
    // The session on air began 40 minutes before now, the ended one a day earlier than that.
    // Waiting ones have no time unless their row brings one.
    const start = new Date(Date.now() + day * DAY)
    return {
      id,
      liveSessionNo,
      title,
      liveStatus: status,
      date: timeText(start).slice(0, 10),
      accounts: accounts.map(([shortVideoAccountId, language]) => ({
        shortVideoAccountId,
        languageId: languages[language].id,
      })),
      liveType: AnchorType.person,
      bgType: LiveBgType.real,
      cameraType: LiveCameraType.pc,
      promptVoiceFlag: PromptVoiceFlag.on,
      aiDeviceName: 'AILiveServer_Studio',
      liveTime: status === LiveStatus.waiting ? undefined : timeText(new Date(start.getTime() - 40 * MINUTE)),
      sceneList: scenes.map((scene, place) =>
        sceneOf(scene, { id: id * 10 + place, liveSessionId: id, liveSessionNo }, accounts[0]![1], base),
      ),
      ...more,
    }
  })

function sceneOf(
  [sceneName, product, liveTimbreId, lines]: SceneRow,
  of: Required<Pick<LiveScene, 'id' | 'liveSessionId' | 'liveSessionNo'>>,
  language: LanguageCode,
  base: string,
): Bilingual<LiveScene> {
  // A name that isn't among the products counts as no product, so the flag is 0 and the goods
  // fields are absent.
  const goods = products.find(({ name }) => name === product)
  // Small talk has no product of its own and borrows the candle clip.
  const clip = `${base}/media/clips/${product ?? 'candle'}`
  // The spread must come first, because the line then replaces the scene's id with its own and
  // keeps the scene's as sceneId. Only the first line of a scene with goods gets an expertUrl.
  const sceneTextList = lines.map((line, index): Bilingual<SceneText> => ({
    ...of,
    id: of.id * 10 + index,
    sceneId: of.id,
    turnNo: index + 1,
    languageId: languages[language].id,
    languageName: languages[language].name,
    realText: line,
    translateText: line.en,
    ...(index === 0 && goods && { expertUrl: `${clip}.mp4` }),
    replyUrl: `${clip}.mp4`,
    replyCover: `${clip}.webp`,
    replyDuration: '00:05',
    goodsReplyCount: 5,
    noGoodsReplyCount: 1,
  }))
  return {
    ...of,
    sceneName,
    liveTimbreId,
    sceneTextList,
    sellGoodsFlag: goods ? 1 : 0,
    ...(goods && {
      productId: goods.id,
      goodsName: goods.title,
      goodsImg: `${base}/media/products/${goods.name}.webp`,
    }),
  }
}

import {
  ShotType,
  SourceVideoType,
  type MatrixShotText,
  type MatrixTaskShot,
  type RedrawPicture,
} from '../../src/types/learningMatrix'
import { languageOf, languages } from './languages'
import type { DevLearningTask } from './learningTasks'
import { DRAWN } from './pictures'
import { playTime } from './text'

// What the server finds in every source that members have remade.

/** In another language, and as AI says it anew. */
type Version = [translation: string, rewritten: string]

interface Said {
  zh: string
  en: Version
  fr: Version
}

const LINES: Said[] = [
  {
    zh: '每天晚上回到家，我第一件事就是把它拿出来。',
    en: [
      'When I get home at night, this is the first thing I reach for.',
      'Shoes off, lights down, and this comes out first. Every single night.',
    ],
    fr: [
      'Le soir, en rentrant, c’est la première chose que je prends.',
      'J’enlève mes chaussures, je baisse la lumière, et le voilà. Chaque soir.',
    ],
  },
  {
    zh: '朋友来家里，都问我在哪儿买的。',
    en: [
      'Friends who come by all ask where I got it.',
      'Three friends came for dinner, and three have ordered one.',
    ],
    fr: [
      'Les amis qui passent me demandent tous où je l’ai trouvé.',
      'Trois amis sont venus dîner, et tous les trois l’ont commandé.',
    ],
  },
  {
    zh: '用了三个月，还和新的一样，我又给妈妈买了一个，她现在天天在家族群里夸。',
    en: [
      'After three months it is as good as new. I bought one for my mother too, and now she praises it in the family chat every day.',
      'Three months in, still like new. Now my mother has one, and the family chat hears of nothing else.',
    ],
    fr: [
      'Après trois mois, il est comme neuf. J’en ai acheté un à ma mère, qui en parle chaque jour à toute la famille.',
      'Trois mois, et toujours comme neuf. Ma mère a le sien, et la famille n’entend plus parler que de ça.',
    ],
  },
  {
    zh: '链接在左下角，今天下单还送小礼物。',
    en: [
      'The link is at the lower left, and today there is a small gift with it.',
      'Tap the link today, and a little gift comes along.',
    ],
    fr: [
      'Le lien est en bas à gauche, avec un petit cadeau aujourd’hui.',
      'Touchez le lien aujourd’hui : un petit cadeau vous attend.',
    ],
  },
]

const TITLE: Said = {
  zh: '每天都离不开的小东西',
  en: ['The little thing I use every day', 'One little thing, every single day'],
  fr: ['Le petit objet de tous les jours', 'Un petit objet, chaque jour'],
}

const DESCRIPTION: Said = {
  zh: '三个月真实使用感受，喜欢的朋友点左下角 #好物分享 #家居',
  en: [
    'Three months of everyday use. If you like it, tap the lower left #goodfinds #home',
    'Three months later and I still love it. The link is right here #tiktokmademebuyit #cosyhome',
  ],
  fr: [
    'Trois mois d’utilisation au quotidien. Le lien est en bas à gauche #bonsplans #maison',
    'Trois mois plus tard, je l’adore toujours. Le lien est ici #coupdecoeur #maison',
  ],
}

const versionOf = (said: Said, languageId: number) => said[languageId === languages.fr.id ? 'fr' : 'en']

/** The text in this language, and as AI says it there. What members write themselves only gets a mark. */
function translate(text: string, languageId: number): Version {
  const known = [...LINES, TITLE, DESCRIPTION].find(({ zh, en, fr }) => [zh, en[0], fr[0]].includes(text))
  if (known) return versionOf(known, languageId)
  const words = text.replace(/^\[.*?\] /, '')
  const language = languageOf(languageId)?.name.en ?? ''
  return [`[${language}] ${words}`, `[${language}, AI] ${words}`]
}

/** What AI makes of a translation for an account that speaks this language. */
export const rewrite = (translation: string, languageId: number) => translate(translation, languageId)[1]

/** What was said of the source where it was published. */
export const SOURCE_TEXTS = {
  sourceVideoTitle: TITLE.zh,
  sourceVideoText: DESCRIPTION.zh,
  sourceVideoTitleTranslate: TITLE.en[0],
  sourceVideoTranslate: DESCRIPTION.en[0],
}

/** The same for one account, in AI's words. */
export const textsFor = (languageId: number) => ({
  videoNameAiText: versionOf(TITLE, languageId)[1],
  videoDescAiText: versionOf(DESCRIPTION, languageId)[1],
})

const MOST_SHOTS = 12
const SECONDS = 5

/** Stand for the shots of any source. */
const CLIPS = ['candle', 'perfume', 'tumbler', 'mushroom-lamp', 'lipstick', 'bunny-light']

/** The shots of what a task's member has handed in, with their lines for each of its accounts. */
export function shotsIn(task: DevLearningTask, base: string, newId: () => number): MatrixTaskShot[] {
  const { record, accounts, product = 'candle' } = task
  const { sourceVideoType, splitText = '', expertShotCount, sceneType } = record
  const isText = Number(sourceVideoType) === SourceVideoType.text
  const lines = isText ? sentencesOf(splitText) : LINES.map(({ zh }) => zh)
  const count = Math.min(Number(expertShotCount) || lines.length, MOST_SHOTS)
  return Array.from({ length: count }, (_, index): MatrixTaskShot => {
    const line = lines[index % lines.length]!
    const clip = index ? CLIPS.filter((name) => name !== product)[index % 5]! : product
    const coverPic = `${base}/media/clips/${clip}.webp`
    return {
      id: newId(),
      matrixTaskId: task.id,
      shotIndex: index + 1,
      shotTitle: isText ? line : undefined,
      shotType: ShotType.footage,
      isUpdate: 0,
      startAiPeople: 0,
      useSourceAudio: 0,
      videoSize: 1,
      minUploadTotalTime: SECONDS,
      shotVideoUrl: `${base}/media/clips/${clip}.mp4`,
      coverPic,
      shotVideoNumberTime: SECONDS,
      shotVideoRealTime: SECONDS,
      shotVideoFormatTime: playTime(SECONDS),
      matrixTaskShotMaterialList: [],
      matrixTaskShotTextList: accounts.map(({ languageId }) => lineFor(line, languageId, newId())),
      waitConfirmPicList: sceneType ? redrawn(coverPic, index, base) : undefined,
    }
  })
}

const sentencesOf = (text: string) =>
  text.match(/[^。！？!?.\n]+[。！？!?.]*/g)?.map((one) => one.trim()) ?? [text]

function lineFor(initText: string, languageId: number, id: number): MatrixShotText {
  const [translation, rewritten] = translate(initText, languageId)
  return {
    id,
    initText,
    initTranslateText: translation,
    userTranslateText: translation,
    initAiTranslateText: rewritten,
    userAiTranslateText: rewritten,
  }
}

/** Every other shot has two; AI has found nothing to change in the last one of the second shot. */
const redrawn = (realPic: string, index: number, base: string): RedrawPicture[] =>
  Array.from({ length: 1 + (index % 2) }, (_, place) => ({
    realPic,
    replacePic: index === 1 && place ? '' : drawn(index + place, base),
  }))

/** One picture after the other. */
export const drawn = (place: number, base: string) =>
  `${base}/media/pictures/${DRAWN[place % DRAWN.length]}-${1 + (place % 4)}.webp`

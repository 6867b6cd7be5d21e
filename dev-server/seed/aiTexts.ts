/*
 * Stands in for an AI writer: it answers with canned Chinese or English text that differs only in
 * the start of the prompt put in front. `writeText` and `writeTitle` choose by language id, and an
 * id other than the Chinese one gets English. `translate` leaves the text as it is and only puts
 * the language's English name before it.
 */
import { AiTextTemplate, type AiTitleReply } from '../../src/types/creation'
import { languageOf } from './languages'

/**
 * Has to equal the id of `zh` in ./languages, where it is written a second time.
 */
const CHINESE = 152

const AI_TEXTS = {
  zh: (prompt: string) =>
    `【${prompt.slice(0, 12)}】\n每天回到家的第一件事，是让自己慢下来。\n这件小东西陪了我三个月，朋友来了都问链接。\n轻轻一按，整个房间都温柔了。\n今天下单还有小礼物，点左下角带它回家吧！`,
  en: (prompt: string) =>
    `${prompt.slice(0, 24)}\nThe first thing I do when I get home is slow down.\nThis little thing has been with me for three months, and every friend asks where it is from.\nOne touch and the whole room turns soft.\nOrder today and there is a small gift with it. Tap the link and take it home!`,
}

/** What the AI writes after a prompt. */
export const writeText = (prompt: string, languageId?: number | string): string =>
  AI_TEXTS[Number(languageId) === CHINESE ? 'zh' : 'en'](prompt)

/** What the AI makes of a text in another language. */
export const translate = (text: string, languageId?: number | string): string =>
  `[${languageOf(languageId)?.name.en}] ${text}`

/**
 * Cut at 12 characters for Chinese and 24 for English; a shorter prompt is used whole.
 */
const TITLES = {
  zh: (prompt: string) => `${prompt.slice(0, 12)}，一眼就心动`,
  en: (prompt: string) => `${prompt.slice(0, 24)}: love at first sight`,
}

/** A title for a publication, and what it means. */
export function writeTitle(prompt: string, languageId?: number): AiTitleReply {
  // Both titles are made every time, since the one not asked for serves as the translation.
  const [aiText, aiTranslate] = [TITLES.en(prompt), TITLES.zh(prompt)]
  return languageId === CHINESE ? { aiText: aiTranslate, aiTranslate: aiText } : { aiText, aiTranslate }
}

export const TEXT_TEMPLATES = [
  { id: AiTextTemplate.script, name: { zh: '口播带货', en: 'Sales talk' } },
  { id: 6, name: { zh: '开箱测评', en: 'Unboxing' } },
  { id: 7, name: { zh: '使用教程', en: 'How-to' } },
  { id: 8, name: { zh: '剧情种草', en: 'Little story' } },
]

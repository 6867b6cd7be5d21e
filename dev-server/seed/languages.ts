/*
 * The table of languages with their ids, names and voice fees, and a lookup by id. Other seeds use
 * it both ways: by code, as in `languages.en.id`, and by id through `languageOf`.
 */
import { ChargeType } from '../../src/types/creation'
import type { DevFee } from '../fees'
import type { Text } from './text'

export interface DevLanguage {
  id: number
  name: Text
  /** What a voice of the library costs in it. */
  fee: DevFee
}

const { free, members, timed, single } = ChargeType

/** By language code, the most wanted first. */
export const languages = {
  en: { id: 153, name: { zh: '英语', en: 'English' }, fee: [free] },
  es: { id: 154, name: { zh: '西班牙语', en: 'Spanish' }, fee: [free] },
  fr: { id: 157, name: { zh: '法语', en: 'French' }, fee: [members] },
  de: { id: 158, name: { zh: '德语', en: 'German' }, fee: [timed, 12] },
  it: { id: 163, name: { zh: '意大利语', en: 'Italian' }, fee: [timed, -5] },
  pt: { id: 156, name: { zh: '葡萄牙语', en: 'Portuguese' }, fee: [single] },
  pl: { id: 166, name: { zh: '波兰语', en: 'Polish' }, fee: [free] },
  tr: { id: 165, name: { zh: '土耳其语', en: 'Turkish' }, fee: [free] },
  ru: { id: 170, name: { zh: '俄语', en: 'Russian' }, fee: [free] },
  nl: { id: 164, name: { zh: '荷兰语', en: 'Dutch' }, fee: [free] },
  cs: { id: 174, name: { zh: '捷克语', en: 'Czech' }, fee: [free] },
  ar: { id: 160, name: { zh: '阿拉伯语', en: 'Arabic' }, fee: [members] },
  zh: { id: 152, name: { zh: '简体中文', en: 'Chinese' }, fee: [free] },
  ko: { id: 161, name: { zh: '韩语', en: 'Korean' }, fee: [members] },
  ja: { id: 159, name: { zh: '日语', en: 'Japanese' }, fee: [members] },
} satisfies Record<string, DevLanguage>

/**
 * The union of the codes above; `satisfies` checks the entries without widening the keys to
 * string, which a type annotation would do.
 */
export type LanguageCode = keyof typeof languages

/**
 * Accepts 153 and "153" alike. A missing id becomes NaN, which equals nothing, so the result is
 * undefined, as for an unknown id.
 */
export const languageOf = (id: unknown): DevLanguage | undefined =>
  Object.values(languages).find((language) => language.id === Number(id))

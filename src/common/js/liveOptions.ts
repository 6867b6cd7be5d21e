import { LANMSG } from '@/app/store'

// The option lists of live rooms, as those of `util`; their texts are for those pages only.

export const getReadyBgTypeOptions = () => [
  { value: 1, text: LANMSG.live.controlReadyBgType1 },
  { value: 2, text: LANMSG.live.controlReadyBgType2 },
]

export const getAnchorTypeOptions = () => [
  { value: 1, text: LANMSG.live.V2SessionAnchorTypeTit1, desc: LANMSG.live.V2SessionAnchorTypeDesc1 },
]

export const getCameraOptions = () => [
  { value: 2, text: LANMSG.live.V2SessionEditItemCamera2 },
  { value: 3, text: LANMSG.live.V2SessionEditItemCamera3 },
]

/** By language code, with the server's id of each language. */
const LIVE_LANGUAGES = {
  en: '153',
  es: '154',
  fr: '157',
  de: '158',
  it: '163',
  pt: '156',
  pl: '166',
  tr: '165',
  ru: '170',
  nl: '164',
  cs: '174',
  ar: '160',
  zh: '152',
  ko: '161',
  ja: '159',
} as const

export const getLiveLanguageOptions = () =>
  (Object.keys(LIVE_LANGUAGES) as (keyof typeof LIVE_LANGUAGES)[]).map((value) => ({
    value,
    id: LIVE_LANGUAGES[value],
    text: LANMSG.liveLanguage[value],
  }))

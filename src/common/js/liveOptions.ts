import { LANMSG } from '@/app/store'
import { AnchorType, LiveBgType, LiveCameraType } from '@/types/live'

// The option lists of live rooms, as those of `util`; their texts are for those pages only.

export const getReadyBgTypeOptions = () => [
  { value: LiveBgType.real, text: LANMSG.live.controlReadyBgType1 },
  { value: LiveBgType.virtual, text: LANMSG.live.controlReadyBgType2 },
]

export const getAnchorTypeOptions = () => [
  { value: AnchorType.person, text: LANMSG.live.V2SessionAnchorTypeTit1 },
]

export const getCameraOptions = () => [
  { value: LiveCameraType.phone, text: LANMSG.live.V2SessionEditItemCamera2 },
  { value: LiveCameraType.pc, text: LANMSG.live.V2SessionEditItemCamera3 },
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

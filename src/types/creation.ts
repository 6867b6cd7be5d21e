/** A category of figures, voices, backgrounds or stickers. */
export interface TypeClass {
  id: number
  typeName: string
}

/** What categories are asked for. */
export const TypeClassKind = { figures: 0, voices: 1, backgrounds: 2, stickers: 4 } as const
export type TypeClassKind = (typeof TypeClassKind)[keyof typeof TypeClassKind]

/** What the server proposes a name for. */
export const TitleKind = { voice: 1, figure: 2, video: 3, mixCut: 4, learningMatrix: 5 } as const
export type TitleKind = (typeof TitleKind)[keyof typeof TitleKind]

/** 3 and 4 are bought; such a right ends at `expireTime`. */
export const ChargeType = { free: 1, members: 2, timed: 3, single: 4 } as const
export type ChargeType = (typeof ChargeType)[keyof typeof ChargeType]

/** What something of the library costs. */
export interface FeeConfig {
  chargeType: ChargeType
  /** Days that one purchase lasts. */
  chargeExpireDay?: number
}

/** A language of the AI text services. */
export interface AiLanguage {
  aiLanguageId: number
  languageName: string
}

export const ENGLISH = 153

/** A language offered for a voice. */
export interface TimbreLanguage {
  id: number
  languageId: number
  languageName: string
  feeConfig?: FeeConfig
  expireTime?: string
}

export interface Timbre {
  timbreId: number
  timbreName?: string
  /** A sample to listen to. */
  demoAudio?: string
  /** It is shown, but cannot be chosen. */
  notClick?: boolean
}

/** A digital figure. */
export interface DigitalPerson {
  peopleId: number
  peopleName?: string
  picUrl?: string
  /** The video in which the figure speaks. */
  peopleLeaseUrl?: string
  feeConfig?: FeeConfig
  expireTime?: string
}

export interface MusicTrack {
  id: number
  url: string
  fileName: string
  /** The length as shown. */
  playTime: string
}

/** A picture to lie on the canvas. */
export interface StickerMaterial {
  id: number
  materialUrl: string
  materialName?: string
}

/** A picture to fill the canvas. */
export interface BackdropItem {
  backId: number
  picUrl: string
  backName?: string
}

/** A text that AI writes at once. */
export interface AiTextRequest {
  /** What it is told. */
  prompt: string
  templateId: number
  languageId: number
}

/** What AI writes a text after, as the member chooses it. */
export interface AiTextTemplateRow {
  id: number
  templateName: string
}

/** A title for a publication on this platform, after what the AI is told. */
export interface AiTitleRequest extends AiTextRequest {
  platform: string
}

export interface AiTitleReply {
  /** The title. */
  aiText?: string
  /** Its translation. */
  aiTranslate?: string
}

export interface AiTranslateRequest {
  /** The language to translate into. */
  languageId: number
  prompt: string
  /** The language of the app. */
  appLanguageName?: string
  /** For scripts of videos. */
  languageTranslateCacheEnumId?: 1
}

export interface AiTranslateReply {
  /** The translation. */
  second?: string
}

/** What AI writes a text after; the last two are for publications. */
export const AiTextTemplate = { script: 5, description: 6, title: 7 } as const

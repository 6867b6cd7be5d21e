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

/** A language of the AI text services. */
export interface AiLanguage {
  aiLanguageId: number
  languageName: string
}

/** A language offered for a voice. */
export interface TimbreLanguage {
  id: number
  languageId: number
  languageName: string
}

export interface Timbre {
  timbreId: number
  timbreName?: string
}

/** A digital figure. */
export interface DigitalPerson {
  peopleId: number
  peopleName?: string
}

export interface MusicTrack {
  id: number
  url: string
  fileName: string
  /** The length as shown. */
  playTime: string
}

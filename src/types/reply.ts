/** The body of every reply of the API server. */
export interface ReplyEnvelope<T = unknown> {
  /** 0 is success. */
  code: number
  /** Chinese text */
  msg?: string
  /** English text */
  msgEn?: string
  data?: T
  success?: boolean
  /** On paged lists: the rows of all pages. */
  total?: number
}

/** For the app a refusal has this code, which no server has, where it comes with 0 and is told by `success` alone. */
export const REFUSED = Number.MIN_SAFE_INTEGER

/** Codes of refusals that the pages of video creation answer with dialogs of their own. */
export const Check = {
  /** Another face than the one that the member has authorized, or another voice. */
  face: 6020,
  voiceprint: 6021,
  /** The member has not authorized a portrait yet. */
  authorization: 6053,
} as const

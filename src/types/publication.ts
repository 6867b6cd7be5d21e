import type { ShortVideoAccount } from './thirdAccount'

/** 1: the video sells a product, 2: it only draws visitors. */
export const PublishType = { selling: 1, traffic: 2 } as const
export type PublishType = (typeof PublishType)[keyof typeof PublishType]

/** An account of a publication, with what the member says there. */
export interface PublishAccount extends ShortVideoAccount {
  /** The platform account; `id` may be that of its place in a task. */
  accountId: number
  shortVideoDesc: string
  /** YouTube only. */
  shortVideoTitle?: string
  /** Translations are for the member's own eyes and are never sent. */
  shortVideoDescTranslate?: string
  shortVideoTitleTranslate?: string
  /** The longest description that the account takes. */
  maxlength?: number
}

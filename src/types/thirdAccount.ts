/** What the member can edit of an account before it is sent to the platform. */
export interface ThirdProfile {
  nickName?: string
  displayName?: string
  avatar?: string
  summary?: string
  /** The shop link, made for one category of goods. */
  ownerUrl?: string
  categoryOneId?: string | number
  categoryTwoId?: string | number
  categoryThreeId?: string | number
}

/** One of the member's accounts on a social platform. */
export interface ShortVideoAccount extends ThirdProfile {
  id: number
  platform: string
}

/** The unsaved edits, one account for each platform. */
export type ThirdProfileDraft = Record<string, ThirdProfile>

/** What the entry gift pack holds. */
export interface GiftPackInfo {
  memberSalesPackId?: number
  /** Yuan. */
  packPrice?: number
  /** Custom digital figures. */
  aiPeopleNum?: number
  /** Preset digital figures; only their number is shown. */
  memberSalesPackPeopleList?: unknown[]
  /** Voice languages. */
  aiTimbreLangNum?: number
  /** Free minutes of mixed-cut videos, of videos without a figure and of videos with one. */
  cutVideoLangNum?: number
  noPeopleVideoLangNum?: number
  videoLangNum?: number
  platformAccountNum?: number
}

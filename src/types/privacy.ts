/** What one account's followers may see of a publication and do with it. Switches are 1 for on and 0 for off. */
export interface PublishPrivacySettings {
  /** A level of the account's options; YouTube has a channel instead. */
  visibleScope?: string
  channelId?: string
  allowComment?: number
  allowHepai?: number
  allowShare?: number
  /** TikTok: the video advertises something, the member's own brand or somebody else's. */
  disclose?: number
  brandOrganicToggle?: number
  brandContentToggle?: number
  /** YouTube: made for children. */
  forChild?: number
}

/** What an account offers. The other fields are the server's defaults for the settings of a publication. */
export interface AccountPrivacyOptions extends PublishPrivacySettings {
  /** Who may see a video; the channels of a YouTube account. */
  privateLevel?: { name: string; value: string }[]
}

/** An account of a publication, with its settings. */
export interface PrivacyEntry extends PublishPrivacySettings {
  id: number
  /** The platform account; `id` may be that of its place in a task. */
  accountId: number
  platform: string
  nickName?: string
  displayName?: string
  siteName?: string
  lastLanguageName?: string
  /** As last heard from the server. */
  privacy?: AccountPrivacyOptions
}

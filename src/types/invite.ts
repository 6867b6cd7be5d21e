export interface InviteInfo {
  /** Missing until the member has earned one. */
  referralCode?: string
}

/** Somebody whom the member has brought in. */
export interface InviteMember {
  avatar?: string
  nickName?: string
}

/** Where the app is to be had, by the name of the phone's system; "default" for any other. */
export type AppDownloadLinks = Partial<Record<string, string>>

/** What a member wants with a session that is published. */
export const PopType = { start: 1, decorate: 2 } as const

/** The session to begin; the dialog adds the choice. */
export interface PlayInfo {
  liveSessionNo: string
  popType?: (typeof PopType)[keyof typeof PopType]
}

/** What a member wants with a session that is published. */
export const PopType = { start: 1, decorate: 2 } as const

/** The session to begin; the dialog adds the choice. */
export interface PlayInfo {
  liveSessionNo: string
  popType?: (typeof PopType)[keyof typeof PopType]
}

/** Where a member goes on who has chosen. */
export const pageAfter = ({ popType }: PlayInfo) =>
  popType === PopType.start ? 'pages/control/components/tips' : 'pages/control/show'

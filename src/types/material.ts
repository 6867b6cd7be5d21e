export type MaterialKind = 'VIDEO' | 'PIC'

/** A video or picture that the member keeps on the server. */
export interface MemberMaterial {
  id: number
  url: string
  /** Of a video. */
  coverPic?: string
  title?: string
  /** The language that a video is dubbed in. */
  languageName?: string
  /** As shown. */
  realTime?: string
  duration?: string
  source?: string
  classify?: MaterialKind
}

/** What is known of a material however it was picked; a file that was just stored has no cover. */
export type PickedMaterial = Pick<MemberMaterial, 'url' | 'coverPic' | 'classify'>

/** The materials of one day. A day that spans two pages comes twice. */
export interface MaterialDateGroup {
  dateGroup: string
  memberMaterialList: MemberMaterial[]
}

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
  classify?: 'VIDEO' | 'PIC'
}

/** The materials of one day. A day that spans two pages comes twice. */
export interface MaterialDateGroup {
  dateGroup: string
  memberMaterialList: MemberMaterial[]
}

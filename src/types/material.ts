import type { UploadedVideoInfo } from './upload'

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
export interface PickedMaterial extends Pick<MemberMaterial, 'url' | 'coverPic' | 'classify' | 'realTime'> {
  /** What the server has found out about such a video, for those who need it. */
  info?: UploadedVideoInfo
}

/** The materials of one day. A day that spans two pages comes twice. */
export interface MaterialDateGroup {
  dateGroup: string
  memberMaterialList?: MemberMaterial[]
}

/** How another page asks for a choice in the material library; without a `type` the member only looks. */
export interface MaterialPickQuery {
  /** "0": videos, "1": pictures, "2": both. */
  type?: string
  /** The most that can be picked. */
  number?: string
  /** Names the target of the picks, for which the rest is. */
  pageUrl?: string
  /** The record that takes them. */
  id?: string
  /** Which field of the record is meant, from "1" on. */
  updataType?: string
  /** The shot of a stitched video that is replaced; "-1" adds one. */
  currSceneIndex?: string
  /** A shot of a mix-cut task. */
  cutId?: string
  shotId?: string
  /** The place of a shot in its learning-matrix task. */
  curIndex?: string
  /** "product" or "model". */
  _curImgType?: string
}

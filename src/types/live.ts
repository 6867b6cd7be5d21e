import type { EditorLayer, LayerPlacement } from './layer'
import type { ShortVideoAccount } from './thirdAccount'

/** Who stands before the camera: a person, or AI with the videos of earlier lives. */
export const AnchorType = { person: 1, ai: 2 } as const
export const LiveBgType = { real: 1, virtual: 2 } as const
export const LiveCameraType = { phone: 2, pc: 3 } as const
export const PromptVoiceFlag = { on: 1, off: 2 } as const
export const LiveStatus = { waiting: '0', live: '1', ended: '2' } as const

/** One text that a scene speaks. */
export interface SceneText {
  id?: number
  liveSessionId?: number
  liveSessionNo?: string
  /** With the id the name of the text's recording on the AI live server. */
  turnNo?: number
  languageId?: string | number
  languageName?: string
  realText?: string
  aiText?: string
  /** '' lets the server translate anew. */
  translateText?: string
  sceneId?: number
  expertUrl?: string
  replyUrl?: string
  replyCover?: string
  replyDuration?: string
  goodsReplyCount?: number
  noGoodsReplyCount?: number
}

/** A video that sells a product, after which a text can be written. */
export interface TalentVideo {
  shortVideoId: number
  shortVideoUrl?: string
  shortVideoCoverPic?: string
}

export interface TalentVideoPage {
  pageNum: number
  pages: number
  data?: TalentVideo[]
}

export interface LiveScene {
  id?: number
  liveSessionId?: number
  liveSessionNo?: string
  sceneName?: string
  /** 1: the scene sells a product. */
  sellGoodsFlag?: number
  productId?: string | number
  goodsImg?: string
  goodsName?: string
  /** The voice's name on the AI live server. */
  liveTimbreId?: string
  sceneTextList?: SceneText[]
}

/** An account with the language that it speaks in a session. */
export interface SessionAccount extends ShortVideoAccount {
  sessionLanguageId?: string | number
  sessionLanguageName?: string
}

/** A layer over the picture of a live: only those of the type `sticker` are the member's to arrange. */
export interface LiveLayer extends Omit<EditorLayer, 'id' | 'aiEditor'> {
  id: number
  /** On an upright canvas of 360 by 640. What is no picture may have none. */
  aiEditor?: WrittenPlacement
  /** 1: the member has added it on the decoration page. */
  new?: number
  icon?: string
}

/** Live pages write numbers as texts. */
export type WrittenPlacement = Record<keyof LayerPlacement, string>

export interface LiveSession {
  id?: number
  liveSessionNo: string
  title?: string
  liveType?: number
  bgType?: number
  cameraType?: number
  promptVoiceFlag?: number
  liveTime?: string
  /** As typed. */
  delayMins?: string | number
  aiDeviceId?: string
  aiDeviceName?: string
  liveDeviceId?: string
  /** Where the phone's camera picture goes, and where the finished picture comes from. */
  streamIn?: string
  streamOut?: string
  liveStatus?: string
  shortVideoAccountList?: SessionAccount[]
  topicId?: number
  bgUrl?: string
  /** The lowest first; missing until the session has taken those of a theme. */
  editorLayers?: LiveLayer[]
  sceneList?: LiveScene[]
}

/** What saving a session sends: its accounts are named by their ids. */
export interface SavedLiveSession extends Omit<LiveSession, 'shortVideoAccountList'> {
  accountLanguageList: { shortVideoAccountId: number; languageId?: string | number }[]
}

/** A frame of the live socket, by which a live phone follows what is changed elsewhere. */
export interface LiveSocketMessage {
  currBgMusicObj?: { name: string; url: string; isPlay: boolean }
  /** In place of all that lay over the picture before. */
  editorLayers?: LiveLayer[]
}

export interface SessionsOfDay {
  date: string
  sessionList?: LiveSession[]
}

export interface LiveTheme {
  id: number
  name: string
  picUrl?: string
  /** `bgType` 2: the background is a video. */
  bgImgUrlList?: { url: string; bgType: number }[]
  bgMusicList?: { name: string; url: string }[]
  editorLayers?: LiveLayer[]
}

import type {
  ConfigStatus,
  MatrixAccountEntry,
  MatrixAccountSetting,
  MatrixPublishSettings,
  MatrixTaskFacts,
  MatrixTaskStatus,
  MatrixVideoStatus,
  PublishTimeConfig,
} from './matrix'
import type { CoverPicConfig, PublishTarget, PublishType } from './publication'
import type { DigitalVideo } from './video'

/**
 * Makes a video for each account after the model of one that sold well. The server takes apart what the member hands in; the
 * member reworks its shots.
 */
export interface MatrixTask
  extends
    MatrixSource,
    MatrixRedraw,
    Pick<DigitalVideo, 'timbreMaking' | 'timbreMakingSource' | 'timbreName' | 'timbreType'>,
    Pick<DigitalVideo, 'peopleMaking' | 'peopleMakingSource' | 'peopleType' | 'peopleName'>,
    Pick<DigitalVideo, 'peoplePicUrl' | 'bgMusicId' | 'videoSize'> {
  id: number
  /** Empty until the member names it. */
  title?: string
  /** Some answers have it as a number. */
  status?: MatrixTaskStatus | number
  /** Where the member goes on. */
  step?: LearningMatrixStep
  /** False once a source was handed in: its texts are written for the accounts that were chosen then. */
  allowUpdateOneAndTwo?: boolean

  publishType?: PublishType
  /** The product of selling videos. */
  productId?: number
  matrixTaskAccountList?: MatrixTaskAccount[]

  sourceVideoParseStatus?: SourceParseStatus
  /** 1: no text was found that a source could be split by; by its picture it can. */
  splitResult?: number
  /** Why a file, or a link, could not be taken apart. */
  sourceVideoParseErrorInfo?: string
  sourceVideoLinkErrorInfo?: string
  /** What was said of the source where it was published, and the same for all accounts in the member's language. */
  sourceVideoTitle?: string
  sourceVideoText?: string
  sourceVideoTitleTranslate?: string
  sourceVideoTranslate?: string

  matrixTaskShotList?: MatrixTaskShot[]
  shotType?: ShotType
  /** What is to become of the source, at most 360 characters. */
  replaceDesc?: string
  useMusic?: MusicUse
  /** The member's own music, by its address. */
  userUploadBackgroundMusic?: string
  /** 1: the voice of the source goes on speaking. */
  useSourceVideoTimbre?: number
  /** True once the shots have all that they need. */
  checkUploadTime?: boolean

  /** One voice, or several joined by ",". */
  timbreIds?: number | string
  /** The names of those from the library, joined by ",". */
  chooseTimbreName?: string
  /** 1: the videos show a figure. */
  usePeople?: number
  /** Empty beside a video of the member's own. */
  peopleId?: number | ''
  /** What lies behind it on the canvas. */
  videoBackUrl?: string

  /** How its videos are published; `configType` as in `MatrixPublishSettings`. */
  configStatus?: (typeof ConfigStatus)[keyof typeof ConfigStatus]
  coverPicConfig?: CoverPicConfig | ''
  coverPic?: string
  configCoverPic?: string
  configType?: number
  publishTarget?: PublishTarget
  publishTimeConfig?: PublishTimeConfig
}

/** The server's `step`. The later bar of steps numbers its pages anew: 4 shots, 5 figure, 6 materials. */
export const LearningMatrixStep = {
  goods: 1,
  accounts: 2,
  source: 3,
  voice: 4,
  materials: 5,
  order: 6,
} as const
export type LearningMatrixStep = (typeof LearningMatrixStep)[keyof typeof LearningMatrixStep]

/** What the member hands in, and how it is taken apart. */
export interface MatrixSource {
  sourceVideoType?: SourceVideoType
  sourceVideoUrl?: string
  sourceVideoCoverPic?: string
  sourceVideoName?: string
  /** Its length in seconds, as shown, and as the server measured it. */
  sourceVideoNumberTime?: number
  sourceVideoFormatTime?: string
  sourceVideoRealTime?: number
  sourceVideoLink?: string
  splitText?: string
  /** Seconds that the text is to last. Such numbers are texts, in which "0" leaves it to the server. */
  splitTime?: string
  expertShotCount?: string
  sourceVideoLanguage?: SourceLanguage
  shotSplitConfig?: ShotSplitConfig
}

export const SourceVideoType = { file: 1, link: 2, text: 3 } as const
export type SourceVideoType = (typeof SourceVideoType)[keyof typeof SourceVideoType]

/** 1: Chinese, its dialects or English. */
export const SourceLanguage = { common: 1, other: 2 } as const
export type SourceLanguage = (typeof SourceLanguage)[keyof typeof SourceLanguage]

export const ShotSplitConfig = { byPicture: 1, byText: 2 } as const
export type ShotSplitConfig = (typeof ShotSplitConfig)[keyof typeof ShotSplitConfig]

/** Pictures that take the place of a product or a person of the source, with what the member says of them. */
interface MatrixRedraw {
  sceneType?: RedrawSceneType | `${RedrawSceneType}`
  exampleProductImg?: string
  examplePrompt?: string
  examplePeopleImg?: string
  examplePeoplePrompt?: string
}

/** 1: something else in the same shape, 2: the same idea, 3: the same story filmed anew. */
export const RedrawSceneType = { shape: 1, idea: 2, story: 3 } as const
export type RedrawSceneType = (typeof RedrawSceneType)[keyof typeof RedrawSceneType]

/** Has the server take a source apart, and redraw its pictures where there is a `sceneType`. */
export interface SourceParseRequest extends MatrixSource, MatrixRedraw {
  id: number
  step: typeof LearningMatrixStep.source
  sourceVideoType: SourceVideoType
}

export const SourceParseStatus = { waiting: 1, parsing: 2, parsed: 3, failed: 4 } as const
export type SourceParseStatus = (typeof SourceParseStatus)[keyof typeof SourceParseStatus]

/** Percent, also as a text; -1: it has failed. */
export type ParseProgress = number | string

/** 1: the music of the source, 2: the member's own, 3: none. */
export const MusicUse = { source: 1, own: 2, none: 3 } as const
export type MusicUse = (typeof MusicUse)[keyof typeof MusicUse]

/** A part of the source, and what takes its place. */
export interface MatrixTaskShot {
  id: number
  matrixTaskId?: number
  shotIndex?: number
  shotTitle?: string
  shotType?: ShotType
  /** 1: the member has chosen elements or their picture. */
  isUpdate?: number
  /** Seconds of own videos that it takes. */
  minUploadTotalTime?: number
  /** Seconds of those that it has, as the app adds them up. */
  alreadyMinUploadTotalTime?: number
  /** The server counts it as done. */
  completed?: boolean
  /** 1: the lips follow the new voice. */
  startAiPeople?: number
  /** 1: it keeps the sound of the source, and no line is spoken. */
  useSourceAudio?: number
  /** Its cut of the source, with its length as in `MatrixSource`. */
  shotVideoUrl?: string
  coverPic?: string
  shotVideoNumberTime?: number
  shotVideoFormatTime?: string
  shotVideoRealTime?: number
  videoSize?: number
  replaceElementConfigList?: ReplaceElementFrame[]
  /** The picture of what takes the place of the marked elements. */
  replaceImg?: string
  matrixTaskShotMaterialList?: MatrixShotMaterial[]
  matrixTaskShotTextList?: MatrixShotText[]
  waitConfirmPicList?: RedrawPicture[]
}

/** The member's own videos replace the shot, or a picture replaces elements in it. */
export const ShotType = { footage: 1, element: 2 } as const
export type ShotType = (typeof ShotType)[keyof typeof ShotType]

/** An own video in a shot. Of some only the address is known at first. */
export interface MatrixShotMaterial {
  userUploadVideoUrl?: string
  coverPic?: string
  /** Seconds, also as a text. */
  userUploadVideoNumberTime?: number | string
  /** As shown, and as the server measured it. */
  userUploadVideoFormatTime?: string
  userUploadVideoRealTime?: number | string
}

/** A frame of a shot with the elements that the member has marked in it. */
export interface ReplaceElementFrame {
  coverPic: string
  /** The surface on which the markers lie, in pixels. */
  canvasWidth: number
  canvasHeight: number
  /** The number of the frame, from 0. */
  extractFrame: number
  markers: { x: number; y: number }[]
}

/** What is said in a shot for one account: the line of the source, its translation, and what AI made of that. */
export interface MatrixShotText {
  id: number
  platform?: string
  nickName?: string
  siteName?: string
  accountLanguageName?: string
  avatar?: string
  initText?: string
  /** As the server first had them, and as they are now. */
  initTranslateText?: string
  userTranslateText?: string
  initAiTranslateText?: string
  userAiTranslateText?: string
  /** In the summary of a task. */
  matrixAccountInfo?: Pick<MatrixAccountSetting, 'platform' | 'nickName' | 'siteName' | 'lastLanguageName'>
}

/** A frame of the source, and what AI has drawn after it; empty or the same where it has drawn nothing new. */
export interface RedrawPicture {
  realPic?: string
  replacePic?: string
}

/** Has one picture of a shot drawn anew; answers with its address. */
export interface ShotRegenerateRequest {
  /** Of the shot. */
  id: number
  matrixTaskId: number
  /** Its place among the pictures of that shot, from 0. */
  reGeneratorIndex: number
  /** At most 500 characters. */
  resubmitPrompt: string
}

/** Has the AI's version of a line written anew, after a translation that the member has changed. */
export interface RewriteLineRequest {
  /** Of the `MatrixShotText`. */
  id: number
  initTranslateText: string
}

/** Whether members can give a shot the picture of a person, and what they are told where they can't. */
export interface FaceUpload {
  first?: boolean
  second?: string
}

/** An account of the task, with what AI writes of its video there. */
export interface MatrixTaskAccount extends MatrixAccountSetting {
  accountAvatar?: string
  videoNameAiText?: string
  videoDescAiText?: string
}

/** Has those texts of all accounts written anew; they come in the order of the accounts. */
export interface RewriteDescRequest {
  id: number
  videoName: string
  videoDesc: string
}

/** What is said of the videos where they are published. */
export interface MatrixTextsRequest extends Pick<
  MatrixTask,
  'sourceVideoTitleTranslate' | 'sourceVideoTranslate'
> {
  id: number
  matrixTaskAccountList: MatrixTaskAccount[]
}

/** A task that was submitted, to be read and followed. */
export interface LearningSummary extends MatrixTask, MatrixTaskFacts {
  matrixTaskAccountList: MatrixTaskResult[]
  musicTitle?: string
  /** Those of its first shot with marked elements. */
  replaceElementConfigList?: ReplaceElementFrame[]
  replaceImg?: string
  submitTime?: string
  generatorTime?: string
  /** The number of the work, for whoever asks the support. */
  taskId?: string
}

/** The video for one account, as it is being made. */
export interface MatrixTaskResult extends MatrixTaskAccount {
  status?: MatrixVideoStatus | `${MatrixVideoStatus}`
  /** Percent; -1: it has failed. */
  rate?: number
  videoFinalUrl?: string
  coverPic?: string
  title?: string
  shortVideoDesc?: string
  showPublishButton?: boolean
}

export interface MatrixTaskProgress {
  status?: MatrixVideoStatus | `${MatrixVideoStatus}`
  /** Percent. */
  progress?: number
}

/** Has the videos of a task published. Its accounts are sent as they were loaded, with what was chosen for each. */
export interface LearningPublishRequest extends MatrixPublishSettings {
  /** The member's own cover. */
  configCoverPic?: string
  matrixTaskAccountList: (Omit<MatrixTaskAccount, 'publishTimeConfig'> & MatrixAccountEntry)[]
}

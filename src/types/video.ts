/** How a digital video, or the pages for one made by AI, came to be. Videos of the classic wizard have none of these. */
export const VideoSource = {
  generation: 4,
  textToVideo: 5,
  imageToVideo: 6,
  driving: 7,
  stitching: 8,
  imagesAndText: 9,
  replacement: 10,
} as const
export type VideoSource = (typeof VideoSource)[keyof typeof VideoSource]

export const VideoStatus = { making: 0, generating: 1, generated: 2, failed: 3, unpaid: 4 } as const
export type VideoStatus = (typeof VideoStatus)[keyof typeof VideoStatus]

/** Where a figure or a voice comes from. */
export const MakingType = { own: 0, library: 1 } as const
export type MakingType = (typeof MakingType)[keyof typeof MakingType]

/**
 * What is being made, which tells the steps towards it: a classic digital video, which shows the member's own footage or a
 * digital figure; a mix-cut task; a learning matrix, or the shots of one.
 */
export const VideoType = { footage: 0, figure: 1, mixCut: 2, learningMatrix: 3, shots: 4 } as const

/** 9:16 and 16:9. */
export const VideoSize = { portrait: 1, landscape: 2 } as const

/** Stands for "not chosen" in the languages and the music of a record. */
export const NOT_CHOSEN = -1

/** The record that the steps of video creation fill; all but `id` may be missing. */
export interface DigitalVideo {
  id: number
  /** `footage` or `figure`. */
  videoType?: number
  /** 0: the presenter is on camera, 1: not. */
  shotType?: MakingType
  videoSource?: VideoSource
  status?: VideoStatus
  /** The furthest step reached. While `startMixing` is 1, that of dubbing. */
  step?: number
  /** 1: dubbing has begun. */
  startMixing?: number
  title?: string
  /** A `VideoSize`. */
  videoSize?: number

  peopleMaking?: MakingType
  /** The video of the figure, or the member's own. */
  peopleMakingSource?: string
  /** The category that the figure was chosen from; -1: the member's own figures. */
  peopleType?: number
  peopleId?: number
  peopleName?: string
  /** A still of the figure, as it lies on the canvas. */
  peoplePicUrl?: string

  timbreMaking?: MakingType
  /** The member's own recording. */
  timbreMakingSource?: string
  timbreName?: string
  /** The category that the voice was chosen from; -1: own voices, -2: those used lately. */
  timbreType?: number
  timbreId?: number
  languageId?: number
  /** The row of the voice's own languages. */
  timbreLanguageId?: number | ''

  realTextContent?: string
  translateTextContent?: string
  /** 1: written by the member, 2: by AI. */
  textGenType?: number
  /** What the AI was told. */
  prompt?: string
  templateId?: number | ''
  /** A language id, for all its name. */
  promptLanguageName?: number | ''
  appLanguageName?: string
  /** 1: on. */
  enableSubtitle?: number
  bgMusicId?: number

  coverPic?: string
  videoUrl?: string
  /** The dubbed video. */
  mixingUrl?: string
  /** Minutes and seconds, "01:30". */
  videoPlayTime?: string
  videoLanguage?: string

  orderNo?: string
  /** 1: not paid yet. */
  orderStatus?: number
  /** Yuan still to pay, and beans. */
  shouldPrice?: number
  shouldBalancePrice?: number

  /** A video whose sound takes the place of the lines. */
  useCustomerAudio?: string
  firstImg?: string
  lastImg?: string
  videoPrompt?: string
  /** A published video is never made anew: a copy is. */
  published?: number | boolean
  /** These are for lists: its latest release, the file as it was published, and what that has brought. */
  videoPublishId?: number
  publishVideoUrl?: string
  /** Its length, in seconds and as the server measured it. */
  formatNumberTime?: number
  realTime?: number | string
  likeCount?: number
  commentCount?: number
  playCount?: number
  /** Percent; -1: the generation has failed. */
  rate?: number
}

/** The same record as the AI generation pages see it, which save it whole. */
export interface AigcTask extends DigitalVideo {
  /** `id` again, under which the server finds the record. */
  shortVideoId?: number
  /** The number of the work, for whoever asks the support. */
  taskId?: string
  sceneList?: AigcScene[]
  generatorRule?: GeneratorRule
  /** At most two, the oldest first. */
  referencePicList?: string[]

  /** The server first draws pictures for each scene, and the member chooses. */
  needUseImg?: Flag
  /** They are drawn: the server waits for the choice. */
  showStartGeneratorButton?: Flag
  /** The choice is made, and the video begun. */
  startingStatus?: Flag
  showReGeneratorButton?: Flag
  showReEditButton?: Flag

  /** The video before it was dubbed. Times are as shown. */
  noMixingUrl?: string
  noMixingSubmitTime?: string
  noMixingGeneratorTime?: string
  mixingSubmitTime?: string
  mixingGeneratorTime?: string
  languageName?: string
  /** The background music to play. */
  bgMusic?: string

  /** The material to be driven or changed: a video, or for driving also a picture. */
  baseVideoUrl?: string
  /** 1: on. A driven figure either speaks or moves. */
  startDriverPerson?: number
  startDriverAction?: number
  /** The video whose movements the figure takes over, and its cover. */
  actionSource?: string
  actionSourcePic?: string
  /** 1: fast lip sync, 0: full. */
  driverRule?: number
  /** What is replaced, by a value of the server's list, and the picture of what takes its place. */
  replaceType?: number
  replaceSource?: string

  /** The filter over a stitched video; -1: none. */
  useFilterId?: number
  useFilterName?: string
  useFilterCoverPic?: string
}

/** The server writes some of its flags as numbers. */
type Flag = boolean | number

/** What an image-to-video is made from. */
export const GeneratorRule = { frames: 1, references: 2 } as const
export type GeneratorRule = (typeof GeneratorRule)[keyof typeof GeneratorRule]

export interface AigcScene {
  id?: number
  /** From 1 on. */
  sceneIndex: number
  /** What is to be seen. */
  sceneInfo?: string
  /** 1: with the sound that `soundEffectDesc` describes. */
  useSoundEffect?: number
  soundEffectDesc?: string

  /** 0 and 1: the server draws its pictures. */
  generatorStatus?: number
  rate?: number
  /** The pictures to choose from, and the chosen one. */
  prePicUrlListVo?: { url: string }[]
  usePic?: string
  /** Its pictures can be drawn anew. */
  showReGenButton?: Flag

  /** Of stitched videos. 1: a video shot. */
  sceneType?: number
  videoUrl?: string
  coverPic?: string
  /** The transition into the next shot; -1: none. */
  transitionCommand?: string
  transitionId?: number
}

/** What AI makes, and of what: the server keeps prompts for each. */
export const PromptKind = {
  textToImage: 1,
  imageToImage: 2,
  textToVideo: 3,
  imageToVideo: 4,
  redrawnShot: 8,
  imagesAndText: 9,
  replacement: 10,
} as const
export type PromptKind = (typeof PromptKind)[keyof typeof PromptKind]

/** A prompt of the server's to begin with. */
export interface ScenePromptTemplate {
  id: number
  title: string
  /** A hint for the member. */
  userTips?: string
  systemPrompt: string
}

/** A filter or a transition of stitched videos. */
export interface AigcParam {
  id: number
  name: string
  /** Shows what it looks like. */
  exampleUrl?: string
  coverPic?: string
}

export const AigcParamType = { filters: 0, transitions: 1 } as const

export const GeneratorType = { textToImage: 1, imageToImage: 2 } as const

export interface AiImageTask {
  id: number
  shortVideoId?: number
  taskId?: string
  title?: string
  coverPic?: string
  generatorType?: number
  prompt?: string
  /** A `VideoSize`. */
  imgSize?: number
  /** At most two, the oldest first. */
  referencePicList?: string[]
  picUrlList?: string[]
  status?: VideoStatus
  /** Percent; -1: it has failed. */
  rate?: number
  /** As shown. */
  submitTime?: string
  generatorTime?: string
}

/** A picture format that the server offers; the first is the default. */
export interface VideoSizeOption {
  value: number
  text: string
}

/** What of a video AI can replace. */
export interface ReplaceTypeOption {
  value: number
  text: string
}

/** The pictures that AI draws for the frames of a video; the server keeps the latest ones of each member. */
export interface FramePictureTask {
  prompt: string
  /** How many are asked for. */
  count: number
  /** An address for each that is made, "running" for one that is not yet. */
  imgUrl: string[]
  /** Percent; 100: all are done. */
  rate?: number
}

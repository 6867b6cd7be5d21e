import type { AigcScene, AigcTask } from '../../src/types/video'
import { VideoSource, VideoStatus } from '../../src/types/video'
import { dubbedVideos } from './dubbedVideos'
import type { Text } from './text'

/** A creation of a member. */
export interface DevVideo {
  id: number
  /** Until the member names it. */
  name: Text
  /** The product shown once it is made; clip and cover have its name in media/clips. */
  product: string
  language?: Text
  /** The server works on it. */
  job?: DevJob
  record: Omit<AigcTask, 'id'>
}

export interface DevJob {
  begun: number
  /** Milliseconds. */
  lasts: number
  /** "sound": a voice for the video that is there; "pictures": those from which the member chooses one for each scene. */
  makes: 'video' | 'sound' | 'pictures'
  /** Only these scenes get pictures, for they had others before. */
  sceneIds?: number[]
}

const { making, generating, generated, failed, unpaid } = VideoStatus
const ENGLISH = { zh: '英语', en: 'English' }
const SPANISH = { zh: '西班牙语', en: 'Spanish' }

type Row = [product: string, zh: string, en: string, record: DevVideo['record'], language?: Text]

const scene = (sceneInfo: string): AigcScene => ({
  sceneIndex: 1,
  sceneInfo,
  useSoundEffect: 0,
  generatorStatus: 2,
})

// prettier-ignore
const rows: Row[] = [
  ['mushroom-lamp', '床头蘑菇灯 30 秒讲解', 'The mushroom lamp in 30 seconds', { videoType: 1, status: generated, step: 7, peopleId: 301, bgMusicId: 803 }, ENGLISH],
  ['candle', '香薰蜡烛：下雨天的仪式感', 'A candle for rainy evenings', { videoType: 1, status: generated, step: 7, peopleId: 305 }, SPANISH],
  ['tumbler', '冰块第二天还在', 'The ice is still there', { videoType: 0, shotType: 0, status: generating, step: 7 }, ENGLISH],
  ['lipstick', '喝完咖啡也不掉色', 'Coffee-proof lipstick', { videoType: 1, status: unpaid, step: 7 }],
  // A draft gets its name at the end.
  ['mini-fan', '', '', { videoType: 1, status: making, step: 1 }],
  ['headphones', '一周深度体验耳机，续航、降噪和佩戴感受都在这一条视频里了', 'One week with these headphones: battery, noise cancelling and how they sit, all in one video', { videoType: 0, shotType: 1, status: generated, step: 7 }],
  ['earbuds', '', '', { videoType: 0, shotType: 1, status: making, step: 1 }],
  ['perfume', '雨后花园', 'A garden after rain', { videoSource: VideoSource.generation, status: generated, startMixing: 0, videoSize: 1, videoPrompt: '傍晚的花园里，雨滴从玫瑰花瓣上滑落，电影质感' }],
  ['earbuds', '晨跑耳机', 'Earbuds for the morning run', { videoSource: VideoSource.generation, status: making, videoPrompt: '' }],
  ['portable-blender', '随身榨汁杯', 'A blender to go', { videoSource: VideoSource.textToVideo, status: generated, startMixing: 1, step: 1 }],
  ['bunny-light', '兔子灯会说话', 'The bunny light talks', { videoSource: VideoSource.driving, status: making, step: 0 }],
  ['candle', '三个镜头拼成一支广告', 'Three shots, one ad', { videoSource: VideoSource.stitching, status: making, step: 0 }],
  ['tumbler', '换一只杯子', 'Another tumbler', { videoSource: VideoSource.replacement, status: failed, rate: -1, showReGeneratorButton: true, replaceType: 2, sceneList: [scene('把桌上的杯子换成粉色保温杯，手不要变')] }],
  ['lipstick', '秋冬新色', 'New shades for autumn', { videoType: 1, status: failed, step: 7 }],
  ['mini-fan', '海边的小风扇', 'A fan at the sea', { videoSource: VideoSource.textToVideo, status: generated, showReGeneratorButton: true, videoSize: 1, taskId: 'T28612043', sceneList: [scene('傍晚的海边，一只白色小风扇在沙滩椅上转动，海浪拍打着礁石，暖色的光，镜头慢慢推近，电影质感')] }],
  ['tumbler', '两张图变一支视频', 'Two pictures, one video', { videoSource: VideoSource.imageToVideo, status: making }],
  ['perfume', '图文生视频', 'A video from pictures and words', { videoSource: VideoSource.imagesAndText, status: making }],
  ['earbuds', '把耳机换成新款', 'New earbuds in an old video', { videoSource: VideoSource.replacement, status: making }],
]

const AN_HOUR = 3_600_000

/** What the demo members have created, newest first. */
export const demoVideos = (base: string): DevVideo[] =>
  [...rows.map(asVideo), ...dubbedVideos(base)].map((video, index) => ({ id: 300 - index, ...video }))

const asVideo = ([product, zh, en, record, language]: Row): Omit<DevVideo, 'id'> => ({
  product,
  name: { zh, en },
  language,
  job: record.status === generating ? { begun: Date.now(), lasts: AN_HOUR, makes: 'video' } : undefined,
  record: { ...record },
})

import { GeneratorType, VideoStatus, type AiImageTask } from '../../src/types/video'
import { DAY, timeText, type Text } from './text'

/** Pictures that AI makes for a member, from one description. */
export interface DevPicture {
  id: number
  /** Until the member names it. */
  name: Text
  /** One of `DRAWN`. */
  shows: string
  /** When the server began to draw. */
  begun?: number
  record: Omit<AiImageTask, 'id'>
}

/** What AI can draw: media/pictures/NAME-1.webp to NAME-4.webp, and the same as NAME-1-wide.webp. */
export const DRAWN = ['perfume', 'sunglasses', 'mushroom-lamp', 'tote-bag', 'serum']

const { textToImage, imageToImage } = GeneratorType

// prettier-ignore
const rows: [shows: string, zh: string, en: string, generatorType: number, prompt: string][] = [
  ['perfume', '雨后花园里的香水', 'Perfume in a garden after rain', textToImage, '雨后的花园，一瓶粉色香水立在石台上，晨光，柔焦'],
  ['sunglasses', '海边的墨镜', 'Sunglasses at the sea', imageToImage, '把墨镜放到海边的沙滩上，阳光强烈，影子清晰'],
  ['mushroom-lamp', '森林里的蘑菇灯', 'A lamp among mushrooms', textToImage, '夜晚的森林里，一盏蘑菇形状的小夜灯在真正的蘑菇中间发着暖光，苔藓上有露水，微距镜头，电影质感'],
  ['tote-bag', '街拍帆布包，阳光从左边照过来，背景虚化', 'A tote bag in the street, with the sun from the left and a soft background', imageToImage, '街拍帆布包，阳光从左边照过来，背景虚化'],
  ['serum', '精华液 白底图', 'Serum on white', imageToImage, '白底，正面，无阴影'],
]

/** What AI has drawn for the demo members, newest first. */
export const demoPictures = (base: string): DevPicture[] =>
  rows.map(([shows, zh, en, generatorType, prompt], index) => {
    const id = 900 - index
    const begun = Date.now() - (index + 1) * DAY
    const reference = `${base}/media/products/${shows}.webp`
    return {
      id,
      name: { zh, en },
      shows,
      begun,
      record: {
        generatorType,
        prompt,
        imgSize: 1,
        referencePicList: generatorType === imageToImage ? [reference] : undefined,
        taskId: `P${id}48210`,
        submitTime: timeText(new Date(begun)),
        status: VideoStatus.generating,
      },
    }
  })

import { GeneratorType, type AiImageTask } from '../../src/types/video'
import type { Text } from './text'

/** A picture that AI makes for a member. */
export interface DevPicture {
  id: number
  /** Until the member names it. */
  name: Text
  /** Of media/products. */
  product?: string
  record: Omit<AiImageTask, 'id'>
}

const { textToImage, imageToImage } = GeneratorType

// prettier-ignore
const rows: [product: string, zh: string, en: string, generatorType: number][] = [
  ['perfume', '雨后花园里的香水', 'Perfume in a garden after rain', textToImage],
  ['sunglasses', '海边的墨镜', 'Sunglasses at the sea', imageToImage],
  ['mushroom-lamp', '森林里的蘑菇灯', 'A lamp among mushrooms', textToImage],
  ['tote-bag', '街拍帆布包，阳光从左边照过来，背景虚化', 'A tote bag in the street, with the sun from the left and a soft background', imageToImage],
  ['serum', '精华液 白底图', 'Serum on white', imageToImage],
]

/** What AI has drawn for the demo members, newest first. */
export const demoPictures = (): DevPicture[] =>
  rows.map(([product, zh, en, generatorType], index) => ({
    id: 900 - index,
    name: { zh, en },
    product,
    record: { generatorType },
  }))

import { readdirSync } from 'node:fs'
import type { DevProduct } from './seed/products'
import type { DevRelease } from './seed/releases'
import type { World } from './world'

/** The clips that show a product, and their covers, have the product's name in media/clips. */
const clips = new Set(readdirSync(`${import.meta.dirname}/media/clips`))

export const clip = (product: string, world: World) =>
  `${world.base}/media/clips/${clips.has(`${product}.mp4`) ? product : 'candle'}.mp4`

export const cover = (product: string, world: World) =>
  clips.has(`${product}.webp`)
    ? `${world.base}/media/clips/${product}.webp`
    : pictureOf({ name: product }, world)

/** The product that the first of these addresses shows, of those that have a clip. */
export const productIn = (addresses: string) =>
  new RegExp(`/(${[...clips].map((file) => file.split('.')[0]).join('|')})[-.]`).exec(addresses)?.[1]

/** The video that was published, or the clip of a release's product. */
export const publishedVideo = ({ product, videoUrl, coverPic }: DevRelease, world: World) => ({
  videoUrl: videoUrl ?? clip(product, world),
  coverPic: coverPic ?? cover(product, world),
})

/** The product alone. */
export const pictureOf = ({ name }: Pick<DevProduct, 'name'>, world: World) =>
  `${world.base}/media/products/${name}.webp`

export const onPlatform = <T extends { platform: string }>(rows: T[], platform?: string | null) =>
  rows.filter((row) => !platform || row.platform === platform)

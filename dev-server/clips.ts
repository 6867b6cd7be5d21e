import { readdirSync } from 'node:fs'
import type { DevProduct } from './seed/products'
import type { World } from './world'

/** The clips that show a product, and their covers, have the product's name in media/clips. */
const clips = new Set(readdirSync(`${import.meta.dirname}/media/clips`))

export const clip = (product: string, world: World) =>
  `${world.base}/media/clips/${clips.has(`${product}.mp4`) ? product : 'candle'}.mp4`

export const cover = (product: string, world: World) =>
  clips.has(`${product}.webp`)
    ? `${world.base}/media/clips/${product}.webp`
    : pictureOf({ name: product }, world)

/** A product of which one of these addresses shows a picture, if there is a clip of it. */
export function productIn(record: object): string | undefined {
  const addresses = JSON.stringify(record)
  const products = [...clips].map((file) => file.split('.')[0]!)
  return products.find((name) => addresses.includes(`/${name}`))
}

/** The product alone. */
export const pictureOf = ({ name }: Pick<DevProduct, 'name'>, world: World) =>
  `${world.base}/media/products/${name}.webp`

export const onPlatform = <T extends { platform: string }>(rows: T[], platform?: string | null) =>
  rows.filter((row) => !platform || row.platform === platform)

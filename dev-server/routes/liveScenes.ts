/*
 * Supplies what a live scene is built from: the member's products that fit an account, translated
 * texts, and talent videos with the words spoken in them. Talent videos are made up from the
 * seeded sale videos for each product. Their ids carry the place in that seed, so the text route
 * finds the words again without storing anything.
 */
import type { Hono } from 'hono'
import { sleep } from '../../src/platform/sleep'
import { clip, cover } from '../clips'
import { ok, page, Refusal } from '../reply'
import { translate } from '../seed/aiTexts'
import { products } from '../seed/products'
import { saleVideos } from '../seed/saleVideos'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'
import { findSorted, productRow, type OwnListRequest } from './products'

interface TalentRequest {
  pageNum?: number
  pageSize?: number
  productId: number | string
}

/** What the scenes of a live are made of. */
export function liveSceneRoutes(app: Hono, world: World): void {
  app.post('/live/control/product/list', async (c) => {
    const member = signedIn(c, world)
    // The account id is split off, so that findSorted gets only the search and sorting fields.
    const { shortVideoAccountId, ...request } = await c.req.json<
      OwnListRequest & { shortVideoAccountId: number }
    >()
    const account = member.accounts.find(({ id }) => id === Number(shortVideoAccountId))
    if (!account) throw new Refusal('账号不存在', 'There is no such account')
    // A product has to be in the member's selection and also be sold on the platform of the
    // account.
    const found = findSorted(request).filter(
      ({ id, platforms }) => member.selection.has(id) && platforms.includes(account.platform),
    )
    return ok(
      c,
      found.map((product) => ({ ...productRow(product, member, world), selectFlag: 0 })),
    )
  })

  app.post('/digital/video/translate', async (c) => {
    signedIn(c, world)
    const { languageId, text } = await c.req.json<{ languageId: number | string; text: string }>()
    await sleep(20 * world.pace)
    return ok(c, translate(text, languageId))
  })

  app.post('/live/control/shortVideoLive/list', async (c) => {
    signedIn(c, world)
    const request = await c.req.json<TalentRequest>()
    const found = talentVideos(request.productId, world)
    const { pageNum = 1, pageSize = 10 } = request
    // Part of a page counts as a page: 23 videos at 10 a page give 3 pages.
    return ok(c, { pageNum, pages: Math.ceil(found.length / pageSize), data: page(found, request) })
  })

  app.post('/member/video/liveList', async (c) => {
    signedIn(c, world)
    const { productId } = await c.req.json<TalentRequest>()
    return ok(c, talentVideos(productId, world).slice(0, 3))
  })

  /** What a talent says in such a video. */
  app.post('/live/control/text/getMemberLanguageText/:shortVideoId', (c) => {
    const member = signedIn(c, world)
    // Undoes the id made in talentVideos: 1203 is product 12 and place 3. This holds while there
    // are at most 100 sale videos.
    const video = saleVideos[Number(c.req.param('shortVideoId')) % 100]
    if (!video) throw new Refusal('视频不存在', 'There is no such video')
    return ok(c, inLanguageOf(member, video.desc))
  })
}

/** Those that show the product come first. Nobody has filmed the latest products yet. */
function talentVideos(productId: number | string, world: World) {
  const product = products.find(({ id }) => id === Number(productId))
  // An unknown product has no videos either, and one counts as latest while fewer than 2000 were
  // sold.
  if (!product || product.sold < 2000) return []
  const shows = (index: number) => Number(saleVideos[index]!.product === product.name)
  // Places are sorted instead of videos, because the id needs the place in the seed. The sort is
  // stable: if only the video at place 1 shows the product, places 0, 1, 2 become 1, 0, 2. The
  // first map makes a new array, so the shared seed keeps its order.
  return saleVideos
    .map((_, index) => index)
    .sort((a, b) => shows(b) - shows(a))
    .map((index) => ({
      shortVideoId: product.id * 100 + index,
      shortVideoUrl: clip(saleVideos[index]!.product, world),
      shortVideoCoverPic: cover(saleVideos[index]!.product, world),
    }))
}

import type { Hono } from 'hono'
import { SalesMode, type ProductDetail, type SalesModeEntry, type SkuDetail } from '../../src/types/product'
import { ok } from '../reply'
import { SITES } from '../seed/accounts'
import { dealersOf } from '../seed/dealers'
import type { DevMember } from '../seed/members'
import { CATEGORIES, PARAMETERS, picturesOf, SAMPLE_CURRENCY } from '../seed/productDetails'
import { products, type DevProduct } from '../seed/products'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'
import { notOffered, productRow, skus } from './products'
import { mounted } from './publishInformation'

/** One product in full, and its variants as samples. */
export function productDetailRoutes(app: Hono, world: World): void {
  app.post('/member/product/productDetails', async (c) => {
    const member = signedIn(c, world)
    const { productId, shortAccountId } = await c.req.json<{ productId: unknown; shortAccountId?: unknown }>()
    const product = find(productId)
    const account = member.accounts.find(({ id }) => id === Number(shortAccountId))
    const { title, minRetailPrice, maxRetailPrice, minProfit, maxProfit } = productRow(product, member, world)
    const address = (picture: string) => `${world.base}/media/${picture}.webp`
    const detail: ProductDetail = {
      productId: product.id,
      title,
      minRetailPrice,
      maxRetailPrice,
      minProfit,
      maxProfit,
      topImageUrl: picturesOf(product).map(address),
      detailsImageUrl: picturesOf(product, '-wide').map(address),
      publishProduct: account && mounted(product, account, member),
      productCategoryList: modesOf(product, member),
      productParameterInfoVOList: PARAMETERS.map(({ name, of }) => ({
        paramName: inLanguageOf(member, name),
        paramValue: inLanguageOf(member, of(product)),
      })),
      saleShopInfos: dealersOf(product).map(({ name, shops }) => ({
        dealerName: inLanguageOf(member, name),
        shopName: shops.map((shop) => inLanguageOf(member, shop)),
      })),
      showJoinButton: !member.selection.has(product.id),
    }
    return ok(c, detail)
  })

  app.get('/member/product/dealerSelectionDetail/:id', (c) => {
    const member = signedIn(c, world)
    return ok(c, { skuDetailVOList: samplesOf(find(c.req.param('id')), member, world) })
  })
}

/** A sample costs in yuan what buyers pay in their currency. */
export function samplesOf(product: DevProduct, member: DevMember, world: World): SkuDetail[] {
  return skus(product, member, world).map(({ skuDesc = '', marketPrice = 0, imageUrl }, index) => ({
    skuDesc,
    marketPrice,
    imageUrl,
    skuId: product.id * 10 + index,
    currency: SAMPLE_CURRENCY,
  }))
}

function find(productId: unknown): DevProduct {
  const product = products.find(({ id }) => id === Number(productId))
  if (!product) throw notOffered()
  return product
}

/** Products that sell on TikTok do so in its showcase too. */
function modesOf({ name, platforms }: DevProduct, member: DevMember): SalesModeEntry[] {
  const [one = '', two = '', three = ''] = CATEGORIES[name]?.map((level) => inLanguageOf(member, level)) ?? []
  const category = { productCategoryOne: one, productCategoryTwo: two, productCategoryThree: three }
  const link: SalesModeEntry = { categoryType: SalesMode.link, productCategorys: one ? [category] : [] }
  if (!platforms.includes('tiktok')) return [link]
  const sites = [SITES.US, SITES.UK].map((site) => inLanguageOf(member, site))
  return [{ categoryType: SalesMode.showcase, sites }, link]
}

import type { Context, Hono } from 'hono'
import type { ProductItem, ProductSku } from '../../src/types/product'
import { pictureOf } from '../clips'
import { ok, page, Refusal } from '../reply'
import type { DevMember } from '../seed/members'
import { dealersOf } from '../seed/dealers'
import { COLOURS, products, type DevProduct } from '../seed/products'
import { cents, variantPrice } from '../seed/sales'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

interface ListRequest {
  pageNum?: number
  pageSize?: number
  platform?: string | null
  searchKeyword?: string
}

export interface OwnListRequest {
  pageNum?: number
  pageSize?: number
  searchKey?: string
  /** 1: by sales or by commission, the highest first. */
  saleSort?: number
  profitSort?: number
  /** Names the one column that counts. */
  sortType?: number
}

interface HallRequest extends OwnListRequest {
  /** Only what these sellers offer; all of them when there are none. */
  dealerIds?: number[]
}

const BY_PROFIT = 1

const bySales = (a: DevProduct, b: DevProduct) => b.sold - a.sold
const byProfit = (a: DevProduct, b: DevProduct) => topProfit(b) - topProfit(a)

export function productRoutes(app: Hono, world: World): void {
  const rowsFor = (member: DevMember, list: DevProduct[]) => list.map((p) => productRow(p, member, world))

  const top = (order: typeof bySales) => async (c: Context) => {
    const member = signedIn(c, world)
    const { platform } = await c.req.json<ListRequest>()
    return ok(c, rowsFor(member, find({ platform }).sort(order).slice(0, 6)))
  }
  app.post('/member/index/hotSaleTop', top(bySales))
  app.post('/member/index/highProfitTop', top(byProfit))

  const list = (order: typeof bySales) => async (c: Context) => {
    const member = signedIn(c, world)
    const request = await c.req.json<ListRequest>()
    const found = find(request).sort(order)
    return ok(c, rowsFor(member, page(found, request)), found.length)
  }
  app.post('/member/product/hotSale', list(bySales))
  app.post('/member/product/highProfit', list(byProfit))

  /** The member's own products; here the mark means that no account can sell the product. */
  const own = (isMarked: boolean) => async (c: Context) => {
    const member = signedIn(c, world)
    const request = await c.req.json<OwnListRequest>()
    const found = findSorted(request).filter((p) => member.selection.has(p.id))
    const rows = page(found, request).map((product) => {
      const containsAccount = canSell(member, product)
      const selectFlag = isMarked && !containsAccount ? 1 : 0
      return { ...productRow(product, member, world), selectFlag, containsAccount }
    })
    return ok(c, rows, found.length)
  }
  app.post('/member/product/myList', own(false))
  app.post('/matrix/task/product/myList', own(true))
  app.post('/member/product/myListPublish', own(true))

  /** What sellers offer, a product once for each of them. */
  app.post('/member/product/myCommonProductList', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<HallRequest>()
    const { dealerIds = [] } = request
    const offers = findSorted(request).flatMap((product) =>
      dealersOf(product)
        .filter(({ id }) => !dealerIds.length || dealerIds.includes(id))
        .map(({ id }) => ({ product, dealerId: id })),
    )
    const rows = page(offers, request).map(({ product, dealerId }) => ({
      ...productRow(product, member, world),
      dealerId,
    }))
    return ok(c, rows, offers.length)
  })

  app.post('/member/product/addSelect', async (c) => {
    const { selection } = signedIn(c, world)
    const { productIds } = await c.req.json<{ productIds: number[] }>()
    if (!productIds.length || !productIds.every((id) => products.some((p) => p.id === id))) throw notOffered()
    for (const id of productIds) selection.add(id)
    return ok(c)
  })

  app.post('/member/product/addSelect/v1', async (c) => {
    const { selection } = signedIn(c, world)
    const { selectProducts } = await c.req.json<{ selectProducts: ProductOffer[] }>()
    const isOffered = ({ productId, dealerId }: ProductOffer) =>
      products.some((p) => p.id === productId && dealersOf(p).some(({ id }) => id === dealerId))
    if (!selectProducts.length || !selectProducts.every(isOffered)) throw notOffered()
    for (const { productId } of selectProducts) selection.add(productId)
    return ok(c)
  })

  app.post('/member/product/selectCommission', async (c) => {
    const member = signedIn(c, world)
    const { productId } = await c.req.json<{ productId: number | string }>()
    const product = products.find((p) => p.id === Number(productId))
    if (!product) throw notOffered()
    return ok(c, skus(product, member, world))
  })
}

type ProductOffer = Pick<ProductItem, 'productId' | 'dealerId'>

export const notOffered = () => new Refusal('商品已下架', 'The product is no longer offered')

const canSell = ({ accounts }: DevMember, { platforms }: DevProduct) =>
  accounts.some(({ platform, accountStatus }) => accountStatus === 1 && platforms.includes(platform))

function find({ platform, searchKeyword = '' }: ListRequest): DevProduct[] {
  const words = searchKeyword.trim().toLowerCase()
  return products.filter(
    (p) =>
      (!platform || p.platforms.includes(platform)) &&
      [p.title.zh, p.title.en, p.code].some((text) => text.toLowerCase().includes(words)),
  )
}

export function findSorted({ searchKey, saleSort, profitSort, sortType }: OwnListRequest): DevProduct[] {
  const found = find({ searchKeyword: searchKey })
  if (saleSort === 1 && sortType !== BY_PROFIT) found.sort(bySales)
  if (profitSort === 1 || sortType === BY_PROFIT) found.sort(byProfit)
  return found
}

export function productRow(product: DevProduct, member: DevMember, world: World): ProductItem {
  const [from, to] = product.price
  const amount = (n: number) => product.currency + n.toFixed(2)
  return {
    productId: product.id,
    dealerId: product.dealerId,
    title: inLanguageOf(member, product.title),
    imageUrl: pictureOf(product, world),
    productCode: product.code,
    minRetailPrice: amount(from),
    maxRetailPrice: amount(to),
    minProfit: amount(from * product.commission),
    maxProfit: amount(topProfit(product)),
    profit: cents(topProfit(product)),
    selectFlag: member.selection.has(product.id) ? 1 : 0,
    accumulatedSalesNum: product.sold,
  }
}

/** One for each colour. */
export function skus(product: DevProduct, member: DevMember, world: World): ProductSku[] {
  return product.colours.map((colour, i) => {
    const price = variantPrice(product, i)
    return {
      imageUrl: pictureOf(product, world),
      skuDesc: inLanguageOf(member, COLOURS[colour]),
      retailPriceSymbol: product.currency,
      marketPrice: price,
      profit: cents(price * product.commission),
    }
  })
}

const topProfit = (product: DevProduct) => product.price[1] * product.commission

/*
 * Works out what a release has sold, from the member's own sales, and shapes it for the sales
 * page. ordersOf chooses the sales, figuresOf adds them up, and salesOf puts the product and one
 * row per order beside the totals. Nothing is stored, so each call reflects the sales as they
 * stand.
 */
import { OrderStatus } from '../src/types/sale'
import type { SaleOrder, VideoPublishSellDetail } from '../src/types/videoPublish'
import { pictureOf } from './clips'
import type { DevMember } from './seed/members'
import type { DevProduct } from './seed/products'
import { soldBy, type DevRelease } from './seed/releases'
import { cents, earnedOf, isSold, statusOf, totalOf, yuanOf, type DevSale } from './seed/sales'
import { inLanguageOf, type Text } from './seed/text'
import type { World } from './world'

/** All that a release has brought, or only through one of its publications: they take turns. */
function ordersOf({ id, publications }: DevRelease, { sales }: DevMember, publicationId?: number): DevSale[] {
  // Filtering comes before the turns are dealt, since a turn is a position among the sold orders
  // of this release. A sale inserted ahead of others in member.sales shifts the later ones to
  // another publication.
  const orders = sales.filter((sale) => sale.release === id && isSold(sale))
  const turn = publications.findIndex((one) => one.id === publicationId)
  // With 3 publications and 7 orders the first gets positions 0, 3 and 6, the others two each, so
  // the parts add up to the whole. An id that is not among the publications gives turn -1, which
  // no position equals, hence an empty list.
  return publicationId ? orders.filter((_, index) => index % publications.length === turn) : orders
}

const piecesOf = ({ lines }: DevSale) => lines.reduce((sum, { quantity }) => sum + quantity, 0)

const sumOf = (orders: DevSale[], amount: (sale: DevSale) => number) =>
  cents(orders.reduce((sum, order) => sum + amount(order), 0))

/** What the member has sold, in all or through some of the releases. */
export const figuresOf = (orders: DevSale[]) => ({
  orderCount: orders.length,
  saleCount: sumOf(orders, piecesOf),
  saleAmount: sumOf(orders, (sale) => totalOf(sale) * yuanOf(sale)),
  profit: sumOf(orders, earnedOf),
})

export const soldThrough = (release: DevRelease, member: DevMember, publicationId?: number) =>
  figuresOf(ordersOf(release, member, publicationId))

/**
 * Partial on purpose of lookup: a status without an entry yields undefined, and orderRow then
 * leaves orderStatus undefined.
 */
const STATES: Partial<Record<OrderStatus, Text>> = {
  [OrderStatus.awaitingShipment]: { zh: '待发货', en: 'To be shipped' },
  [OrderStatus.shipped]: { zh: '已发货', en: 'Shipped' },
  [OrderStatus.completed]: { zh: '已完成', en: 'Completed' },
}
const REFUNDED = { zh: '已退款', en: 'Refunded' }

function orderRow(sale: DevSale, member: DevMember): SaleOrder {
  // A return outranks the status, so a completed order that came back reads as refunded.
  const state = sale.return ? REFUNDED : STATES[statusOf(sale)]
  return {
    orderNo: sale.orderNo,
    orderPrice: `${sale.lines[0]?.product.currency}${totalOf(sale).toFixed(2)}`,
    orderStatus: state && inLanguageOf(member, state),
    profit: earnedOf(sale),
  }
}

/** The product of a release, as its platforms show it. */
export const onSale = (product: DevProduct, member: DevMember, world: World) => ({
  title: inLanguageOf(member, product.title),
  imageUrl: pictureOf(product, world),
  ecProductCode: `17299${product.id}00418`,
})

export function salesOf(
  release: DevRelease,
  member: DevMember,
  world: World,
  publicationId?: number,
): VideoPublishSellDetail {
  // Totals, returned pieces and rows all come from this one list, which keeps them consistent.
  // Returned pieces stay in the sales number: orders of 3 and 2 pieces, the second returned, show
  // 5 sold and 2 returned.
  const orders = ordersOf(release, member, publicationId)
  const figures = figuresOf(orders)
  const product = soldBy(release)
  // Without a product there is nothing to describe, and the reply holds the bare figures.
  if (!product) return figures
  return {
    ...figures,
    videoPublishProductSellDetail: {
      ...onSale(product, member, world),
      platform: release.publications[0]?.platform,
      marketPriceCurrency: product.currency,
      marketPrice: product.price[0],
      accumulatedSalesNum: figures.saleCount,
      returnQuantity: sumOf(orders, (sale) => (sale.return ? piecesOf(sale) : 0)),
    },
    videoPublishSellKpiDetail: [{ saleOrderList: orders.map((sale) => orderRow(sale, member)) }],
  }
}

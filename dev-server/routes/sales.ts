/*
 * Lists and details the member's sales, samples and returns, all computed from DevSale objects
 * when they are asked for. Status, currency, total, tracking and the like are derived on each
 * request, so a parcel moves on as time passes without anything being written. originOf and
 * linesOf build the parts that several replies have in common, and currencyOf and isShipped keep
 * them in agreement. A return has no list of its own: it hangs on its sale and is found through
 * it.
 */
import type { Hono } from 'hono'
import {
  OrderStatus,
  OWN_ORDERS,
  type AfterSaleDetail,
  type AfterSaleOrder,
  type OrderLine,
  type SalesOrder,
  type SalesOrderDetail,
  type SampleOrder,
  type TrackingEvent,
  type TrackingRecord,
} from '../../src/types/sale'
import { pictureOf } from '../clips'
import { ok, page, Refusal } from '../reply'
import type { DevMember } from '../seed/members'
import { SAMPLE_CURRENCY } from '../seed/productDetails'
import { COLOURS } from '../seed/products'
import { earnedOf, shippedAt, statusOf, totalOf, type DevSale } from '../seed/sales'
import { DAY, inLanguageOf, timeText, type Text } from '../seed/text'
import { signedIn, type World } from '../world'

interface ListRequest {
  pageNum?: number
  pageSize?: number
  /** "1": the member's samples, else the orders that buyers placed. */
  isSample: '0' | '1'
  orderStatus?: string | null
  orderNo?: string
  /** Joined by ",". */
  orderNoList?: string
}

/** The orders of buyers, what they send back, and the member's own samples. */
export function saleRoutes(app: Hono, world: World): void {
  app.post('/ecOrder/myOrderList', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<ListRequest>()
    const { isSample, orderStatus, orderNo = '', orderNoList } = request
    // Without a list this stays undefined and the filter below lets all numbers through. With one,
    // a number has to match an entry exactly, unlike orderNo, which may be a part of the number in
    // either case.
    const named = orderNoList?.split(',')
    const found = (isSample === '1' ? member.samples : member.sales).filter(
      (sale) =>
        (!orderStatus || statusOf(sale) === orderStatus) &&
        sale.orderNo.toLowerCase().includes(orderNo.trim().toLowerCase()) &&
        (!named || named.includes(sale.orderNo)),
    )
    // Depends on the same flag as the list above, so that samples get sample rows and sales get
    // sale rows. The total sent below counts all matches, not just the page.
    const rowOf = isSample === '1' ? sampleRow : saleRow
    return ok(
      c,
      page(found, request).map((sale) => rowOf(sale, member, world)),
      found.length,
    )
  })

  app.get('/ecOrder/detail', (c) => {
    const member = signedIn(c, world)
    // Both kinds of order open through this route, so both lists are searched, sales first.
    const sale = [...member.sales, ...member.samples].find(
      ({ orderNo }) => orderNo === c.req.query('orderNo'),
    )
    if (!sale) throw new Refusal('订单不存在', 'There is no such order')
    const { paid, ended } = sale
    // Paid more than 36 hours ago and not ended. It counts only while the order is unshipped,
    // since isShipped is asked first below: paid 40 hours ago and still unshipped gives '2', and
    // shipped gives '1' however long ago it was paid.
    const isOverdue = paid !== undefined && !ended && Date.now() - paid > 1.5 * DAY
    const detail: SalesOrderDetail = {
      ...originOf(sale),
      orderStatus: statusOf(sale),
      orderShipStatus: isShipped(sale) ? '1' : isOverdue ? '2' : '0',
      totalPriceCurrency: currencyOf(sale),
      orderDetails: linesOf(sale, member, world),
      trackingJsonData: trackingOf(sale, member),
    }
    return ok(c, detail)
  })

  app.post('/ecOrder/afterSaleList', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<{ pageNum?: number; pageSize?: number; asNo?: string }>()
    // Without a number to look for, the words are empty and match each return.
    const words = request.asNo?.trim().toLowerCase() ?? ''
    const rows = member.sales.flatMap((sale): AfterSaleOrder[] => {
      // Sorts out two cases at once: a sale without a return yields undefined here, and one whose
      // number does not contain the words yields false. Both add no row.
      if (!sale.return?.asNo.toLowerCase().includes(words)) return []
      const { asNo, warehousingType, at } = sale.return
      const { orderNo, orderSource, buyerFullname, totalPrice } = originOf(sale)
      return [
        {
          asNo,
          orderNo,
          warehousingType,
          orderStatus: statusOf(sale),
          orderSource,
          buyerFullname,
          totalPriceCurrency: currencyOf(sale),
          totalPrice,
          createTime: timeText(new Date(at)),
        },
      ]
    })
    return ok(c, page(rows, request), rows.length)
  })

  app.get('/ecOrder/afterSaleDetail', (c) => {
    const member = signedIn(c, world)
    // The check for a return comes first because a request without asNo would otherwise compare
    // undefined with undefined and pick a sale that has no return.
    const sale = member.sales.find((one) => one.return && one.return.asNo === c.req.query('asNo'))
    if (!sale?.return) throw new Refusal('售后单不存在', 'There is no such after-sales order')
    const { asNo, warehousingType, at } = sale.return
    const detail: AfterSaleDetail = {
      ...originOf(sale),
      asNo,
      warehousingType,
      createTime: timeText(new Date(at)),
      afterSaleDetails: linesOf(sale, member, world),
    }
    return ok(c, detail)
  })
}

/**
 * A completed order still counts as shipped, so its tracking stays visible. The array is widened
 * to OrderStatus[] because includes() would otherwise accept just the two listed values.
 */
const isShipped = (sale: DevSale) =>
  ([OrderStatus.shipped, OrderStatus.completed] as OrderStatus[]).includes(statusOf(sale))

/** All products of an order are sold in one currency. */
const currencyOf = ({ source, lines }: DevSale) =>
  source === OWN_ORDERS ? SAMPLE_CURRENCY : lines[0]?.product.currency

/**
 * Is called with the world as a third argument, like sampleRow, and ignores it.
 */
function saleRow(sale: DevSale, member: DevMember): SalesOrder {
  const { orderNo, orderSource, buyerFullname, totalPrice, createTime } = originOf(sale)
  return {
    orderNo,
    orderStatus: statusOf(sale),
    orderSource,
    buyerFullname,
    totalPriceCurrency: currencyOf(sale),
    totalPrice,
    createTime,
    profit: earnedOf(sale),
    trackingJsonData: trackingOf(sale, member),
  }
}

/**
 * The tracking number is left out until the order has shipped, although it could be computed
 * earlier.
 */
function sampleRow(sale: DevSale, member: DevMember, world: World): SampleOrder {
  return {
    orderNo: sale.orderNo,
    orderStatus: statusOf(sale),
    trackingNo: isShipped(sale) ? trackingNoOf(sale) : undefined,
    orderDetails: linesOf(sale, member, world),
  }
}

/**
 * The fields that lists and details share. The seller is taken from the first line's dealer, and
 * own orders have none. The site follows from the currency sign: '€' gives DE, and a sign outside
 * the table, or no currency, gives undefined.
 */
function originOf(sale: DevSale) {
  const { buyer, source, orderNo, placed, lines } = sale
  return {
    orderNo,
    orderSource: source,
    buyerFullname: buyer.name,
    buyerUserId: buyer.account,
    sellerId: source === OWN_ORDERS ? undefined : `quvimora-${lines[0]?.product.dealerId}`,
    siteCode: { $: 'US', '£': 'GB', '€': 'DE' }[currencyOf(sale) ?? ''],
    createTime: timeText(new Date(placed)),
    totalPrice: totalOf(sale),
    buyerPhone: buyer.phone,
    buyerEmail: buyer.email,
    buyerCountry: buyer.country,
    buyerState: buyer.state,
    buyerCity: buyer.city,
    buyerAddreess: buyer.address,
  }
}

function linesOf(sale: DevSale, member: DevMember, world: World): OrderLine[] {
  const { orderNo, lines } = sale
  const currency = currencyOf(sale)
  // Line ids are the digits of the order number times ten plus the index: the second line of
  // QS70012 gets 700121. This needs two characters before the digits, and keeps ids apart for up
  // to ten lines an order.
  return lines.map(({ product, colour, price, quantity }, i) => ({
    id: Number(orderNo.slice(2)) * 10 + i,
    itemName: inLanguageOf(member, product.title),
    itemUrl: pictureOf(product, world),
    itemPriceCurrency: currency,
    itemPriceCurrencySymbol: currency,
    itemPrice: price,
    qtyOrdered: quantity,
    sku: inLanguageOf(member, COLOURS[colour]),
    itemId: `17${product.id}00${product.dealerId}`,
  }))
}

/**
 * Computed from the order number, so that each reply shows the same one without storing it:
 * QS70012 gives YT2170372CN.
 */
const trackingNoOf = ({ orderNo }: DevSale) => `YT${Number(orderNo.slice(2)) * 31}CN`

/** Days after the parcel has left. */
const JOURNEY: [days: number, status: Text, location: Text][] = [
  [0, { zh: '快件已揽收', en: 'Parcel picked up' }, { zh: '杭州', en: 'Hangzhou' }],
  [0.6, { zh: '已离开始发分拨中心', en: 'Left the sorting centre' }, { zh: '上海', en: 'Shanghai' }],
  [2.1, { zh: '航班已起飞', en: 'On the plane' }, { zh: '上海浦东机场', en: 'Shanghai Pudong Airport' }],
  [4.4, { zh: '清关完成', en: 'Cleared customs' }, { zh: '目的地海关', en: 'Customs at the destination' }],
  [8.2, { zh: '正在派送', en: 'Out for delivery' }, { zh: '目的地城市', en: 'City of the buyer' }],
  [10, { zh: '已签收', en: 'Delivered' }, { zh: '买家地址', en: "Buyer's address" }],
]

/** The parcel's way so far, the latest first. */
function trackingOf(sale: DevSale, member: DevMember): string | undefined {
  // The callers send undefined on as a missing field, which is how an unshipped order looks.
  if (!isShipped(sale)) return undefined
  const items = JOURNEY.flatMap(([days, status, location]): TrackingEvent[] => {
    // Events still in the future are dropped. A parcel that left three days ago has passed the
    // steps at 0, 0.6 and 2.1 days, so these three are listed, with the flight first after the
    // reversal.
    const at = shippedAt(sale) + days * DAY
    if (at > Date.now()) return []
    return [
      {
        dateTime: timeText(new Date(at)),
        status: inLanguageOf(member, status),
        location: inLanguageOf(member, location),
      },
    ]
  })
  const record: TrackingRecord = {
    carrierName: inLanguageOf(member, { zh: '云途国际快线', en: 'Cloudway International' }),
    trackingNo: trackingNoOf(sale),
    items: items.reverse(),
  }
  // The field holds text, so the record goes out as JSON within the JSON reply.
  return JSON.stringify(record)
}

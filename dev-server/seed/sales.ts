import { OrderStatus, OWN_ORDERS } from '../../src/types/sale'
import { areas, CHINA } from './areas'
import { products, type COLOURS, type DevProduct } from './products'
import { soldBy, type DevRelease } from './releases'
import { DAY, type Text } from './text'

/** An order for products that the member promotes, or for samples that the member has bought. */
export interface DevSale {
  orderNo: string
  /** The platform on which it was placed, or `OWN_ORDERS` for samples. */
  source: string
  lines: DevSaleLine[]
  buyer: DevBuyer
  placed: number
  /** Shipping counts from here; an order without it awaits its payment. */
  paid?: number
  /** Ended before it was delivered. */
  ended?: typeof OrderStatus.cancelled | typeof OrderStatus.closed
  return?: DevReturn
  /** The id of the member's release that led the buyer here. */
  release?: number
}

interface DevSaleLine {
  product: DevProduct
  colour: keyof typeof COLOURS
  price: number
  quantity: number
}

/** Of a buyer in China, state and city are ids of the region tree. */
interface DevBuyer {
  name: string
  account: string
  phone: string
  email?: string
  country: string
  state: string
  city: string
  address: string
}

/** The buyer sends the goods back. */
interface DevReturn {
  asNo: string
  warehousingType: number
  at: number
}

/** Where buyers order what members promote, and members their samples. */
export const SELLING_PLATFORMS: Record<string, Text> = {
  [OWN_ORDERS]: { zh: 'Quvimora', en: 'Quvimora' },
  tiktok: { zh: 'TikTok Shop', en: 'TikTok Shop' },
  site: { zh: '独立站', en: 'Own site' },
}

/** Yuan for one unit of the currencies in which products are sold. */
const YUAN: Record<string, number> = { $: 7.1, '€': 7.8, '£': 9.1 }

const SHIPPED_AFTER = 2 * DAY
const COMPLETED_AFTER = 12 * DAY

export function statusOf({ paid, ended }: DevSale, now = Date.now()): OrderStatus {
  if (ended) return ended
  if (paid === undefined) return OrderStatus.unpaid
  if (now - paid < SHIPPED_AFTER) return OrderStatus.awaitingShipment
  return now - paid < COMPLETED_AFTER ? OrderStatus.shipped : OrderStatus.completed
}

export const shippedAt = ({ paid = NaN }: DevSale) => paid + SHIPPED_AFTER
export const completedAt = ({ paid = NaN }: DevSale) => paid + COMPLETED_AFTER

export const totalOf = ({ lines }: Pick<DevSale, 'lines'>) =>
  cents(lines.reduce((sum, { price, quantity }) => sum + price * quantity, 0))

/** Of one unit of the currency in which an order was paid. */
export const yuanOf = ({ lines }: DevSale) => YUAN[lines[0]?.product.currency ?? ''] ?? 1

/** Yuan. Samples earn nothing. */
export function commissionOf({ source, lines }: DevSale): number {
  if (source === OWN_ORDERS) return 0
  return cents(
    lines.reduce(
      (sum, { product, price, quantity }) =>
        sum + price * quantity * product.commission * (YUAN[product.currency] ?? 1),
      0,
    ),
  )
}

/** What the member's books have of an order: its commission, unless it is unpaid or was lost. */
export const earnedOf = (sale: DevSale) =>
  sale.paid === undefined || sale.ended || sale.return ? 0 : commissionOf(sale)

/** Counts as sold, also where the buyer has sent the goods back. */
export const isSold = ({ paid, ended }: DevSale) => paid !== undefined && !ended

export const cents = (amount: number) => Math.round(amount * 100) / 100

/** Of the variant in the n-th colour: they are spread over the product's range. */
export const variantPrice = ({ price: [from, to], colours }: DevProduct, n: number) =>
  cents(from + ((to - from) * n) / Math.max(colours.length - 1, 1))

const areaId = (name: string, parent?: string) =>
  String(areas.find((area) => area.name === name && (!parent || String(area.parent) === parent))?.id)

const zhejiang = areaId('浙江省')

const BUYERS: DevBuyer[] = [
  {
    name: 'Olivia Bennett',
    account: 'olivia.bakes',
    phone: '+1 512 555 0142',
    email: 'olivia@mail.example',
    country: 'United States',
    state: 'Texas',
    city: 'Austin',
    address: '1841 Juniper Lane, Apt 12',
  },
  {
    name: 'Jack Thornton',
    account: 'jackt_92',
    phone: '+44 20 7946 0321',
    email: 'jack@post.example',
    country: 'United Kingdom',
    state: 'England',
    city: 'Leeds',
    address: '7 Orchard Row',
  },
  {
    name: 'Maximiliane von Hohenfeld-Sturmbach',
    account: 'maximiliane.hohenfeld.sturmbach',
    phone: '+49 30 555 7781',
    email: 'maximiliane.von.hohenfeld@brief.example',
    country: 'Germany',
    state: 'Berlin',
    city: 'Berlin',
    address: 'Alte Schönhauser Allee 118, Seitenflügel rechts, 4. Obergeschoss',
  },
  {
    name: '林晓雯',
    account: 'xiaowen_lin',
    phone: '+86 139 0000 2468',
    country: String(CHINA),
    state: zhejiang,
    city: areaId('杭州市', zhejiang),
    address: '文三路 90 号 3 幢 1202',
  },
  {
    name: 'Sofia Marchetti',
    account: 'sofia.m',
    phone: '+39 06 555 0198',
    email: 'sofia@lettera.example',
    country: 'Italy',
    state: 'Lazio',
    city: 'Roma',
    address: 'Via dei Glicini 22',
  },
]

interface Placed {
  orderNo: string
  days: number
  product: DevProduct
  quantity?: number
  more?: Partial<DevSale>
}

/** The n-th thing of a list that starts again at its end. */
const nth = <T>(list: readonly T[], n: number) => list[n % list.length] as T

function sale({ orderNo, days, product, quantity = 1, more }: Placed, i: number): DevSale {
  const placed = Date.now() - days * DAY
  const colour = i % product.colours.length
  return {
    orderNo,
    source: product.platforms.includes('tiktok') ? 'tiktok' : 'site',
    lines: [
      { product, colour: nth(product.colours, colour), price: variantPrice(product, colour), quantity },
    ],
    buyer: nth(BUYERS, i),
    placed,
    paid: placed,
    ...more,
  }
}

const named = (name: string) => products.find((product) => product.name === name)!

/** The orders of which the demo members' messages tell. */
function knownSales(): Placed[] {
  const lamp = named('mushroom-lamp')
  const returned = Date.now() - 1.4 * DAY
  return [
    { orderNo: 'QO88410802', days: 0.01, product: lamp, more: { release: 76 } },
    { orderNo: 'QO88410801', days: 0.01, product: lamp, more: { release: 76 } },
    { orderNo: 'QO88410800', days: 0.2, product: named('tumbler'), quantity: 2, more: { paid: undefined } },
    { orderNo: 'QO88410799', days: 12.3, product: named('earbuds') },
    { orderNo: 'QO88410790', days: 16.06, product: named('sunglasses'), quantity: 2 },
    {
      orderNo: 'QO88410655',
      days: 19,
      product: named('candle'),
      more: { return: { asNo: 'AS30021', warehousingType: 0, at: returned } },
    },
    ...Array.from({ length: 12 }, (_, i) => ({
      orderNo: `QO884020${10 + i}`,
      days: 24 + i,
      product: nth(products, i * 5),
    })),
  ]
}

/** How many orders each of the latest releases has brought, by its id. */
const BROUGHT: Record<number, number> = {
  88: 2,
  87: 9,
  85: 3,
  83: 11,
  82: 6,
  81: 2,
  80: 6,
  78: 3,
  77: 4,
  76: 14,
  75: 5,
  74: 4,
}

/** Spread over the time since the video was published. */
function broughtBy(release: DevRelease): Placed[] {
  const product = soldBy(release)
  const count = BROUGHT[release.id] ?? 0
  const age = (Date.now() - release.submitted) / DAY
  return Array.from({ length: product ? count : 0 }, (_, i) => {
    const orderNo = `QO88${release.id}${1000 + i * 13}`
    const days = age * (1 - (i + 0.7) / count)
    const more: Partial<DevSale> = { release: release.id }
    if (days > 20 && i % 4 === 1)
      more.return = { asNo: `AS${orderNo.slice(-5)}`, warehousingType: 2, at: Date.now() - (days - 16) * DAY }
    return { orderNo, days, product: product!, quantity: i % 5 === 2 ? 2 : 1, more }
  })
}

/** A year of orders, the newest first. Most arrive, a few are cancelled, closed or sent back. */
export function demoSales(releases: DevRelease[]): DevSale[] {
  const others = Array.from({ length: 110 }, (_, i): Placed => {
    const days = 0.6 + i * 3.3
    const isOver = days > 20
    const more: Partial<DevSale> = {}
    if (i % 17 === 5) more.ended = OrderStatus.cancelled
    else if (i % 23 === 7) more.ended = OrderStatus.closed
    else if (isOver && i % 6 === 2)
      more.return = { asNo: `AS${30020 - i}`, warehousingType: i % 4, at: Date.now() - (days - 16) * DAY }
    return {
      orderNo: `QO8839${9990 - i * 7}`,
      days,
      product: nth(products, i * 7),
      quantity: 1 + (i % 3 === 1 ? i % 4 : 0),
      more,
    }
  })
  return [...knownSales(), ...others, ...releases.flatMap(broughtBy)]
    .map(sale)
    .sort((a, b) => b.placed - a.placed)
}

/** Two samples that the demo members have bought. */
export function demoSamples(): DevSale[] {
  return [
    { orderNo: 'QS70012', days: 1, product: named('diffuser') },
    { orderNo: 'QS70007', days: 6, product: named('mushroom-lamp') },
    { orderNo: 'QS70003', days: 64, product: named('phone-case') },
  ].map((placed) => sale({ ...placed, more: { source: OWN_ORDERS, buyer: BUYERS[3] } }, 0))
}

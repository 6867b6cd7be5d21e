import { PublishType } from '../src/types/publication'
import type { VideoPublishSellDetail } from '../src/types/videoPublish'
import type { DevMember } from './seed/members'
import { products } from './seed/products'
import type { DevRelease } from './seed/releases'
import { inLanguageOf } from './seed/text'
import type { World } from './world'

/** The product of a selling video. */
export const soldBy = ({ publishType, product, sells = product }: DevRelease) =>
  publishType === PublishType.selling ? products.find(({ name }) => name === sells) : undefined

const ORDER_STATES = [
  { zh: '已完成', en: 'Completed' },
  { zh: '待发货', en: 'To be shipped' },
  { zh: '已退款', en: 'Refunded' },
]
const YUAN = 7.2

/** Every third order is of two pieces; the latest ones are listed. */
export function salesOf(release: DevRelease, member: DevMember, world: World): VideoPublishSellDetail {
  const { id, sold, profit, publications } = release
  const product = soldBy(release)
  if (!product) return { orderCount: 0, saleCount: 0, saleAmount: 0, profit: 0 }
  const price = Math.round(product.price[0] * YUAN * 100) / 100
  const orders = Math.ceil(sold * 0.75)
  return {
    orderCount: orders,
    saleCount: sold,
    saleAmount: Math.round(price * sold * 100) / 100,
    profit,
    videoPublishProductSellDetail: {
      title: inLanguageOf(member, product.title),
      imageUrl: `${world.base}/media/products/${product.name}.webp`,
      platform: publications[0]?.platform,
      marketPriceCurrency: product.currency,
      marketPrice: product.price[0],
      accumulatedSalesNum: sold,
      returnQuantity: Math.floor(sold / 40),
      ecProductCode: `17299${product.id}00418`,
    },
    videoPublishSellKpiDetail: [
      {
        saleOrderList: Array.from({ length: Math.min(orders, 12) }, (_, index) => ({
          orderNo: `5776${id}${String(48120 - index * 37).padStart(8, '0')}`,
          orderPrice: index % 3 ? price : Math.round(price * 200) / 100,
          orderStatus: inLanguageOf(member, ORDER_STATES[index % 5] ?? ORDER_STATES[0]!),
          profit: Math.round(price * product.commission * (index % 3 ? 100 : 200)) / 100,
        })),
      },
    ],
  }
}

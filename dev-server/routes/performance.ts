import type { Hono } from 'hono'
import type { SalesFigures } from '../../src/types/member'
import { ok } from '../reply'
import { commissionOf, statusOf, totalOf, yuanOf } from '../seed/sales'
import { OrderStatus } from '../../src/types/sale'
import { DAY } from '../seed/text'
import { signedIn, type World } from '../world'

const TEN_THOUSAND = 10_000
const SOLD: string[] = [OrderStatus.awaitingShipment, OrderStatus.shipped, OrderStatus.completed]

/** The first moments of the periods for which the app shows sales. */
function periods(): { duration: number; from: number; to?: number }[] {
  const now = new Date()
  const day = (year: number, month: number, date: number) => new Date(year, month, date).getTime()
  const [year, month, date] = [now.getFullYear(), now.getMonth(), now.getDate()] as const
  const today = day(year, month, date)
  return [
    { duration: 1, from: today },
    { duration: 2, from: today - DAY, to: today },
    { duration: 3, from: day(year, month, date - ((now.getDay() + 6) % 7)) },
    { duration: 4, from: day(year, month, 1) },
    { duration: 5, from: day(year, 0, 1) },
  ]
}

export function performanceRoutes(app: Hono, world: World): void {
  app.get('/member/myInfo/salesData', (c) => {
    const { sales } = signedIn(c, world)
    const rows = periods().map(({ duration, from, to = Infinity }): SalesFigures => {
      const sold = sales.filter(
        (sale) => sale.placed >= from && sale.placed < to && SOLD.includes(statusOf(sale)),
      )
      const sum = (amount: (sale: (typeof sold)[number]) => number) =>
        sold.reduce((total, sale) => total + amount(sale), 0)
      return {
        duration,
        saleQuantity: sum(({ lines }) => lines.reduce((count, { quantity }) => count + quantity, 0)),
        saleAmount: sum((sale) => totalOf(sale) * yuanOf(sale)) / TEN_THOUSAND,
        accumulatedProfit: sum(commissionOf) / TEN_THOUSAND,
      }
    })
    return ok(c, rows)
  })
}

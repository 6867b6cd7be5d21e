/*
 * Reports a member's sales for five periods: today, yesterday, this week, this month and this
 * year. The periods are worked out anew for each request in the server's local time, and each one
 * filters the same list of sales before summing it.
 */
import type { Hono } from 'hono'
import type { SalesFigures } from '../../src/types/member'
import { ok } from '../reply'
import { figuresOf } from '../releaseSales'
import { isSold } from '../seed/sales'
import { DAY } from '../seed/text'
import { signedIn, type World } from '../world'

/**
 * Amounts and profit are sent in units of ten thousand: 25,000 becomes 2.5. The count is not
 * divided.
 */
const TEN_THOUSAND = 10_000

/** The first moments of the periods for which the app shows sales. */
function periods(): { duration: number; from: number; to?: number }[] {
  const now = new Date()
  const day = (year: number, month: number, date: number) => new Date(year, month, date).getTime()
  const [year, month, date] = [now.getFullYear(), now.getMonth(), now.getDate()] as const
  const today = day(year, month, date)
  // The week starts on Monday: (getDay() + 6) % 7 gives 0 for Monday, 2 for Wednesday and 6 for
  // Sunday. Date accepts a day below 1 and goes back into the month before.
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
      // The start belongs to a period and the end does not, so a sale at midnight counts for today
      // and not for yesterday too.
      const sold = sales.filter((sale) => sale.placed >= from && sale.placed < to && isSold(sale))
      const { saleCount, saleAmount, profit } = figuresOf(sold)
      return {
        duration,
        saleQuantity: saleCount,
        saleAmount: saleAmount / TEN_THOUSAND,
        accumulatedProfit: profit / TEN_THOUSAND,
      }
    })
    return ok(c, rows)
  })
}

import type { WalletBalance } from '../../src/types/order'
import { cents, commissionOf, completedAt, type DevSale } from './sales'
import { DAY, type Text } from './text'

/** One change of one balance, in yuan or beans. */
export interface Booking {
  account: keyof WalletBalance
  amount: number
  at: number
  text: Text
  /** Such as the number of an order. */
  note?: string
  /** The orders whose commission this pays out. */
  orders?: string[]
}

export const EARNED: Text = { zh: '订单佣金', en: 'Order commission' }
export const INVALID: Text = { zh: '订单失效', en: 'Order no longer valid' }
export const SETTLED: Text = { zh: '佣金结算', en: 'Commission settled' }
export const PAYMENT: Text = { zh: '订单支付', en: 'Order paid' }
export const WITHDRAWN: Text = { zh: '提现', en: 'Withdrawal' }

/** Until then the buyer can send the goods back. */
const settledAt = (sale: DevSale) => completedAt(sale) + 4 * DAY

/** Whose commission the member can have paid out. */
export const isSettled = (sale: DevSale, now = Date.now()) =>
  sale.paid !== undefined && !sale.ended && !sale.return && settledAt(sale) <= now

/** What an order has moved so far: its commission is in transit until it is settled, or the order ends early. */
export function bookingsOf(sale: DevSale): Booking[] {
  const { orderNo: note, paid, ended, return: sentBack } = sale
  const amount = commissionOf(sale)
  if (paid === undefined || !amount) return []
  const lost = sentBack?.at ?? (ended && paid + DAY)
  const end = lost ?? settledAt(sale)
  const bookings: Booking[] = [
    { account: 'pendingAmount', amount, at: paid, text: EARNED, note },
    { account: 'pendingAmount', amount: -amount, at: end, text: lost ? INVALID : SETTLED, note },
  ]
  if (!lost) bookings.push({ account: 'availableAmount', amount, at: end, text: SETTLED, note })
  return bookings.filter(({ at }) => at <= Date.now())
}

type Row = [days: number, text: Text, amount: number, note?: string]

const GIFT: Text = { zh: '新人礼', en: 'Welcome gift' }
export const RECHARGE: Text = { zh: '充值数字豆', en: 'Beans bought' }
export const MEMBERSHIP: Text = { zh: '开通会员', en: 'Membership' }
export const VIDEO: Text = { zh: '制作数字人视频', en: 'Digital figure video' }
const INVITATION: Text = { zh: '邀请赏金', en: 'Invitation bounty' }
const PRIZE: Text = { zh: '活动奖金', en: 'Activity prize' }

/** Enough for a month of membership, not for a year. */
const BEANS: Row[] = [
  [360, GIFT, 500],
  [352, RECHARGE, 6800],
  [351, MEMBERSHIP, -3600],
  [330, VIDEO, -600],
  [302, VIDEO, -600],
  [290, RECHARGE, 6800],
  [288, MEMBERSHIP, -3600],
  [262, VIDEO, -600],
  [240, VIDEO, -900],
  [214, VIDEO, -600],
  [190, RECHARGE, 3000],
  [171, VIDEO, -600],
  [150, MEMBERSHIP, -3600],
  [128, RECHARGE, 6800],
  [101, VIDEO, -600],
  [96, VIDEO, -1200],
  [74, VIDEO, -600],
  [52, VIDEO, -600],
  [41, RECHARGE, 600],
  [33, VIDEO, -600],
  [17, VIDEO, -600],
  [9, RECHARGE, 600],
  [6, VIDEO, -600],
  [2, VIDEO, -600],
]

const BOUNTY: Row[] = [
  [340, INVITATION, 50, 'Ada'],
  [300, PRIZE, 88],
  [280, WITHDRAWN, -100],
  [222, INVITATION, 120, 'Leo'],
  [180, INVITATION, 60, 'Mika'],
  [150, WITHDRAWN, -150],
  [120, PRIZE, 88],
  [75, PRIZE, 280],
  [60, MEMBERSHIP, -36],
  [44, INVITATION, 160, 'Noor'],
  [14, WITHDRAWN, -80],
  [6.04, INVITATION, 20, 'Theo'],
  [2.01, WITHDRAWN, -300],
]

/** What a year has left in the books of the demo members besides their commission, which was paid out every two months. */
export function demoLedger(sales: DevSale[]): Booking[] {
  const now = Date.now()
  const booked = (account: Booking['account'], rows: Row[]) =>
    rows.map(([days, text, amount, note]): Booking => ({ account, amount, at: now - days * DAY, text, note }))
  const paidOut = new Set<string>()
  const payouts = [325, 265, 205, 145, 85, 25].map((days): Booking => {
    const at = now - days * DAY
    const due = sales.filter((sale) => isSettled(sale, at) && !paidOut.has(sale.orderNo))
    for (const { orderNo } of due) paidOut.add(orderNo)
    return payoutOf(due, at)
  })
  return [...booked('digitalCoinBalance', BEANS), ...booked('rewardPendingAmount', BOUNTY), ...payouts]
}

export const payoutOf = (sales: DevSale[], at = Date.now()): Booking => ({
  account: 'availableAmount',
  amount: -cents(sales.reduce((sum, sale) => sum + commissionOf(sale), 0)),
  at,
  text: WITHDRAWN,
  orders: sales.map(({ orderNo }) => orderNo),
})

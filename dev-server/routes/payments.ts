/*
 * Lists a member's payments from two sources: bookings in the ledger and paid orders. Both are
 * turned into the same kind of row, merged, sorted by date, numbered and then cut into pages. The
 * two sources must not overlap: bookings that pay for an order are left to ofOrder, and orders for
 * beans are left to ofBooking.
 */
import type { Hono } from 'hono'
import { OrderType, PayType } from '../../src/types/order'
import type { PayRecord } from '../../src/types/wallet'
import { bookings } from '../ledger'
import { ok, page } from '../reply'
import { MEMBERSHIP, PAYMENT, RECHARGE, VIDEO, type Booking } from '../seed/ledger'
import type { DevMember } from '../seed/members'
import { cents } from '../seed/sales'
import { CHARGE_RATE } from '../seed/shop'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'
import type { DevOrder } from '../orders'

/** What the member has paid for, the newest first. */
export function paymentRoutes(app: Hono, world: World): void {
  app.get('/wallet/payRecords', (c) => {
    const member = signedIn(c, world)
    // The dates are compared as text, so this order holds only while timeText writes dates that
    // sort like the times they stand for.
    const rows = [
      ...bookings(member).flatMap((booking) => ofBooking(booking, member)),
      ...world.orders.flatMap((order) => ofOrder(order, member)),
    ].sort((a, b) => b.transDate.localeCompare(a.transDate))
    // Numbered before paging, so ids do not repeat across pages. Three rows get 3, 2 and 1, and a
    // newer payment takes 4 without changing the others.
    const numbered = rows.map((row, i): PayRecord => ({ ...row, id: rows.length - i }))
    return ok(c, page(numbered, c.req.query()), rows.length)
  })
}

type Payment = Omit<PayRecord, 'id'>

/** The kinds of payments, for bookings and for orders. */
const KINDS = new Map([
  [RECHARGE, 5],
  [MEMBERSHIP, 7],
  [VIDEO, 9],
])
/**
 * Order types that are not named here fall back to 9 in ofOrder.
 */
const ORDER_KINDS: Partial<Record<number, number>> = { [OrderType.membership]: 7, [OrderType.giftPack]: 8 }

/** Payments have codes of their own for what paid; some have none. */
const METHODS: Partial<Record<PayType, number>> = {
  [PayType.wechat]: 1,
  [PayType.alipay]: 2,
  [PayType.beans]: 4,
  [PayType.reward]: 5,
}

/** Beans are bought with money, all else in the books is paid from them. */
function ofBooking({ text, account, amount, at, note = '' }: Booking, member: DevMember): Payment[] {
  // The map compares objects by identity, so a booking must carry the very text object from the
  // seed. PAYMENT is no key, which keeps bookings for orders out.
  const transType = KINDS.get(text)
  if (!transType) return []
  const inBeans = account === 'digitalCoinBalance'
  // The sign tells the direction: a positive amount counts as paid by WeChat, a negative one as
  // paid from its own account. A booking of -50 beans reads "50 beans", has method 4, and its
  // amount is 50 divided by the charge rate.
  return [
    {
      transType,
      transTypeName: inLanguageOf(member, text),
      description: inBeans
        ? `${Math.abs(amount)} ${inLanguageOf(member, { zh: '数字豆', en: 'beans' })}`
        : note,
      transDate: timeText(new Date(at)),
      paymentMethod: METHODS[amount > 0 ? PayType.wechat : inBeans ? PayType.beans : PayType.reward],
      transAmount: cents(Math.abs(amount) / (inBeans ? CHARGE_RATE.second : 1)),
    },
  ]
}

/** Those of beans stand in the books. */
function ofOrder({ memberId, state, request, ...order }: DevOrder, member: DevMember): Payment[] {
  if (memberId !== member.id || state !== 'paid' || request.orderType === OrderType.beans) return []
  // The amount is the price in money, even if beans paid for the order. PayPal and Apple have no
  // code, so their method stays undefined.
  return [
    {
      transType: ORDER_KINDS[request.orderType] ?? 9,
      transTypeName: inLanguageOf(member, PAYMENT),
      description: order.orderNo,
      transDate: timeText(new Date(order.paidAt ?? 0)),
      paymentMethod: order.payType && METHODS[order.payType],
      transAmount: order.price.shouldPrice,
    },
  ]
}

import type { Hono } from 'hono'
import {
  WalletTab,
  type CommissionDealerRow,
  type WalletDetail,
  type WalletDetailRow,
  type WithdrawOrder,
  type WithdrawPreInfo,
} from '../../src/types/wallet'
import { book, bookings, inTransit, payableOrders } from '../ledger'
import { ok, Refusal } from '../reply'
import { dealers } from '../seed/dealers'
import { EARNED, INVALID, payoutOf, SETTLED, WITHDRAWN, type Booking } from '../seed/ledger'
import type { DevMember } from '../seed/members'
import { cents, commissionOf, type DevSale } from '../seed/sales'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'
import { cardOf } from './cards'

const ACCOUNTS = {
  [WalletTab.pending]: ['pendingAmount', 'pendingDetails'],
  [WalletTab.available]: ['availableAmount', 'availableDetails'],
  [WalletTab.beans]: ['digitalCoinBalance', 'digitalCoinDetails'],
  [WalletTab.bounty]: ['rewardPendingAmount', 'rewardsDetails'],
} as const

const MONTHLY_WITHDRAWALS = 4

/** What the member has, where it came from, and its way to a bank card. */
export function walletRoutes(app: Hono, world: World): void {
  app.get('/wallet/balance', (c) => ok(c, signedIn(c, world).wallet))

  app.get('/wallet/transDetail', (c) => {
    const member = signedIn(c, world)
    const { type, month = '' } = c.req.query()
    const [account, list] = ACCOUNTS[Number(type) as WalletTab]
    const rows = bookings(member).filter(
      (row) => row.account === account && timeText(new Date(row.at)).startsWith(month),
    )
    const detail: WalletDetail = { [list]: rows.map((row) => rowOf(row, member)) }
    if (account === 'pendingAmount') {
      const total = (text: Booking['text']) => Math.abs(sumOf(rows.filter((row) => row.text === text)))
      detail.earnedAmount = total(EARNED)
      detail.invalidAmount = total(INVALID)
      detail.settleAmount = total(SETTLED)
    } else detail.income = sumOf(rows.filter(({ amount }) => amount > 0))
    return ok(c, detail)
  })

  app.get('/wallet/commission/not/settled/detail', (c) => {
    const member = signedIn(c, world)
    return ok(c, byDealer(inTransit(member), member))
  })
  app.get('/wallet/commission/available/detail', (c) => {
    const member = signedIn(c, world)
    return ok(c, byDealer(payableOrders(member), member))
  })

  app.post('/wallet/pre/apply/info', (c) => {
    const orders = payableOrders(signedIn(c, world))
    const info: WithdrawPreInfo = {
      orderList: orders.map(offerOf),
      withdrawCount: MONTHLY_WITHDRAWALS,
      applyWithDrawPreMoney: cents(orders.reduce((sum, order) => sum + commissionOf(order), 0)),
    }
    return ok(c, info)
  })

  app.post('/wallet/apply/withdraw/commission', async (c) => {
    const member = signedIn(c, world)
    const { withdrawalAmount, bankAccountId, orderList } = await c.req.json<{
      withdrawalAmount: string
      bankAccountId: string
      orderList: ReturnType<typeof offerOf>[]
    }>()
    const card = cardOf(member, bankAccountId)
    const offered = payableOrders(member)
    const orders = orderList.map(({ orderNo }) => {
      const order = offered.find((one) => one.orderNo === orderNo)
      if (!order) throw new Refusal('订单佣金已提现', 'This commission has been withdrawn already')
      return order
    })
    const payout = payoutOf(orders)
    if (!orders.length || Number(withdrawalAmount) !== -payout.amount)
      throw new Refusal('提现金额错误', 'The amount does not match the orders')
    member.ledger.push({ ...payout, note: card.bankName })
    return ok(c)
  })

  app.post('/wallet/applyWithdrawal', async (c) => {
    const member = signedIn(c, world)
    const { withdrawalAmount, bankAccountId } = await c.req.json<{
      withdrawalAmount: string
      bankAccountId: string
    }>()
    const card = cardOf(member, bankAccountId)
    if (!/^\d+(\.\d{1,2})?$/.test(String(withdrawalAmount)) || Number(withdrawalAmount) === 0)
      throw new Refusal('提现金额错误', 'This amount cannot be withdrawn')
    book(member, 'rewardPendingAmount', -Number(withdrawalAmount), WITHDRAWN, card.bankName)
    return ok(c)
  })
}

const sumOf = (rows: Booking[]) => cents(rows.reduce((sum, { amount }) => sum + amount, 0))

const rowOf = ({ text, at, note, amount }: Booking, member: DevMember): WalletDetailRow => ({
  description: inLanguageOf(member, text),
  createTime: timeText(new Date(at)),
  desc1: note,
  transAmount: amount,
  status: amount > 0 ? 1 : 0,
})

const offerOf = (sale: DevSale): WithdrawOrder & { orderNo: string } => ({
  orderNo: sale.orderNo,
  orderProfit: commissionOf(sale),
})

function byDealer(orders: DevSale[], member: DevMember): CommissionDealerRow[] {
  return dealers.flatMap(({ id, name }) => {
    const sold = orders.filter(({ lines }) => lines[0]?.product.dealerId === id)
    const dealerMoney = cents(sold.reduce((sum, order) => sum + commissionOf(order), 0))
    return sold.length ? [{ dealerName: inLanguageOf(member, name), dealerMoney }] : []
  })
}

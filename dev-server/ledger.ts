import type { WalletBalance } from '../src/types/order'
import { Refusal } from './reply'
import type { Holdings } from './seed/holdings'
import { bookingsOf, isSettled, type Booking } from './seed/ledger'
import { cents, type DevSale } from './seed/sales'
import type { Text } from './seed/text'

type Owner = Pick<Holdings, 'sales' | 'ledger'>

/** Everything that has changed a balance, the newest first. */
export const bookings = ({ sales, ledger }: Owner): Booking[] =>
  [...sales.flatMap(bookingsOf), ...ledger].sort((a, b) => b.at - a.at)

const ACCOUNTS: Booking['account'][] = [
  'pendingAmount',
  'availableAmount',
  'digitalCoinBalance',
  'rewardPendingAmount',
]

/** The balances, each the sum of its bookings. Setting one, as tests do, books the difference. */
export function walletOf(member: Owner): Required<WalletBalance> {
  const wallet = {} as Required<WalletBalance>
  for (const account of ACCOUNTS)
    Object.defineProperty(wallet, account, {
      enumerable: true,
      get: () =>
        cents(bookings(member).reduce((sum, row) => (row.account === account ? sum + row.amount : sum), 0)),
      set: (balance: number) => book(member, account, balance - wallet[account], CORRECTION),
    })
  return wallet
}

const CORRECTION: Text = { zh: '余额调整', en: 'Correction' }

/** The one way to change a balance; it never falls below zero. */
export function book(
  member: Owner,
  account: Booking['account'],
  amount: number,
  text: Text,
  note?: string,
): void {
  if (walletOf(member)[account] + amount < 0) throw new Refusal('余额不足', 'Your balance is too low')
  member.ledger.push({ account, amount: cents(amount), at: Date.now(), text, note })
}

/** The orders whose commission can be paid out, the oldest first. */
export function payableOrders({ sales, ledger }: Owner): DevSale[] {
  const paidOut = new Set(ledger.flatMap(({ orders = [] }) => orders))
  return sales.filter((sale) => isSettled(sale) && !paidOut.has(sale.orderNo)).reverse()
}

/** The orders whose commission has neither been settled nor lost yet. */
export const inTransit = ({ sales }: Owner): DevSale[] =>
  sales.filter((sale) => bookingsOf(sale).length === 1)

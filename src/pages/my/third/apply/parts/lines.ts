import type { AccountPurchase, AiOrder } from '@/types/order'

/** Accounts of one line are alike in these. */
const KIND = ['platform', 'isMaster', 'siteCode', 'masterId', 'lastLanguage'] as const

/** The lines of an order with more accounts: of the same kind they count together. */
export function addLine(lines: AccountPurchase[], more: AccountPurchase): AccountPurchase[] {
  const isSame = (line: AccountPurchase) => KIND.every((field) => line[field] === more[field])
  if (!lines.some(isSame)) return [...lines, more]
  return lines.map((line) => (isSame(line) ? { ...line, num: line.num + more.num } : line))
}

/** What so many accounts cost together, in yuan. A part of a cent counts as a whole one. */
export function totalOf(price: number, count: number): string {
  // Fewer digits than a number has: the last ones are binary rounding.
  const cents = Number((price * count * 100).toPrecision(13))
  if (!cents) return '0'
  return Number.isInteger(cents) ? (cents / 100).toFixed(2) : String(Math.ceil(cents) / 100)
}

/** The prices of one account and of all of an order, as far as the server has named them. */
export function feesOf(order: AiOrder) {
  const yuan = order.accountPrice ?? undefined
  const beans = order.accountBalancePrice ?? undefined
  // No order is for no accounts: then their number is missing.
  const count = Number(order.accountMasterBuyNum ?? 0) + Number(order.accountChildBuyNum ?? 0) || undefined
  const total = {
    yuan: yuan === undefined || !count ? undefined : `￥${totalOf(yuan, count)}`,
    beans: beans === undefined || !count ? undefined : beans * count,
  }
  return { price: { yuan, beans }, count, total }
}

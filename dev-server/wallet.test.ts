import { expect, it } from 'vitest'
import { API } from '@/config/api'
import type { WalletBalance } from '../src/types/order'
import type { ReplyEnvelope } from '../src/types/reply'
import type { SalesOrder } from '../src/types/sale'
import type { VideoPublish, VideoPublishSellDetail } from '../src/types/videoPublish'
import {
  WalletTab,
  type CommissionDealerRow,
  type WalletDetail,
  type WithdrawPreInfo,
} from '../src/types/wallet'
import { call } from '../tests/call'
import { timeText } from './seed/text'

const cents = (amounts: (number | undefined)[]) =>
  Math.round(amounts.reduce<number>((sum, amount = 0) => sum + amount, 0) * 100)

async function yearOf(type: WalletTab): Promise<WalletDetail[]> {
  const now = new Date()
  // A year of orders reaches into the thirteenth month.
  const months = Array.from({ length: 14 }, (_, i) => new Date(now.getFullYear(), now.getMonth() - i, 1))
  const replies = months.map((month) =>
    call<WalletDetail>(`${API.my.wallet.details}?type=${type}&month=${timeText(month).slice(0, 7)}`),
  )
  return (await Promise.all(replies)).map(({ data = {} }) => data)
}

it('has balances that are the sums of their rows', async () => {
  const { data: balance = {} } = await call<WalletBalance>(API.my.wallet.balance)
  const accounts = [
    ['pendingAmount', WalletTab.pending, 'pendingDetails'],
    ['availableAmount', WalletTab.available, 'availableDetails'],
    ['digitalCoinBalance', WalletTab.beans, 'digitalCoinDetails'],
    ['rewardPendingAmount', WalletTab.bounty, 'rewardsDetails'],
  ] as const
  for (const [account, type, list] of accounts) {
    const rows = (await yearOf(type)).flatMap((detail) => detail[list] ?? [])
    expect(balance[account]).toBeGreaterThan(0)
    expect(cents(rows.map(({ transAmount }) => transAmount))).toBe(cents([balance[account]]))
  }
  const totals = await yearOf(WalletTab.pending)
  const left = totals.flatMap(({ earnedAmount = 0, invalidAmount = 0, settleAmount = 0 }) => [
    earnedAmount,
    -invalidAmount,
    -settleAmount,
  ])
  expect(cents(left)).toBe(cents([balance.pendingAmount]))
})

it('tells the same of the orders that a video has brought wherever they stand', async () => {
  const { data: orders = [] } = await call<SalesOrder[]>(API.order.list, { isSample: '0', pageSize: 999 })
  const earned = new Map(orders.map(({ orderNo, profit }) => [orderNo, profit]))
  const { data: releases = [] } = await call<VideoPublish[]>(API.send.myPublish, { pageSize: 99 })
  const brought = releases.map(async ({ videoPublishId, accumulatedProfit }) => {
    const path = `${API.send.sellDetail}?videoPublishId=${videoPublishId}`
    const { data = {} } = await call<VideoPublishSellDetail>(path)
    const { saleOrderList: rows = [] } = data.videoPublishSellKpiDetail?.[0] ?? {}
    expect(rows.map(({ profit }) => profit)).toEqual(rows.map(({ orderNo }) => earned.get(orderNo)))
    const profits = rows.map(({ profit }) => Number(profit))
    expect([cents([accumulatedProfit]), cents([data.profit])]).toEqual([cents(profits), cents(profits)])
    return rows.length
  })
  expect(Math.max(...(await Promise.all(brought)))).toBeGreaterThan(10)
})

it('names the sellers of both commission balances, and offers all that is available', async () => {
  const { data: balance = {} } = await call<WalletBalance>(API.my.wallet.balance)
  const [transit, available] = [API.my.wallet.settledDetail, API.my.wallet.availableDetail].map((path) =>
    call<CommissionDealerRow[]>(path),
  )
  const money = ({ data = [] }: ReplyEnvelope<CommissionDealerRow[]>) =>
    cents(data.map((row) => row.dealerMoney))
  expect(money(await transit!)).toBe(cents([balance.pendingAmount]))
  expect(money(await available!)).toBe(cents([balance.availableAmount]))
  const { data: offer = {} } = await call<WithdrawPreInfo>(API.my.wallet.applyInfo, {})
  expect(offer.applyWithDrawPreMoney).toBe(balance.availableAmount)
})

it('pays the commission of an order out once', async () => {
  const { data: offer = {} } = await call<WithdrawPreInfo>(API.my.wallet.applyInfo, {})
  const orderList = offer.orderList!.slice(0, 2)
  const withdrawalAmount = (cents(orderList.map(({ orderProfit }) => orderProfit)) / 100).toFixed(2)
  const body = { withdrawalAmount, bankAccountId: '61', orderList }
  expect((await call(API.my.wallet.withdrawCommission, { ...body, withdrawalAmount: '9.99' })).success).toBe(
    false,
  )
  expect((await call(API.my.wallet.withdrawCommission, body)).success).toBe(true)
  expect((await call(API.my.wallet.withdrawCommission, body)).success).toBe(false)
  const { data: next = {} } = await call<WithdrawPreInfo>(API.my.wallet.applyInfo, {})
  expect(next.orderList).toEqual(offer.orderList!.slice(2))
  const { data: balance = {} } = await call<WalletBalance>(API.my.wallet.balance)
  expect(balance.availableAmount).toBe(next.applyWithDrawPreMoney)
})

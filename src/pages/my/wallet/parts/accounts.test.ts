import { expect, it } from 'vitest'
import { WalletTab } from '@/types/wallet'
import { monthTotals, rowAmount } from './accounts'

it.each([
  [WalletTab.pending, { earnedAmount: 1234.5, invalidAmount: 0 }, ['￥1,234.5', '￥0.00', '￥0']],
  [WalletTab.available, { income: 12345.6 }, ['￥1.23456w', '--']],
  [WalletTab.beans, { income: 12345 }, ['12345豆', '--']],
  [WalletTab.beans, { income: 0 }, ['0豆', '--']],
  [WalletTab.bounty, {}, ['￥0', '--', '--']],
  [WalletTab.pending, undefined, ['--', '--', '--']],
])('writes the totals of account %i for %j as %j', (tab, detail, amounts) => {
  expect(monthTotals(tab, detail).map(({ amount }) => amount)).toEqual(amounts)
})

it('writes what went out with its sign before the currency', () => {
  expect(rowAmount(WalletTab.available, { transAmount: -1268.5 })).toBe('-￥1268.50')
  expect(rowAmount(WalletTab.beans, { transAmount: '600' as unknown as number })).toBe('600.00豆')
  expect(rowAmount(WalletTab.beans, {})).toBe('--')
})

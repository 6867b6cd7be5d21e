/*
 * Covers the arithmetic of an account purchase: merging lines, multiplying a price and totalling
 * an order. Rows with one count expect a merged line, rows with two a separate one.
 */
import { expect, test } from 'vitest'
import type { AccountPurchase, AiOrder } from '@/types/order'
import { addLine, feesOf, totalOf } from './lines'

const masters: AccountPurchase = {
  platform: 'tiktok',
  isMaster: '1',
  siteCode: 'US',
  siteName: '美国',
  lastLanguage: '153',
  masterId: '',
  num: 2,
}
const followers: AccountPurchase = { ...masters, isMaster: '0', lastLanguage: '', masterId: '601' }

test.each([
  ['the same again', masters, { ...masters, num: 3 }, [5]],
  ['another language', masters, { ...masters, lastLanguage: '154' }, [2, 2]],
  ['another country', masters, { ...masters, siteCode: 'UK' }, [2, 2]],
  ['another platform', masters, { ...masters, platform: 'youtube' }, [2, 2]],
  ['followers beside masters', masters, followers, [2, 2]],
  ['the same master', followers, followers, [4]],
  ['another master', followers, { ...followers, masterId: '603' }, [2, 2]],
])('%s gives lines of %j', (_, line, more, counts) => {
  expect(addLine([line], more).map(({ num }) => num)).toEqual(counts)
  // The line passed in keeps its 2, so merging has to build a new line instead of raising the old
  // one.
  expect(line.num).toBe(2)
})

// Parts of a cent round up, so 12.101 makes 12.11. Floating-point dust must not count as such a
// part: 0.1 * 3 is slightly above 0.3 and still makes 0.30.
test.each([
  [0, 3, '0'],
  [0.1, 3, '0.30'],
  [12.5, 1, '12.50'],
  [19.9, 3, '59.70'],
  [1234.56, 100, '123456.00'],
  [12.101, 1, '12.11'],
  [12.999, 1, '13'],
])('%f yuan for %i accounts make %s', (price, count, total) => {
  expect(totalOf(price, count)).toBe(total)
})

// Masters and followers are added before multiplying: 19.90 * (1 + 2) = 59.70, also from strings.
// A null count adds nothing, but without a price or both counts there is no total.
test.each([
  [{ accountPrice: 19.9, accountMasterBuyNum: 1, accountChildBuyNum: null }, '￥19.90'],
  [{ accountPrice: '19.90', accountMasterBuyNum: '1', accountChildBuyNum: '2' }, '￥59.70'],
  [{ accountPrice: 0, accountMasterBuyNum: 1 }, '￥0'],
  [{ accountPrice: null, accountMasterBuyNum: 1 }, undefined],
  [{ accountPrice: 19.9 }, undefined],
])('%j costs %s in all', (order, total) => {
  expect(feesOf(order as unknown as AiOrder).total.yuan).toBe(total)
})

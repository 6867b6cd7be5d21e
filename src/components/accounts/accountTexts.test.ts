/*
 * Compares the role and the selling text of the same account, then the English wording and the
 * cloud phone warning.
 */
import { beforeEach, expect, test } from 'vitest'
import { store } from '@/app/store'
import type { ShortVideoAccount } from '@/types/thirdAccount'
import { cloudPhoneText, roleText, sellingText } from './accountTexts'

const account = (fields: Partial<ShortVideoAccount>): ShortVideoAccount => ({
  id: 1,
  platform: 'tiktok',
  isMaster: '1',
  ...fields,
})

// The table expects Chinese texts, while the last test switches the language.
beforeEach(() => store.setLan('zh-CN'))

// In the first row the class decides the role, but `sellingText` does not look at it. In the last
// row the account is provided but not active, so its selling text is empty although
// `saleGoodsAuth` is 1.
test.each([
  [{ accountTypeClass: '1', saleGoodsAuth: 1, saleOwnAuth: 1 }, '官方号', '- (橱窗/主页带货)'],
  [{ saleGoodsAuth: 1, saleOwnAuth: 1 }, '橱窗带货', '- (橱窗/主页带货)'],
  [{ saleGoodsAuth: 1, saleOwnAuth: 2 }, '橱窗带货', '- (橱窗带货)'],
  [{ saleGoodsAuth: 2, saleOwnAuth: 1 }, '主页链接带货', '- (主页带货)'],
  [{ saleGoodsAuth: 2, saleOwnAuth: 2 }, '仅引流', '- (不可带货)'],
  [{}, '', ''],
  [{ platform: 'youtube', saleGoodsAuth: 1, saleOwnAuth: 1 }, '主账号', '- (橱窗/主页带货)'],
  [{ isMaster: '0', accountType: 2, accountStatus: 4, saleGoodsAuth: 1 }, '子账号', ''],
] as const)('an account %j is told by "%s" and "%s"', (fields, role, selling) => {
  expect(roleText(account(fields))).toBe(role)
  expect(sellingText(account(fields))).toBe(selling)
})

test('in English the showcase needs no second word, and a cloud phone is named only when it ends', () => {
  store.setLan('en')
  expect(roleText(account({ saleGoodsAuth: 1, saleOwnAuth: 2 }))).toBe('Showcase')
  // A status without a text gives an empty string, with no dash left standing alone.
  expect(
    [0, 1, 3, undefined].map((status) => cloudPhoneText(account({ cloudPhoneExpireStatus: status }))),
  ).toEqual(['', '', '- Past due', ''])
})

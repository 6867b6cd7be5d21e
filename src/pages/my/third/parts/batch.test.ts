import { expect, test } from 'vitest'
import type { ShortVideoAccount } from '@/types/thirdAccount'
import { marksOf } from './batch'

const account = (id: number, fields: Partial<ShortVideoAccount> = {}): ShortVideoAccount => ({
  id,
  platform: 'tiktok',
  saleGoodsAuth: 2,
  saleOwnAuth: 2,
  ...fields,
})

const showcase = { saleGoodsAuth: 1 }
const official = { accountTypeClass: '1' }

test.each([
  ['nothing', [], {}, false],
  ['one with the same rights', [account(1)], {}, false],
  ['one with other rights', [account(1)], showcase, true],
  ['one of a class', [account(1, official)], {}, true],
  ['one of the same class', [account(1, official)], official, true],
  ['one without a class', [account(1)], official, true],
  ['itself and another', [account(1), account(2)], {}, false],
])('beside %s', (_, chosen, fields, disabled) => {
  expect(marksOf(account(2, fields), chosen)).toMatchObject({ disabled })
})

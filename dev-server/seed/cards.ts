/*
 * Bank names to choose from and two sample cards, of which only the first is the default; each
 * call of `demoCards` builds new objects, so members share none.
 */
import type { BankAccount } from '../../src/types/wallet'

export const BANKS = [
  '中国银行',
  '招商银行',
  '中国工商银行',
  '中国建设银行',
  '中国农业银行',
  '交通银行',
  '中国邮政储蓄银行',
  '上海浦东发展银行',
]

/** The bank cards of the demo members. */
export const demoCards = (): BankAccount[] => [
  {
    id: 61,
    accountNumber: '6225880212346789',
    bankName: '招商银行',
    bankAddress: '杭州文三路支行',
    accountHolder: '林小莫',
    receiveDefault: 1,
    bankCode: 'CMB',
  },
  {
    id: 62,
    accountNumber: '6222021202015554321',
    bankName: '中国工商银行',
    bankAddress: '杭州西湖支行',
    accountHolder: '林小莫',
    receiveDefault: 0,
    bankCode: 'ICBC',
  },
]

import { expect, it } from 'vitest'
import { accountDigits, faultOf, newCard } from './card'

it.each([
  ['6222 0212-0201 5554 321', '6222021202015554321'],
  ['6222—0212–0201\u00a05554', '6222021202015554'],
  ['62220212020155543219', '6222021202015554321'],
  ['6222x', '6222x'],
])('reads the account number "%s" as %s', (typed, number) => {
  expect(accountDigits(typed)).toBe(number)
})

const filled = {
  accountNumber: '6225880212346789',
  accountHolder: '林小莫',
  bankAddress: '西湖支行',
  bankName: '招商银行',
}
it.each([
  [{}, '请输入银行账号'],
  [{ ...filled, accountNumber: '622588021234678' }, '请输入正确的银行账号'],
  [{ ...filled, accountNumber: '622588021234678a' }, '请输入正确的银行账号'],
  [{ accountNumber: filled.accountNumber }, '请输入持卡人姓名'],
  [{ ...filled, bankAddress: '', bankName: '' }, '请输入开户行'],
  [{ ...filled, bankName: '' }, '请输入银行'],
  [filled, undefined],
])('finds in %j the fault "%s"', (fields, fault) => {
  expect(faultOf({ ...newCard(), ...fields })).toBe(fault)
})

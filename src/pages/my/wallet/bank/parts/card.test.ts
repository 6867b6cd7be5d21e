import { expect, it } from 'vitest'
import { faultOf, newCard, readNumber } from './card'

it.each([
  ['6222 0212-0201 5554 321', '6222021202015554321'],
  ['6222—0212–0201\u00a05554', '6222021202015554'],
  ['62220212020155543219', '6222021202015554321'],
  ['6222x', '6222x'],
  ['6222 02120|2015', '622202120|2015'],
  ['62220212020159|554321', '6222021202015|554321'],
])('reads the account number "%s" as %s', (typed, number) => {
  const field = document.createElement('input')
  const cursorOf = (text: string) => (text.includes('|') ? text.indexOf('|') : text.length)
  field.value = typed.replace('|', '')
  field.setSelectionRange(cursorOf(typed), cursorOf(typed))
  readNumber(field)
  expect([field.value, field.selectionEnd]).toEqual([number.replace('|', ''), cursorOf(number)])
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
  [{ ...filled, accountNumber: '622588021234678A' }, undefined],
  [{ accountNumber: filled.accountNumber }, '请输入持卡人姓名'],
  [{ ...filled, bankAddress: '', bankName: '' }, '请输入开户行'],
  [{ ...filled, bankName: '' }, '请输入银行'],
  [filled, undefined],
])('finds in %j the fault "%s"', (fields, fault) => {
  expect(faultOf({ ...newCard(), ...fields })).toBe(fault)
})

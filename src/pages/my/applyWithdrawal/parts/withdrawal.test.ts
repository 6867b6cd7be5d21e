import { expect, it } from 'vitest'
import { amountOf } from './withdrawal'

it.each([
  ['12.345', '12.34'],
  ['￥ 80', '80'],
  ['12。5', '12.5'],
  ['12,5', '12.5'],
  ['0.', '0.'],
  ['.5', '0.5'],
  ['¥1,234,567.80', '1234567.80'],
  ['-', ''],
])('reads the amount "%s" as %s', (typed, amount) => {
  expect(amountOf(typed)).toBe(amount)
})

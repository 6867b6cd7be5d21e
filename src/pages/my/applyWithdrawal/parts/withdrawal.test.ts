import { expect, it } from 'vitest'
import { amountOf } from './withdrawal'

it.each([
  ['12.345', '12.34'],
  ['￥ 80', '80'],
  ['12。5', '12.5'],
  ['12,5', '12.5'],
  ['0.', '0.'],
  ['-', ''],
])('reads the amount "%s" as %s', (typed, amount) => {
  expect(amountOf(typed)).toBe(amount)
})

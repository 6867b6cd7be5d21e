import { expect, it } from 'vitest'
import { chosenSkus, maskedPhone, moneyOf } from './samples'

it.each([
  ['13812345678', '138*****678'],
  ['1234567', '123*567'],
  ['123456', '123456'],
])('covers the middle of a phone number: %s', (phone, shown) => {
  expect(maskedPhone(phone)).toBe(shown)
})

it('takes the chosen variants in their order, and adds up their prices to the cent', () => {
  const skus = [12.5, 7, 0.1, 0.2].map((marketPrice, skuId) => ({ skuId, skuDesc: '', marketPrice }))
  const chosen = chosenSkus([1, 9, 0], skus)
  expect(chosen.map(({ skuId }) => skuId)).toEqual([1, 0])
  expect([chosen, skus.slice(2), []].map(moneyOf)).toEqual(['19.50', '0.30', '0.00'])
})

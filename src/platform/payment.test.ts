import { expect, it, vi } from 'vitest'
import { delivered, pay } from './payment'

const purchaseProduct = vi.hoisted(() => vi.fn())
vi.mock('@capgo/native-purchases', () => ({ NativePurchases: { purchaseProduct } }))

it('charges an order once, until the server has taken its receipt', async () => {
  purchaseProduct.mockResolvedValueOnce({ receipt: 'first', transactionId: '1' })
  purchaseProduct.mockResolvedValueOnce({ receipt: 'second', transactionId: '2' })
  const buy = (orderNo: string) =>
    pay({ provider: 'appleiap', order: { productid: 'vip1', username: orderNo } })
  expect((await buy('A')).receipt).toBe('first')
  expect((await buy('A')).receipt).toBe('first')
  expect((await buy('B')).receipt).toBe('second')
  expect(purchaseProduct).toBeCalledTimes(2)
  delivered('A')
  purchaseProduct.mockResolvedValueOnce({ receipt: 'third', transactionId: '3' })
  expect((await buy('A')).receipt).toBe('third')
})

import { beforeEach, expect, it, vi } from 'vitest'

// Only the phone app has Apple's purchases.
vi.hoisted(() => {
  globalThis.Capacitor = { isNativePlatform: () => true }
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('iPhone')
})
const purchaseProduct = vi.hoisted(() => vi.fn())
const events = vi.hoisted(() => new Map<string, (transaction: object) => void>())
vi.mock('@capgo/native-purchases', () => ({
  NativePurchases: {
    purchaseProduct,
    addListener: (name: string, callback: () => void) => Promise.resolve(void events.set(name, callback)),
  },
}))

const { delivered, pay, undelivered, watchPurchases } = await import('./payment')

const buy = (username: string) => pay({ provider: 'appleiap', order: { productid: 'vip1', username } })
const receipts = () => undelivered().map(({ orderNo, receipt }) => `${orderNo}: ${receipt}`)

beforeEach(() => {
  purchaseProduct.mockReset()
  undelivered().forEach(({ orderNo }) => delivered(orderNo))
})

it('charges an order once, until the server has taken its receipt', async () => {
  purchaseProduct.mockResolvedValueOnce({ receipt: 'first' }).mockResolvedValueOnce({ receipt: 'second' })
  await buy('A')
  await buy('A')
  await buy('B')
  expect(receipts()).toEqual(['A: first', 'B: second'])
  expect(purchaseProduct).toBeCalledTimes(2)
  delivered('A')
  expect(receipts()).toEqual(['B: second'])
})

it('takes in a purchase that somebody else agrees to later, and no broken-off one', async () => {
  await watchPurchases()
  const agree = () => events.get('transactionUpdated')?.({ productIdentifier: 'vip1', receipt: 'late' })
  purchaseProduct.mockRejectedValueOnce(new Error('User cancelled'))
  await expect(buy('A')).rejects.toThrow()
  agree()
  expect(receipts()).toEqual([])
  purchaseProduct.mockRejectedValueOnce(new Error('Transaction pending'))
  await expect(buy('B')).rejects.toThrow()
  agree()
  expect(receipts()).toEqual(['B: late'])
})

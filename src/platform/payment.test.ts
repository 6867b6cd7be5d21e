import { beforeEach, expect, it, vi } from 'vitest'

// Only the phone app has Apple's purchases.
vi.hoisted(() => {
  globalThis.Capacitor = { isNativePlatform: () => true }
})
interface Transaction {
  transactionId: string
  appAccountToken: string
  receipt: string
}
const appStore = vi.hoisted(() => ({
  charged: [] as Transaction[],
  finished: [] as string[],
  tell: undefined as ((transaction: Transaction) => void) | undefined,
  purchaseProduct: vi.fn<(order: { appAccountToken: string }) => Promise<Transaction>>(),
}))
vi.mock('@capgo/native-purchases', () => ({
  NativePurchases: {
    purchaseProduct: appStore.purchaseProduct,
    acknowledgePurchase: ({ purchaseToken }: { purchaseToken: string }) =>
      Promise.resolve(void appStore.finished.push(purchaseToken)),
    getPurchases: () => Promise.resolve({ purchases: appStore.charged }),
    addListener: (_: string, listener: typeof appStore.tell) => Promise.resolve((appStore.tell = listener)),
  },
}))

const { delivered, isAwaited, pay, undelivered, watchPurchases } = await import('./payment')

const buy = (username: string) =>
  pay({ provider: 'appleiap', order: { productid: 'vip1', username, member: '1' } })
const receipts = async () => (await undelivered()).map(({ orderNo, receipt }) => `${orderNo}: ${receipt}`)

function charge({ appAccountToken }: { appAccountToken: string }) {
  const transactionId = String(appStore.charged.length + 1)
  const transaction = { transactionId, appAccountToken, receipt: `receipt ${transactionId}` }
  appStore.charged.push(transaction)
  return transaction
}

beforeEach(() => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('iPhone')
  Object.assign(appStore, { charged: [], finished: [] })
  appStore.purchaseProduct.mockImplementation((order) => Promise.resolve(charge(order)))
  for (const orderNo of ['A', 'B']) delivered(orderNo)
})

it('charges an order once, until the server has taken its receipt', async () => {
  await buy('A')
  await buy('A')
  await buy('B')
  expect(await receipts()).toEqual(['A: receipt 1', 'B: receipt 2'])
  expect(appStore.finished).toEqual(['1', '2'])
  delivered('A')
  expect(await receipts()).toEqual(['B: receipt 2'])
})

it('finds what Apple charged while the phone ended the app, and does not charge it again', async () => {
  appStore.purchaseProduct.mockImplementationOnce((order) => {
    charge(order)
    return new Promise<never>(() => {})
  })
  void buy('A')
  await vi.waitFor(() => expect(appStore.charged).toHaveLength(1))
  await buy('A')
  expect(appStore.purchaseProduct).toBeCalledTimes(1)
  expect(await receipts()).toEqual(['A: receipt 1'])
})

it('leaves a purchase open whose receipt cannot be read yet, and finds it later', async () => {
  appStore.purchaseProduct.mockImplementationOnce((order) =>
    Promise.resolve(Object.assign(charge(order), { receipt: '' })),
  )
  await buy('A')
  expect([await receipts(), appStore.finished, isAwaited('A')]).toEqual([[], [], true])
  appStore.charged[0]!.receipt = 'readable'
  expect(await receipts()).toEqual(['A: readable'])
})

it('finds the receipt of a purchase that Apple no longer lists, whenever the shell has kept it', async () => {
  appStore.purchaseProduct.mockRejectedValueOnce(new Error('Transaction pending'))
  await expect(buy('A')).rejects.toThrow()
  expect(await receipts()).toEqual([])
  const token = appStore.purchaseProduct.mock.lastCall![0].appAccountToken
  localStorage.setItem('CapacitorStorage.appleReceipts', JSON.stringify({ other: 'x', [token]: 'agreed' }))
  expect(await receipts()).toEqual(['A: agreed'])
  await buy('A')
  expect(appStore.purchaseProduct).toBeCalledTimes(1)
})

it('takes in a purchase that somebody else agrees to later, and no other', async () => {
  const onCharged = vi.fn()
  await watchPurchases(onCharged)
  appStore.purchaseProduct.mockRejectedValueOnce(new Error('User cancelled'))
  await expect(buy('A')).rejects.toThrow()
  appStore.purchaseProduct.mockRejectedValueOnce(new Error('Transaction pending'))
  await expect(buy('B')).rejects.toThrow()
  const tokens = appStore.purchaseProduct.mock.calls.map(([order]) => order.appAccountToken)
  const agree = (appAccountToken = '') =>
    appStore.tell?.({ transactionId: '9', appAccountToken, receipt: 'late' })
  agree(tokens[0])
  agree('a renewal')
  expect(await receipts()).toEqual([])
  agree(tokens[1])
  expect(await receipts()).toEqual(['B: late'])
  expect(onCharged).toBeCalledTimes(4)
})

it.each([
  ['the app', () => document.dispatchEvent(new Event('visibilitychange'))],
  ['the network', () => ['offline', 'online'].forEach((change) => dispatchEvent(new Event(change)))],
])('looks after receipts again when %s comes back', async (_, comeBack) => {
  const onCharged = vi.fn()
  await watchPurchases(onCharged)
  await vi.waitFor(() => {
    onCharged.mockClear()
    comeBack()
    expect(onCharged).toBeCalled()
  })
})

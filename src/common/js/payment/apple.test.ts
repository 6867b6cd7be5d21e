import { beforeEach, describe, expect, it, vi } from 'vitest'
import { OrderType, PayType, type OrderRequest } from '@/types/order'
import { beSignedIn, signInAs, toastText } from '@tests/app'
import { holdNext, loseAnswer, server } from '@tests/server'

// Only the phone app has Apple's purchases.
vi.hoisted(() => {
  globalThis.Capacitor = { isNativePlatform: () => true }
})
const appStore = vi.hoisted(() => ({
  getProducts: vi.fn(),
  purchaseProduct: vi.fn(),
  acknowledgePurchase: () => Promise.resolve(),
  getPurchases: vi.fn(),
}))
vi.mock('@capgo/native-purchases', () => ({ NativePurchases: appStore }))

const { createPayment } = await import('@/pages/common/pay/parts/payment')
const { getToken, setToken } = await import('@/config/session')
const { doLoginSuccess, doSaveOrder } = await import('@/common/js/util')
const { removeStorageValue } = await import('@/platform/storage')
const { sendReceipts } = await import('./receipts')
const { APPLE_PURCHASES, ATTEMPTS } = await import('@/config/storage')

const PRODUCT = 'com.quvimora.app.2.1'
const APPLE_PAY = '/digital/order/apple/pay'
const order = () => server.world.orders.at(-1)!
const charges = () => appStore.purchaseProduct.mock.calls.length

const ask = vi.fn<() => Promise<boolean>>()

const MEMBERSHIP: OrderRequest = { orderType: OrderType.membership, vipId: 1, autoSign: 1 }

/** Opens the payment of a new order, unless told otherwise for the first membership package. */
async function loadPayment(state: 'open' | 'cancelled' = 'open', request = MEMBERSHIP, id = '1') {
  const saved = await doSaveOrder(request)
  order().state = state
  const { orderNo = '' } = saved?.data ?? {}
  const query = { ot: String(request.orderType), oNo: orderNo, p: '9', b: '900000', id }
  const payment = createPayment(query, { ask })
  await payment.load()
  return payment
}

/** The same, which pays by itself. */
async function openPayment(...order: Parameters<typeof loadPayment>) {
  const payment = await loadPayment(...order)
  await payment.confirm()
  return payment
}

beforeEach(() => {
  // The phone app keeps these in memory too.
  for (const key of [APPLE_PURCHASES, ATTEMPTS]) removeStorageValue(key)
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('iPhone')
  beSignedIn()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  appStore.getProducts.mockImplementation(({ productIdentifiers }: { productIdentifiers: string[] }) =>
    Promise.resolve({ products: productIdentifiers.map((identifier) => ({ identifier })) }),
  )
  appStore.getPurchases.mockResolvedValue({ purchases: [] })
  appStore.purchaseProduct.mockImplementation(() =>
    Promise.resolve({ receipt: `receipt ${charges()}`, transactionId: '1' }),
  )
})

it('buys the product of the order from Apple, and the server delivers for its receipt', async () => {
  const payment = await openPayment()
  expect(payment).toMatchObject({ payType: PayType.apple, showsChoice: false, isSuccess: true })
  expect(appStore.purchaseProduct.mock.lastCall).toMatchObject([{ productIdentifier: PRODUCT }])
  expect(order()).toMatchObject({ state: 'paid', receipt: 'receipt 1' })
})

it('shows an order as paid whose receipt has gone out in the background while its member paid', async () => {
  const answer = holdNext(APPLE_PAY)
  appStore.purchaseProduct.mockImplementationOnce(
    async ({ appAccountToken }: { appAccountToken: string }) => {
      const receipt = 'receipt 1'
      appStore.getPurchases.mockResolvedValueOnce({ purchases: [{ appAccountToken, receipt }] })
      void sendReceipts()
      await vi.waitFor(() => expect(order().state).toBe('paid'))
      setImmediate(answer)
      return { receipt, transactionId: '1' }
    },
  )
  expect((await openPayment()).isSuccess).toBe(true)
})

it('charges nothing again when the server has not taken a receipt', async () => {
  server.failNext(APPLE_PAY, { status: 503 })
  const payment = await openPayment()
  expect(payment.hasPayStatus).toBe(false)
  server.failNext(APPLE_PAY, { code: 500 })
  await payment.confirm()
  expect(payment.hasPayStatus).toBe(false)

  // The member leaves and buys the same package anew.
  const paidOrder = order()
  server.failNext(APPLE_PAY, { code: 500 })
  expect((await openPayment()).hasPayStatus).toBe(false)
  expect(await openPayment()).toMatchObject({ hasPayStatus: true, isSuccess: true })
  expect(paidOrder.state).toBe('paid')
  expect(order().state).toBe('open')
  expect(charges()).toBe(1)

  await openPayment()
  expect(charges()).toBe(2)
})

it('knows an order as paid whose receipt the server has taken without an answer', async () => {
  loseAnswer(APPLE_PAY)
  const payment = await openPayment()
  expect(payment.hasPayStatus).toBe(false)
  server.failNext(APPLE_PAY, { code: 500 })
  await payment.confirm()
  expect(payment.isSuccess).toBe(true)
  expect(charges()).toBe(1)
})

it('delivers in the end without another purchase', async () => {
  server.failNext(APPLE_PAY, { status: 503 })
  await openPayment()
  setToken('')
  await sendReceipts()
  expect(order().state).toBe('open')
  beSignedIn()
  await sendReceipts()
  expect(order().state).toBe('paid')
})

it.each([
  ['with the lost answer', () => {}],
  ['in the background', () => sendReceipts()],
])('buys again what has arrived %s only after a question', async (_, comeBack) => {
  loseAnswer(APPLE_PAY)
  await openPayment()
  await comeBack()
  const first = order()
  expect(first.state).toBe('paid')

  ask.mockResolvedValueOnce(false)
  const payment = await openPayment()
  expect([payment.hasPayStatus, charges()]).toEqual([false, 1])
  ask.mockResolvedValueOnce(true)
  await payment.confirm()
  expect([payment.isSuccess, charges()]).toEqual([true, 2])
  expect((await openPayment()).isSuccess).toBe(true)
  expect(ask).toBeCalledTimes(2)
})

it('asks a member who left before a purchase was through, too', async () => {
  const left = await loadPayment()
  appStore.purchaseProduct.mockImplementationOnce(() => {
    left.close()
    return Promise.resolve({ receipt: 'receipt 1', transactionId: '1' })
  })
  await left.confirm()
  expect(order().state).toBe('paid')
  await openPayment()
  expect([ask.mock.calls.length, charges()]).toEqual([1, 1])
})

it('takes no order for paid because another of its kind was', async () => {
  const task = { orderType: OrderType.learningMatrix, mixCutId: 680 }
  server.failNext(APPLE_PAY, { status: 503 })
  await openPayment('open', task, '')
  const first = order()
  expect(first.state).toBe('open')
  expect((await openPayment('open', { ...task, mixCutId: 681 }, '')).isSuccess).toBe(true)
  expect([first.state, order().state]).toEqual(['paid', 'paid'])
  expect(charges()).toBe(2)
})

it('charges nothing for an order that the server refuses', async () => {
  expect((await openPayment('cancelled')).hasPayStatus).toBe(false)
  expect(charges()).toBe(0)
})

it('tells which product the App Store does not know', async () => {
  appStore.getProducts.mockResolvedValueOnce({ products: [] })
  expect((await openPayment()).hasPayStatus).toBe(false)
  expect(toastText()).toBe(`该商品未录入：${PRODUCT}`)
  expect(charges()).toBe(0)
})

describe('with several members on the phone', () => {
  /** The demo member has paid Apple for the product, and the server has not heard of it. */
  async function leaveReceipt() {
    server.failNext(APPLE_PAY, { status: 503 })
    await openPayment()
    return order()
  }

  it('each pays for and receives the own purchases', async () => {
    const first = await leaveReceipt()
    signInAs('emma')
    await sendReceipts()
    expect((await openPayment()).isSuccess).toBe(true)
    expect(order()).toMatchObject({ state: 'paid', receipt: 'receipt 2' })
    expect([first.state, charges()]).toEqual(['open', 2])

    beSignedIn()
    expect((await openPayment()).isSuccess).toBe(true)
    expect([first.state, charges()]).toEqual(['paid', 2])
  })

  it('a receipt is sent when its member signs in again', async () => {
    const first = await leaveReceipt()
    const token = getToken()
    setToken('')
    doLoginSuccess({ token, memberId: first.memberId })
    await vi.waitFor(() => expect(first.state).toBe('paid'))
  })
})

it('does not ask Apple twice while somebody else has to agree', async () => {
  appStore.purchaseProduct.mockRejectedValueOnce(new Error('Transaction pending'))
  const payment = await openPayment()
  expect(payment).toMatchObject({ isUnclear: true, mayStartAnew: false })
  await payment.confirm()
  expect(charges()).toBe(1)
})

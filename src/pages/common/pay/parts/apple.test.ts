import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { OrderType, PayType } from '@/types/order'
import { beSignedIn, toastText } from '../../../../../tests/app'
import { server } from '../../../../../tests/server'

// Only the phone app has Apple's purchases.
vi.hoisted(() => {
  globalThis.Capacitor = { isNativePlatform: () => true }
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('iPhone')
})
const appStore = vi.hoisted(() => ({ getProducts: vi.fn(), purchaseProduct: vi.fn() }))
vi.mock('@capgo/native-purchases', () => ({ NativePurchases: appStore }))

const { createPayment } = await import('./payment')
const { doSaveOrder } = await import('@/common/js/util')

const PRODUCT = 'com.quvimora.app.2.1'
const APPLE_PAY = '/digital/order/apple/pay'
const order = () => server.world.orders.at(-1)!
const charges = () => appStore.purchaseProduct.mock.calls.length

/** Opens the payment of a new order for the first membership package, which pays by itself. */
async function openPayment(state: 'open' | 'cancelled' = 'open') {
  const saved = await doSaveOrder({ orderType: OrderType.membership, vipId: 1, autoSign: 1 })
  order().state = state
  const payment = createPayment({ ot: '2', oNo: saved?.data?.orderNo ?? '', p: '19.9', b: '1990', id: '1' })
  await payment.load()
  await payment.confirm()
  return payment
}

beforeEach(() => {
  beSignedIn()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  appStore.getProducts.mockImplementation(({ productIdentifiers }: { productIdentifiers: string[] }) =>
    Promise.resolve({ products: productIdentifiers.map((identifier) => ({ identifier })) }),
  )
  appStore.purchaseProduct.mockImplementation(() =>
    Promise.resolve({ receipt: `receipt ${charges()}`, transactionId: '1' }),
  )
})
afterEach(() => {
  appStore.getProducts.mockReset()
  appStore.purchaseProduct.mockReset()
})

it('buys the product of the order from Apple, and the server delivers for its receipt', async () => {
  const payment = await openPayment()
  expect(payment).toMatchObject({ payType: PayType.apple, showsChoice: false, isSuccess: true })
  expect(appStore.purchaseProduct).toBeCalledWith({ productIdentifier: PRODUCT })
  expect(order()).toMatchObject({ state: 'paid', receipt: 'receipt 1' })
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
  expect(await openPayment()).toMatchObject({ hasPayStatus: true, isSuccess: true })
  expect(paidOrder.state).toBe('paid')
  expect(order().state).toBe('open')
  expect(charges()).toBe(1)

  await openPayment()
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

import { readValue, removeValue, writeValue } from './storage'
import { system } from './system'

export type PaymentProvider = 'wxpay' | 'alipay' | 'appleiap'

export interface Payment {
  receipt?: string
  transactionId?: string
}

export interface AppleOrder {
  productid: string
  /** The order number. */
  username: string
}

export type PaymentRequest =
  { provider: 'appleiap'; order: AppleOrder } | { provider: 'wxpay' | 'alipay'; order: unknown }

/** The services that can take a payment here. WeChat Pay and Alipay have no plugin for the phone shell yet. */
export function providers(): { id: PaymentProvider }[] {
  return system().appStore ? [{ id: 'appleiap' }] : []
}

/**
 * Pays an order. One that Apple was paid for before gives its receipt again, without a second payment, until
 * `delivered` tells that the server has taken the receipt. Code -8: the provider's app is missing.
 */
export async function pay({ provider, order }: PaymentRequest): Promise<Payment> {
  if (provider !== 'appleiap') throw { code: -8 }
  const paid = readValue(receiptKey(order.username)) as Payment | ''
  if (paid) return paid
  const { NativePurchases } = await import('@capgo/native-purchases')
  const { receipt, transactionId } = await NativePurchases.purchaseProduct({
    productIdentifier: order.productid,
  })
  const payment = { receipt, transactionId }
  writeValue(receiptKey(order.username), payment)
  return payment
}

export function delivered(orderNo: string): void {
  removeValue(receiptKey(orderNo))
}

export const iap = {
  /** What the App Store sells under these ids; rejects when it knows none of them. */
  async products(ids: string[]): Promise<{ productid: string }[]> {
    const { NativePurchases } = await import('@capgo/native-purchases')
    const { products } = await NativePurchases.getProducts({ productIdentifiers: ids })
    if (!products.length) throw { errMsg: ids.join() }
    return products.map(({ identifier }) => ({ productid: identifier }))
  },
}

function receiptKey(orderNo: string): string {
  return `receipt-${orderNo}`
}

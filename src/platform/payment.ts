import { APPLE_PURCHASES, APPLE_RECEIPTS } from '@/config/storage'
import { onNetwork } from './network'
import { onAppState, openUrl } from './runtime'
import { inShell } from './shell'
import { getStorageValue, setStorageValue } from './storage'
import { system } from './system'
import { hasWechat, payByWechat, type WechatOrder } from './wechat'

export type PaymentProvider = 'wxpay' | 'alipay' | 'appleiap'

export interface AppleOrder {
  productid: string
  /** The order number. */
  username: string
  /** Who buys: a phone can have several members, one after the other. */
  member: string
}

export type PaymentRequest =
  { provider: 'appleiap'; order: AppleOrder } | { provider: 'wxpay' | 'alipay'; order: unknown }

/** What Apple was asked to charge, kept on the phone until the server has taken the receipt. */
interface ApplePurchase {
  orderNo: string
  productid: string
  member: string
  /** Stands in Apple's record of the purchase too. */
  token: string
  /** Missing until Apple has charged. */
  receipt?: string
  /** Apple charges once somebody else has agreed, such as a parent. */
  isAwaited?: boolean
}

export type ChargedPurchase = ApplePurchase & { receipt: string }

/** A browser has no provider's app. While the app is developed, pages of the development server stand in for them. */
const isPlayed = import.meta.env.DEV && !inShell

/** The services that can take a payment here. Alipay has no plugin for the phone shell. */
export function providers(): { id: PaymentProvider }[] {
  if (isPlayed) return [{ id: 'wxpay' }, { id: 'alipay' }]
  const offered: PaymentProvider[] = []
  if (system().appStore) offered.push('appleiap')
  if (hasWechat) offered.push('wxpay')
  return offered.map((id) => ({ id }))
}

/**
 * Hands an order over to its provider. Code -8: the provider's app is missing. What Apple has charged stands in
 * `undelivered` then, and is not charged again while it does.
 */
export async function pay({ provider, order }: PaymentRequest): Promise<void> {
  if (provider === 'appleiap') return payApple(order)
  if (provider === 'wxpay' && hasWechat) return payByWechat(order as WechatOrder)
  if (!isPlayed) throw { code: -8 }
  await openUrl(typeof order === 'string' ? order : (order as { page: string }).page)
}

async function payApple({ productid, username: orderNo, member }: AppleOrder): Promise<void> {
  if ((await undelivered()).some((purchase) => purchase.orderNo === orderNo)) return
  const token = crypto.randomUUID().toUpperCase()
  const purchase = purchases().find((one) => one.orderNo === orderNo) ?? { orderNo, productid, member, token }
  keep(purchase)
  const { NativePurchases } = await import('@capgo/native-purchases')
  try {
    const { receipt, transactionId } = await NativePurchases.purchaseProduct({
      productIdentifier: productid,
      appAccountToken: purchase.token,
      // Until the receipt is kept Apple must remember the purchase: the phone may end the app at any time.
      autoAcknowledgePurchases: false,
    })
    // One that can't be read yet comes later: until then Apple must go on telling of the purchase.
    if (!receipt) return keep({ ...purchase, isAwaited: true })
    keep({ ...purchase, receipt })
    NativePurchases.acknowledgePurchase({ purchaseToken: transactionId }).catch((error: unknown) =>
      console.warn('Apple will tell of this purchase again', error),
    )
  } catch (failure) {
    // After anything else than the member's own "no" Apple may still charge.
    if (/cancel/i.test(String(failure))) delivered(orderNo)
    if (/pending/i.test(String(failure))) keep({ ...purchase, isAwaited: true })
    throw failure
  }
}

/**
 * Tells that there may be receipts to send: at the start, when Apple charges later than asked, and when the network or the app
 * comes back.
 */
export async function watchPurchases(onCharged: () => void): Promise<void> {
  const { NativePurchases } = await import('@capgo/native-purchases')
  await NativePurchases.addListener('transactionUpdated', (transaction) => {
    takeIn(transaction)
    onCharged()
  })
  onNetwork(({ isConnected }) => isConnected && onCharged())
  onAppState((isInFront) => isInFront && onCharged())
  onCharged()
}

/** What Apple was paid for and the server has not taken yet, oldest first. */
export async function undelivered(): Promise<ChargedPurchase[]> {
  if (purchases().some(({ receipt }) => receipt === undefined)) {
    const { Preferences } = await import('@capacitor/preferences')
    const { value } = await Preferences.get({ key: APPLE_RECEIPTS })
    const receipts = JSON.parse(value ?? '{}') as Record<string, string>
    for (const [appAccountToken, receipt] of Object.entries(receipts)) takeIn({ appAccountToken, receipt })
    const { NativePurchases } = await import('@capgo/native-purchases')
    const known = await NativePurchases.getPurchases()
    known.purchases.forEach(takeIn)
  }
  return purchases().filter((purchase) => purchase.receipt !== undefined) as ChargedPurchase[]
}

/** Apple may still charge for this order: another purchase would be a second one. */
export function isAwaited(orderNo?: string): boolean {
  return purchases().some((purchase) => purchase.orderNo === orderNo && purchase.isAwaited)
}

export function delivered(orderNo: string): void {
  setStorageValue(
    APPLE_PURCHASES,
    purchases().filter((purchase) => purchase.orderNo !== orderNo),
  )
}

function purchases(): ApplePurchase[] {
  return (getStorageValue(APPLE_PURCHASES) || []) as ApplePurchase[]
}

function keep(purchase: ApplePurchase): void {
  delivered(purchase.orderNo)
  setStorageValue(APPLE_PURCHASES, [...purchases(), purchase])
}

function takeIn({ appAccountToken, receipt }: { appAccountToken?: string | null; receipt?: string }): void {
  const waiting = purchases().find((one) => one.token === appAccountToken && one.receipt === undefined)
  if (waiting && receipt) keep({ ...waiting, receipt })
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

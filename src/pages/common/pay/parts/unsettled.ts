import { getStorageValue, setStorageValue } from '@/platform/storage'
import type { PayType } from '@/types/order'

/**
 * Orders with a payment whose end the app has not heard of. They outlive the page and the app: a phone may end it while
 * the member pays in another one.
 */
const KEY = 'unsettledPayments'
/** Orders that were left alone for long are forgotten. */
const NEWEST = 20

const all = () => (getStorageValue(KEY) || []) as [orderNo: string, payType: PayType][]

export const unsettledOf = (orderNo: string): PayType | undefined =>
  all().find(([known]) => known === orderNo)?.[1]

export function keepUnsettled(orderNo: string, payType: PayType): void {
  forgetUnsettled(orderNo)
  setStorageValue(KEY, [...all(), [orderNo, payType]].slice(-NEWEST))
}

export function forgetUnsettled(orderNo: string): void {
  setStorageValue(
    KEY,
    all().filter(([known]) => known !== orderNo),
  )
}

import { getUserId } from '@/config/session'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import type { PayType } from '@/types/order'

/**
 * Payments of orders that this phone knows of: those whose end it has not heard, and those that were made. They outlive
 * the page and the app: a phone may end it while the member pays in another one, and a browser opens its pages again.
 * An earlier version kept neither the member nor what was paid.
 */
type Attempt = [orderNo: string, payType: PayType, member?: string, isPaid?: boolean]

const KEY = 'unsettledPayments'
/** Orders that were left alone for long are forgotten. */
const NEWEST = 100

const all = () => (getStorageValue(KEY) || []) as Attempt[]

/** Servers write the same id as a number or as a text. */
export const currentMember = () => String(getUserId())

export function attemptOf(
  orderNo: string,
  member: string,
): { payType: PayType; isPaid: boolean } | undefined {
  const found = all().find(([known, , owner = member]) => known === orderNo && owner === member)
  return found && { payType: found[1], isPaid: found[3] === true }
}

export function keepAttempt(orderNo: string, payType: PayType, member: string, isPaid = false): void {
  forgetAttempt(orderNo)
  setStorageValue(KEY, [...all(), [orderNo, payType, member, isPaid]].slice(-NEWEST))
}

export function forgetAttempt(orderNo: string): void {
  setStorageValue(
    KEY,
    all().filter(([known]) => known !== orderNo),
  )
}

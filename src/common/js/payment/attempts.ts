import { getStorageValue, removeStorageValue } from '@/platform/storage'
import type { PayType } from '@/types/order'
import { attemptName, attemptOf, currentMember, forgetAttempt, keepAttempt } from '../attempts'

const nameOf = (orderNo: string, member: string) => attemptName('payment', orderNo, member)

/** Earlier versions kept payments apart; the first ones noted neither the member nor what was paid. */
const EARLIER = 'unsettledPayments'
type EarlierPayment = [orderNo: string, payType: PayType, member?: string, isPaid?: boolean]

function takeOverEarlier(): void {
  const payments = (getStorageValue(EARLIER) || []) as EarlierPayment[]
  removeStorageValue(EARLIER)
  for (const [orderNo, payType, member = currentMember(), isPaid] of payments)
    keepPayment(orderNo, payType, member, isPaid)
}

export function paymentOf(
  orderNo: string,
  member: string,
): { payType: PayType; isPaid: boolean } | undefined {
  takeOverEarlier()
  const { payType, takenAt } = attemptOf(nameOf(orderNo, member)) ?? {}
  return payType === undefined ? undefined : { payType, isPaid: takenAt !== undefined }
}

export function keepPayment(orderNo: string, payType: PayType, member: string, isPaid = false): void {
  const now = Date.now()
  keepAttempt(nameOf(orderNo, member), { sentAt: now, payType, takenAt: isPaid ? now : undefined })
}

/** An Apple purchase that has reached the server while its member looked at something else, and may buy it again. */
const arrivalOf = (productid: string) => attemptName('arrival', productid)

export const hasArrived = (productid: string) => attemptOf(arrivalOf(productid)) !== undefined
export const keepArrival = (productid: string) =>
  keepAttempt(arrivalOf(productid), { sentAt: Date.now(), takenAt: Date.now() })
export const forgetArrival = (productid: string) => forgetAttempt(arrivalOf(productid))

export const forgetPayment = (orderNo: string, member: string) => forgetAttempt(nameOf(orderNo, member))

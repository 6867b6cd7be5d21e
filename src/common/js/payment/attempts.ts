import type { PayType } from '@/types/order'
import { attemptName, attemptOf, forgetAttempt, keepAttempt } from '../attempts'

const nameOf = (orderNo: string, member: string) => attemptName('payment', orderNo, member)

export function paymentOf(
  orderNo: string,
  member: string,
): { payType: PayType; isPaid: boolean } | undefined {
  const { payType, takenAt } = attemptOf(nameOf(orderNo, member)) ?? {}
  return payType === undefined ? undefined : { payType, isPaid: takenAt !== undefined }
}

export function keepPayment(orderNo: string, payType: PayType, member: string, isPaid = false): void {
  const now = Date.now()
  keepAttempt(nameOf(orderNo, member), { sentAt: now, payType, takenAt: isPaid ? now : undefined })
}

export const forgetPayment = (orderNo: string, member: string) => forgetAttempt(nameOf(orderNo, member))

/** An Apple purchase that has reached the server while its member was elsewhere, and may buy it again. */
const arrivalOf = (productid: string) => attemptName('arrival', productid)

export const hasArrived = (productid: string) => attemptOf(arrivalOf(productid)) !== undefined
export const keepArrival = (productid: string) =>
  keepAttempt(arrivalOf(productid), { sentAt: Date.now(), takenAt: Date.now() })
export const forgetArrival = (productid: string) => forgetAttempt(arrivalOf(productid))

import { getUserId } from '@/config/session'
import { ATTEMPTS } from '@/config/storage'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import type { PayType } from '@/types/order'

/** Something that the server was asked to do, and must not do twice. */
export interface Attempt {
  sentAt: number
  /** When the server said that it has; missing as long as nobody knows. */
  takenAt?: number
  /** How things stood before it. */
  before?: string
  /** How an order was to be paid. */
  payType?: PayType
}

type Named = [name: string, attempt: Attempt]

const MOST = 500

const all = () => (getStorageValue(ATTEMPTS) || []) as Named[]
const others = (name: string) => all().filter(([known]) => known !== name)

/** Servers write the same id as a number or as a text. */
export const currentMember = () => String(getUserId())

/** What an attempt is known by: whose it is, what is done, and to what. */
export const attemptName = (kind: string, subject: string | number, member = currentMember()) =>
  JSON.stringify([member, kind, String(subject)])

// They outlive their page, the app and the session: a browser opens its pages again, a phone may end the app while the
// member pays in another one, and whoever signs in again must not do twice what was not answered before.

export const attemptOf = (name: string): Attempt | undefined => all().find(([known]) => known === name)?.[1]

/** Nobody knows whether the server has done it. */
export function isUnanswered(name: string): boolean {
  const attempt = attemptOf(name)
  return attempt !== undefined && attempt.takenAt === undefined
}

/** The oldest give way, but none that is unanswered: a payment must not be forgotten for many publications. */
export function keepAttempt(name: string, attempt: Attempt): void {
  const attempts: Named[] = [...others(name), [name, attempt]]
  let surplus = attempts.length - MOST
  const kept = attempts.filter(([, { takenAt }]) => takenAt === undefined || surplus-- <= 0)
  setStorageValue(ATTEMPTS, kept)
}

export const forgetAttempt = (name: string): void => setStorageValue(ATTEMPTS, others(name))

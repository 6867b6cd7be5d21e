import { getUserId } from '@/config/session'
import { ATTEMPTS } from '@/config/storage'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import type { PayType } from '@/types/order'

// What the phone remembers of all that must happen once: pages take `useOnce`, the payment page has rules of its own. It
// outlives its page, the app and the session: a browser opens its pages again, a phone may end the app while the member pays
// in another one, and whoever signs in again must not do twice what was not answered before.

/** Something that the server was asked to do, and must not do twice. */
export interface Attempt {
  sentAt: number
  /** When the server said that it has; missing as long as nobody knows. */
  takenAt?: number
  /** How things stood before it. */
  before?: string
  /** A digest of what was sent, where that can be written anew. */
  form?: number
  /** The member was asked about it, and went to see what has become of it. */
  isLookedUp?: boolean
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

/** The member goes to see what has become of it. */
export function lookUp(name: string): void {
  const attempt = attemptOf(name)
  if (attempt && !attempt.takenAt) keepAttempt(name, { ...attempt, isLookedUp: true })
}

/**
 * Forgets the unanswered ones of this kind that were sent before then, and whose member has seen what became of them. One from
 * the future was sent before the phone's clock was set back.
 */
export function settleAttempts(kind: string, sentBefore: number): void {
  const isSettled = ([name, { isLookedUp, takenAt, sentAt }]: Named) => {
    const [member, ofKind] = JSON.parse(name) as string[]
    const isOld = sentAt < sentBefore || sentAt > Date.now()
    return isLookedUp && !takenAt && isOld && member === currentMember() && ofKind === kind
  }
  const attempts = all()
  const left = attempts.filter((attempt) => !isSettled(attempt))
  if (left.length < attempts.length) setStorageValue(ATTEMPTS, left)
}

/** Tells one form from another, in a place where many are remembered. The server lists things in any order. */
export function digestOf(form: unknown): number {
  const text = JSON.stringify(form, (_, value: unknown) =>
    Array.isArray(value) ? value.map((one) => JSON.stringify(one)).sort() : value,
  )
  let digest = 0x811c9dc5
  for (const char of text) digest = Math.imul(digest ^ char.codePointAt(0)!, 0x01000193)
  return digest
}

/*
 * Checks which attempts the phone may forget: answered ones when there are too many, unanswered
 * ones once they are settled.
 */
import { expect, it } from 'vitest'
import { attemptName, attemptOf, isUnanswered, keepAttempt, lookUp, settleAttempts } from './attempts'

it('forgets no unanswered attempt for the many that were taken after it', () => {
  keepAttempt('payment', { sentAt: 1 })
  // With the payment these make 502 for 500 places, so publications 0 and 1 go.
  for (let at = 0; at <= 500; at += 1) keepAttempt(`publication ${at}`, { sentAt: at, takenAt: at })
  expect(isUnanswered('payment')).toBe(true)
  expect([0, 1, 2, 500].map((at) => attemptOf(`publication ${at}`)?.sentAt)).toEqual([
    undefined,
    undefined,
    2,
    500,
  ])
})

it('forgets what the member has seen the end of, also once the clock was set back', () => {
  const name = attemptName('payout', 1)
  // An hour ahead, thus not sent before `Date.now()`; only the rule for future times settles it.
  keepAttempt(name, { sentAt: Date.now() + 3_600_000 })
  lookUp(name)
  settleAttempts('payout', Date.now())
  expect(attemptOf(name)).toBeUndefined()
})

import { expect, it } from 'vitest'
import { attemptOf, isUnanswered, keepAttempt } from './attempts'

it('forgets no unanswered attempt for the many that were taken after it', () => {
  keepAttempt('payment', { sentAt: 1 })
  for (let at = 0; at <= 500; at += 1) keepAttempt(`publication ${at}`, { sentAt: at, takenAt: at })
  expect(isUnanswered('payment')).toBe(true)
  expect([0, 1, 2, 500].map((at) => attemptOf(`publication ${at}`)?.sentAt)).toEqual([
    undefined,
    undefined,
    2,
    500,
  ])
})

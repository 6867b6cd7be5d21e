import { beforeEach, expect, it, vi } from 'vitest'
import { followChange } from '@/config/service/changes'
import { setLoginFlag } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { open, useAsk } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { setStorageValue } from '@/platform/storage'
import type { ReplyEnvelope } from '@/types/reply'
import { inTurn } from '@/platform/tabs'
import { beSignedIn, openPage, see, tap, waitFor } from '@tests/app'
import { take } from '@tests/component'
import { attemptName, keepAttempt } from './attempts'
import { settling, useOnce } from './once'

const HERE = 'pages/common/questons/index'
const OK = { code: 0 }
const REFUSED = { code: 500 }
const question = { content: 'Sent already?', confirmText: 'Again', cancelText: 'Look' }
const another = { ...question, content: 'Another one?' }

/** Within one millisecond nobody can tell what came first. */
const aMomentLater = () => new Promise((resolve) => setTimeout(resolve, 2))

/** A server that counts payouts, and answers each when the test says how. */
function payouts() {
  const answers: ((reply?: ReplyEnvelope) => void)[] = []
  return {
    answers,
    payOut: (
      once = take(useOnce),
      subject = 'bounty',
      more: { form?: string; another?: typeof another } = {},
    ) =>
      once({
        kind: 'payout',
        subjects: [subject],
        question,
        ...more,
        send: () => new Promise<ReplyEnvelope | undefined>((resolve) => answers.push(resolve)),
      }),
  }
}

beforeEach(async () => {
  beSignedIn()
  setLoginFlag('0')
  await openPage(HERE)
})

it('waits for an attempt of another page, and shares what became of it', async () => {
  const { answers, payOut } = payouts()
  const first = payOut()
  await waitFor(() => expect(answers).toHaveLength(1))
  // The member goes back and opens the same page once more before the answer has come.
  const again = payOut()
  await aMomentLater()
  answers[0]!(OK)
  expect((await first).isTaken).toBe(true)
  expect(await again).toEqual({ isTaken: true, isUnclear: false })
  expect(answers).toHaveLength(1)
  // Whoever comes later wants another one.
  const later = payOut()
  await waitFor(() => expect(answers).toHaveLength(2))
  answers[1]!(REFUSED)
  expect(await later).toEqual({ isTaken: false, isUnclear: false, reply: REFUSED })
})

it('does another one for the page that has done the first, though a second page has heard of that since', async () => {
  const { answers, payOut } = payouts()
  const [one, second] = [take(useOnce), take(useOnce)]
  await aMomentLater()
  const first = payOut(one)
  await waitFor(() => expect(answers).toHaveLength(1))
  answers[0]!(OK)
  await first
  await aMomentLater()
  expect(await payOut(second)).toEqual({ isTaken: true, isUnclear: false })
  void payOut(one)
  await waitFor(() => expect(answers).toHaveLength(2))
})

it('asks whether another one is wanted where that may be, but not of a double tap', async () => {
  const { answers, payOut } = payouts()
  const once = take(useOnce)
  const taps = [payOut(once), payOut(once)]
  const other = payOut(undefined, undefined, { another })
  await waitFor(() => expect(answers).toHaveLength(1))
  await aMomentLater()
  answers[0]!(OK)
  for (const one of taps) expect(await one).toEqual({ isTaken: true, isUnclear: false, reply: OK })
  await see('Another one?')
  await tap('Look')
  expect(await other).toMatchObject({ isTaken: false, isDeclined: true })
  expect(answers).toHaveLength(1)
})

it('takes only the same form for sent, and asks about a corrected one', async () => {
  const { answers, payOut } = payouts()
  const send = (form: string) => payOut(undefined, undefined, { form, another })
  const wrong = send('wrong')
  await waitFor(() => expect(answers).toHaveLength(1))
  const [same, right] = [send('wrong'), send('right')]
  await aMomentLater()
  answers[0]!(OK)
  await wrong
  expect(await same).toEqual({ isTaken: true, isUnclear: false })
  await see('Another one?')
  await tap('Again')
  await waitFor(() => expect(answers).toHaveLength(2))
  answers[1]!(OK)
  expect(await right).toEqual({ isTaken: true, isUnclear: false, reply: OK })
})

it('begins when the saves before it have been answered, however late', async () => {
  const { answers, payOut } = payouts()
  let answer = () => {}
  void followChange(new Promise<void>((resolve) => (answer = resolve)))
  void payOut()
  vi.useFakeTimers({ shouldAdvanceTime: true })
  await vi.advanceTimersByTimeAsync(20_000)
  expect(answers).toHaveLength(0)
  answer()
  await waitFor(() => expect(answers).toHaveLength(1))
})

it('asks no more about what the member has seen in the list that shows it', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { answers, payOut } = payouts()
  const lost = payOut()
  await waitFor(() => expect(answers).toHaveLength(1))
  answers[0]!()
  await lost
  const list = () => settling('payout', Promise.resolve(OK))
  const asked = payOut()
  await tap('Look')
  await asked
  // The server may be at it still.
  await list()
  const askedAgain = payOut()
  await tap('Look')
  await askedAgain
  vi.setSystemTime(Date.now() + 5000)
  await settling('payout', Promise.resolve(REFUSED))
  await settling('other', Promise.resolve(OK))
  const unseen = payOut()
  await tap('Look')
  await unseen
  await list()
  void payOut()
  await waitFor(() => expect(answers).toHaveLength(2))
})

it('takes nothing for news because the clock was set back', async () => {
  const { answers, payOut } = payouts()
  const first = payOut()
  await waitFor(() => expect(answers).toHaveLength(1))
  answers[0]!(OK)
  await first
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() - 16 * 3_600_000 })
  void payOut()
  await waitFor(() => expect(answers).toHaveLength(2))
})

it('asks before what may have been done is done again, until an answer has come', async () => {
  const { answers, payOut } = payouts()
  const lost = payOut()
  await waitFor(() => expect(answers).toHaveLength(1))
  answers[0]!()
  expect(await lost).toMatchObject({ isTaken: false, isUnclear: true })

  const declined = payOut()
  await tap('Look')
  expect(await declined).toEqual({ isTaken: false, isUnclear: true, isDeclined: true })
  // Another member, and other money, have nothing to do with it.
  const other = payOut(undefined, 'commission')
  await waitFor(() => expect(answers).toHaveLength(2))
  answers[1]!(OK)
  await other

  const again = payOut()
  await tap('Again')
  await waitFor(() => expect(answers).toHaveLength(3))
  answers[2]!(REFUSED)
  // A refusal may come of the first attempt.
  expect(await again).toMatchObject({ isTaken: false, isUnclear: true })
  setStorageValue(STORAGE.userId, 'another member')
  void payOut()
  await waitFor(() => expect(answers).toHaveLength(4))
})

it('keeps no other tab waiting while the member is asked', async () => {
  const { answers, payOut } = payouts()
  const lost = payOut()
  await waitFor(() => expect(answers).toHaveLength(1))
  answers[0]!()
  await lost
  const asked = payOut()
  await see('Sent already?')
  const other = vi.fn()
  void inTurn(attemptName('payout', 'bounty'), () => Promise.resolve(other()))
  await waitFor(() => expect(other).toHaveBeenCalled())
  // It has been done there meanwhile.
  keepAttempt(attemptName('payout', 'bounty'), { sentAt: Date.now(), takenAt: Date.now() + 1 })
  await tap('Again')
  expect(await asked).toEqual({ isTaken: true, isUnclear: false })
  expect(answers).toHaveLength(1)
})

it('lets the server tell what became of a lost attempt, when it has had time to take it', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  let isDone: boolean | undefined = false
  const send = vi.fn<() => Promise<ReplyEnvelope | undefined>>(() => Promise.resolve(undefined))
  const once = take(useOnce)
  const start = () => once({ kind: 'work', subjects: [7], send, isDone: () => Promise.resolve(isDone) })
  expect(await start()).toMatchObject({ isTaken: false, isUnclear: true })

  // A failed question is no "no".
  isDone = undefined
  expect((await start()).isTaken).toBe(false)
  isDone = false
  const second = start()
  await vi.advanceTimersByTimeAsync(3000)
  isDone = true
  await vi.advanceTimersByTimeAsync(2000)
  expect(await second).toEqual({ isTaken: true, isUnclear: false })
  expect(send).toHaveBeenCalledTimes(1)
})

it('does not do again what another page has done, where the server was asked in vain at first', async () => {
  const told = [undefined, true]
  const send = vi.fn(() => Promise.resolve<ReplyEnvelope>(OK))
  const start = (once = take(useOnce)) =>
    once({ kind: 'work', subjects: [7], send, isDone: () => Promise.resolve(told.shift()) })
  const once = take(useOnce)
  await aMomentLater()
  await start()
  expect((await start(once)).isTaken).toBe(false)
  expect(await start(once)).toEqual({ isTaken: true, isUnclear: false })
  expect(send).toHaveBeenCalledTimes(1)
})

it('tells what a lost attempt has brought about from what was there before', async () => {
  let works = 1
  const start = (once = take(useOnce)) =>
    once({
      kind: 'work',
      subjects: [7],
      send() {
        works += 1
        // Nobody is there to ask what became of it.
        open('pages/message/index')
        return Promise.resolve(undefined)
      },
      state: () => String(works),
      isDone: (before = '') => Promise.resolve(before !== '' && before !== String(works)),
    })
  expect(await start()).toMatchObject({ isTaken: false, isUnclear: true })
  expect(await start()).toEqual({ isTaken: true, isUnclear: false })
  expect(works).toBe(2)
  await start()
  expect(works).toBe(3)
})

it('starts nothing on a page that was left, or that asks whether to leave', async () => {
  const { answers, payOut } = payouts()
  const once = take(useOnce)
  const ask = take(useAsk)
  const lost = payOut(once, 'lost')
  await waitFor(() => expect(answers).toHaveLength(1))
  answers.pop()!()
  await lost
  void ask({ content: 'Leave?' })
  await see('Leave?')
  expect((await payOut(once)).isTaken).toBe(false)
  expect((await payOut(once, 'lost')).isTaken).toBe(false)
  await see('Leave?')
  userBack()
  open('pages/message/index')
  expect((await payOut(once)).isTaken).toBe(false)
  expect(answers).toHaveLength(0)
})

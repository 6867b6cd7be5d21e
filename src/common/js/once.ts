import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import { isIdle, useAsk, usePage, type QuestionText } from '@/platform/pages'
import { sleep } from '@/platform/sleep'
import { inTurn } from '@/platform/tabs'
import type { ReplyEnvelope } from '@/types/reply'
import { attemptName, attemptOf, forgetAttempt, isUnanswered, keepAttempt, type Attempt } from './attempts'

interface Act<T> {
  kind: string
  /** What it is done to; a publication goes to several accounts at once. */
  subjects: (string | number)[]
  /** Asks the server to do it. Without a reply nobody knows whether it has. */
  send: (options: CallOptions) => Promise<ReplyEnvelope<T> | undefined>
}

/** The server can tell whether it has done it or is at it; nothing when no answer came. */
interface Traced<T> extends Act<T> {
  /** Is given what `state` told before the attempt that may have done it, if there was one. */
  isDone: (before?: string) => Promise<boolean | undefined>
  /** How things stand, for what can be done anew: what comes of an attempt has to be told from what was there. */
  state?: () => string
  /** Also where this phone knows of no attempt: another may have done it. */
  asksFirst?: boolean
}

/** Only the member can find out what became of an unanswered attempt. */
interface Untraced<T> extends Act<T> {
  question: QuestionText
  /**
   * Another one may be wanted, such as a second payout: the member is asked also about one that another page has made
   * meanwhile. Otherwise that is this one.
   */
  mayRecur?: boolean
}

export interface Outcome<T> {
  /** The server has done it or is at it, now or since an earlier attempt. */
  isTaken: boolean
  /** No answer came, now or earlier: it may have been done. */
  isUnclear: boolean
  /** Of an attempt made just now. */
  reply?: ReplyEnvelope<T>
  /** The member was asked, and has chosen the other way. */
  isDeclined?: boolean
}

/** What `attempt` tells; whether it is unclear shows in what is remembered. */
type End<T> = Omit<Outcome<T>, 'isUnclear'>

/** The earlier attempts that the member was asked about, and wants another one beside. */
interface Doubt {
  about?: string
}

/** A server may still be at work on a request whose connection has dropped. */
const SETTLES_AFTER = 4000

/**
 * Lets a page have something done that must happen once, such as a payout, a publication or a paid work of AI. Another
 * tap, page or tab waits for the attempt under way and shares what became of it. One without an answer is remembered on
 * the phone, and cleared up before the next. A page that was left, or asks whether to leave, starts nothing more.
 */
export function useOnce() {
  const page = usePage()
  const ask = useAsk()
  /** What was done before then, the page has shown its member. */
  let knownAt = Date.now()
  const underWay = new Map<string, Promise<unknown>>()

  const isNews = (attempt?: Attempt) => Boolean(attempt?.takenAt && attempt.takenAt > knownAt)

  /** Answers whether nothing stands against an attempt, or how the act has ended without one. Nothing: ask the member. */
  async function clearUp<T>(
    act: Traced<T> | Untraced<T>,
    earlier: (Attempt | undefined)[],
    doubt: Doubt,
  ): Promise<End<T> | true | undefined> {
    const open = earlier.filter((attempt) => attempt && (!attempt.takenAt || isNews(attempt)))
    if ('question' in act) {
      if (!act.mayRecur && earlier.every(isNews)) return { isTaken: true }
      const about = JSON.stringify(earlier)
      if (!open.length || !isIdle(page) || about === doubt.about) return true
      doubt.about = about
      return
    }
    if (!open.length && !act.asksFirst) return true
    const before = open.find((attempt) => attempt?.before !== undefined)?.before
    let isDone = await act.isDone(before)
    const settlesIn = Math.max(0, ...open.map((attempt) => attempt!.sentAt)) + SETTLES_AFTER - Date.now()
    if (isDone === false && settlesIn > 0) {
      await sleep(settlesIn)
      isDone = await act.isDone(before)
    }
    return isDone === false || { isTaken: isDone === true }
  }

  async function attempt<T>(
    act: Traced<T> | Untraced<T>,
    names: string[],
    doubt: Doubt,
  ): Promise<End<T> | undefined> {
    const earlier = names.map(attemptOf)
    let before = earlier[0]?.before
    const cleared = await clearUp(act, earlier, doubt)
    if (cleared !== true) {
      if (cleared?.isTaken) close()
      return cleared
    }
    if (!isIdle(page)) return { isTaken: false }

    before = 'isDone' in act ? act.state?.() : undefined
    names.forEach((name) => keepAttempt(name, { sentAt: Date.now(), before }))
    let isSessionLost = false
    const reply = await act.send({ onSessionLost: () => (isSessionLost = true) })
    const isTaken = reply?.code === 0 && reply.success !== false
    if (isTaken) close()
    else if (reply?.code || isSessionLost) reopen()
    else if ('isDone' in act && isIdle(page) && (await act.isDone(before))) {
      close()
      return { isTaken: true }
    }
    return { isTaken, reply }

    function close() {
      const now = Date.now()
      names.forEach((name) => keepAttempt(name, { sentAt: now, takenAt: now, before }))
    }

    /** What an earlier attempt has left open stays so after a refusal, which may come of it. */
    function reopen() {
      names.forEach((name, i) => (earlier[i] ? keepAttempt(name, earlier[i]) : forgetAttempt(name)))
    }
  }

  async function run<T>(act: Traced<T> | Untraced<T>, names: string[]): Promise<Outcome<T>> {
    const doubt: Doubt = {}
    const inTurns = names.reduce<() => Promise<End<T> | undefined>>(
      (next, name) => () => inTurn(name, next),
      () => attempt(act, names, doubt),
    )
    let end = await loading.during(inTurns())
    // No other tab waits for what the member answers, and may change what it was about.
    while (!end && 'question' in act) {
      const answer = await ask(act.question)
      end = answer ? await loading.during(inTurns()) : { isTaken: false, isDeclined: answer === false }
    }
    knownAt = Date.now()
    return { isTaken: false, ...end, isUnclear: names.some(isUnanswered) }
  }

  return <T>(act: Traced<T> | Untraced<T>): Promise<Outcome<T>> => {
    const names = act.subjects.map((subject) => attemptName(act.kind, subject)).sort()
    const all = names.join()
    const running = underWay.get(all) ?? run(act, names).finally(() => underWay.delete(all))
    underWay.set(all, running)
    return running as Promise<Outcome<T>>
  }
}

/** Whether the server has never answered the last attempt. One that is under way is waited for. */
export function wasLost(kind: string, subject: string | number): Promise<boolean> {
  const name = attemptName(kind, subject)
  return inTurn(name, () => Promise.resolve(isUnanswered(name)))
}

import { allAnswered } from '@/config/service/changes'
import { isOnline, NO_ANSWER, SHOWMESSAGEINFO, type CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import { isIdle, mayProceed, useAsk, usePage, type QuestionText } from '@/platform/pages'
import { sleep } from '@/platform/sleep'
import { inTurn } from '@/platform/tabs'
import type { ReplyEnvelope } from '@/types/reply'
import {
  attemptName,
  attemptOf,
  digestOf,
  forgetAttempt,
  isUnanswered,
  keepAttempt,
  lookUp,
  settleAttempts,
  type Attempt,
} from './attempts'

interface Act<T> {
  kind: string
  /** What it is done to; a publication goes to several accounts at once. */
  subjects: (string | number)[]
  /** What is sent, where members can write it anew: only the same counts as this one. */
  form?: unknown
  /**
   * Asked about one that was done meanwhile, on another page or phone, and is not this one: its form differs, or several may be
   * wanted, such as payouts. Without it, what was done is this one.
   */
  another?: QuestionText
  /** For a sheet that can be closed while earlier attempts are looked into: nothing is begun then. */
  isWanted?: () => boolean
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
  question?: undefined
}

/** Only the member can find out what became of an unanswered attempt. */
interface Untraced<T> extends Act<T> {
  question: QuestionText
  isDone?: undefined
  asksFirst?: undefined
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

/** It may be done already: the member is asked. Whoever says yes wants another one beside what it is `about`, and no other. */
interface Doubt {
  about: string
  question?: QuestionText
}

/** A server may still be at work on a request whose connection has dropped. */
const SETTLES_AFTER = 4000

/**
 * Lets a page have something done that must happen once, such as a payout, a publication or a paid work of AI. Another
 * tap, page or tab waits for the attempt under way and shares what became of it. One without an answer is remembered on
 * the phone, and cleared up before the next. A page that was left, or asks whether to leave, starts nothing more.
 *
 * It goes out when all that is being saved has been answered, however long that takes. So no save may wait for an act.
 */
export function useOnce() {
  const page = usePage()
  const ask = useAsk()
  /** What was done before then, the page has shown its member. */
  let knownAt = Date.now()
  const underWay = new Map<string, Promise<unknown>>()

  /** One from the future was made before the phone's clock was set back. */
  const isNews = ({ takenAt = 0 }: Attempt) => takenAt > knownAt && takenAt <= Date.now()

  /** What became of the act earlier, as far as `open` attempts and the server tell; nothing when no answer came. */
  async function stateOf<T>(
    { isDone, asksFirst }: Traced<T> | Untraced<T>,
    open: Attempt[],
  ): Promise<'undone' | 'done' | 'unclear' | undefined> {
    if (!open.length && !asksFirst) return 'undone'
    if (!isDone) return open.every(isNews) ? 'done' : 'unclear'
    const before = open.find((attempt) => attempt.before !== undefined)?.before
    const settlesIn = Math.max(...open.map(({ sentAt }) => sentAt)) + SETTLES_AFTER - Date.now()
    let answer = await isDone(before)
    if (answer === false && settlesIn > 0) {
      await sleep(Math.min(settlesIn, SETTLES_AFTER))
      answer = await isDone(before)
    }
    return answer === undefined ? undefined : answer ? 'done' : 'undone'
  }

  /** What stands against an attempt: it is done, nobody knows whether it is, or the member has not `agreed` to another yet. */
  async function obstacleTo<T>(
    act: Traced<T> | Untraced<T>,
    earlier: (Attempt | undefined)[],
    agreed?: string,
  ): Promise<End<T> | Doubt | undefined> {
    const about = JSON.stringify(earlier)
    if (about === agreed) return
    const open = earlier.filter((one) => one !== undefined).filter((one) => !one.takenAt || isNews(one))
    const state = await stateOf(act, open)
    if (state === 'undone') return

    const isWhole = open.length === earlier.length
    const hasSameForm = act.form !== undefined && open.every(({ form }) => form === digestOf(act.form))
    const isThis = act.another ? isWhole && hasSameForm : isWhole || act.isDone
    if (state === 'done' && isThis) return { isTaken: true }
    if (!state || !mayProceed(page)) return { isTaken: false }
    return { about, question: (state === 'done' && act.another) || act.question }
  }

  async function attempt<T>(
    act: Traced<T> | Untraced<T>,
    names: string[],
    agreed?: string,
  ): Promise<End<T> | Doubt> {
    await allAnswered()
    const earlier = names.map(attemptOf)
    const form = act.form === undefined ? undefined : digestOf(act.form)
    let before = earlier[0]?.before
    const obstacle = await obstacleTo(act, earlier, agreed)
    if (obstacle) {
      // What another page has noted keeps its time: it is no news to that one.
      const isNoted = earlier.every((one) => one && isNews(one))
      if ('isTaken' in obstacle && obstacle.isTaken && !isNoted) close()
      return obstacle
    }
    if (act.isWanted?.() === false || !mayProceed(page) || !isOnline()) return { isTaken: false }

    before = act.isDone && act.state?.()
    names.forEach((name) => keepAttempt(name, { sentAt: Date.now(), before, form }))
    let isSessionLost = false
    const options = { showNoAnswer: !act.isDone, onSessionLost: () => (isSessionLost = true) }
    const reply = await act.send(options)
    const isTaken = reply?.code === 0
    if (isTaken) close()
    else if (reply?.code || isSessionLost) reopen()
    else if (act.isDone && isIdle(page) && (await act.isDone(before))) {
      close()
      return { isTaken: true }
    } else if (act.isDone && !reply) SHOWMESSAGEINFO(NO_ANSWER)
    return { isTaken, reply }

    function close() {
      const now = Date.now()
      names.forEach((name) => keepAttempt(name, { sentAt: now, takenAt: now, before, form }))
    }

    /** What an earlier attempt has left open stays so after a refusal, which may come of it. */
    function reopen() {
      names.forEach((name, i) => (earlier[i] ? keepAttempt(name, earlier[i]) : forgetAttempt(name)))
    }
  }

  async function run<T>(act: Traced<T> | Untraced<T>, names: string[]): Promise<Outcome<T>> {
    const inTurns = (agreed?: string) =>
      names.reduce<() => Promise<End<T> | Doubt>>(
        (next, name) => () => inTurn(name, next),
        () => attempt(act, names, agreed),
      )()
    let end = await loading.during(inTurns())
    // No other tab waits for what the member answers, and may change what it was about.
    while ('about' in end) {
      const answer = await ask(end.question ?? {})
      if (answer === false) names.forEach(lookUp)
      end = answer
        ? await loading.during(inTurns(end.about))
        : { isTaken: false, isDeclined: answer === false }
    }
    // Otherwise the member has not heard what was done.
    if (end.isTaken || end.reply || end.isDeclined) knownAt = Date.now()
    return { ...end, isUnclear: names.some(isUnanswered) }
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

/**
 * For a list that shows what becomes of such acts: once it has come, a member who was led there by the question about one is
 * not asked about it again.
 */
export async function settling<Reply extends ReplyEnvelope | undefined>(
  kind: string,
  asking: Promise<Reply>,
): Promise<Reply> {
  const askedAt = Date.now()
  const reply = await asking
  if (reply?.code === 0) settleAttempts(kind, askedAt - SETTLES_AFTER)
  return reply
}

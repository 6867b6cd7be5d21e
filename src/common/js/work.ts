import { attemptName, attemptOf, forgetAttempt } from './attempts'
import { inPlace } from './loaded'
import { useOnce } from './once'
import type { Load, RecordKind } from './records'
import type { Segment } from '@/config/api/path'
import { allAnswered } from '@/config/service/changes'
import type { CallOptions } from '@/config/service/reply'
import { networkTimeout } from '@/platform/http'
import type { ReplyEnvelope } from '@/types/reply'
import { VideoStatus } from '@/types/video'
import { withoutSignature } from './util'

/** What tells how far a work of AI is. */
export interface Work {
  status?: VideoStatus
  /** Percent; -1: it has failed. */
  rate?: number
  /** These change with each work on the same record. Records without the first ones have the addresses of what was made. */
  taskId?: string
  submitTime?: string
  noMixingSubmitTime?: string
  mixingSubmitTime?: string
  videoUrl?: string
  mixingUrl?: string
}

export const hasFailed = ({ status, rate }: Work) => Number(rate) === -1 || status === VideoStatus.failed

/** Some that have failed keep their status. */
export const isGenerating = (work: Work) => work.status === VideoStatus.generating && !hasFailed(work)

/** Tells what to save of a record, as the server has it by then: nothing while AI is at work on it. */
export const unlessGenerating =
  <T extends Work, Fields>(fieldsOf: (newest: T) => Fields) =>
  (newest: T): Fields | undefined =>
    isGenerating(newest) ? undefined : fieldsOf(newest)

/** What AI does with a record, and how one such work is told from the next. */
export interface Act<T> {
  name: string
  /** AI is at it. */
  isUnderWay: (record: T) => boolean
  /** Empty before the first. */
  workOf: (record: T) => string
}

const isUnderWay = ({ status }: Work) => status === VideoStatus.generating

/** Whatever has been made since counts: a dubbed video must not be replaced by one without a voice either. */
export const GENERATING: Act<Work> = {
  name: 'generating',
  isUnderWay,
  workOf({ status, taskId, submitTime, noMixingSubmitTime, mixingSubmitTime, videoUrl, mixingUrl }) {
    const made = taskId
      ? [taskId, submitTime, noMixingSubmitTime, mixingSubmitTime]
      : [videoUrl, mixingUrl].map(withoutSignature)
    return status ? [status, ...made].join() : ''
  },
}

/** Gives a video its voice and music. */
export const DUBBING: Act<Work> = {
  name: 'dubbing',
  isUnderWay,
  workOf: ({ mixingSubmitTime, mixingUrl }) => mixingSubmitTime || withoutSignature(mixingUrl),
}

/** The record as it is after all that was changed in it; nothing where the server does not tell. */
export async function newestOf<T>(id: Segment, load: Load<T>): Promise<T | undefined> {
  await allAnswered()
  const reply = await load(id, inPlace(true))
  return reply?.code === 0 ? reply.data : undefined
}

interface Named {
  name: string
}

/** Records of two kinds may have the same id, and AI does several things with one. */
const attemptKind = (act: Named, kind: Named) => `${kind.name} ${act.name}`

/**
 * What was there before the work that AI may still be at, though the page that asked for it is gone and nobody hears of its
 * end. Nothing once the request for it would have ended by itself.
 */
export function beforeOpenWork(act: Named, kind: Named, id: Segment): string | undefined {
  const attempt = attemptOf(attemptName(attemptKind(act, kind), id))
  const isOpen = attempt && !attempt.takenAt && Math.abs(Date.now() - attempt.sentAt) < networkTimeout
  return isOpen ? attempt.before : undefined
}

/**
 * For a page that shows what came of a work: whoever asks for one from here on wants another, though the start of this one
 * was never answered.
 */
export function settleWork<T>(act: Act<T>, kind: Named, id: Segment, record: T): void {
  const name = attemptName(attemptKind(act, kind), id)
  const attempt = attemptOf(name)
  if (attempt && !attempt.takenAt && attempt.before !== act.workOf(record)) forgetAttempt(name)
}

export interface Beginning<T> {
  act: Act<T>
  /** Asks AI to begin. `record` is what the server has now, also where the page shows something older. */
  send: (record: T, options: CallOptions) => Promise<ReplyEnvelope | undefined>
  /** The record as the page shows it: the member knows what came of that work, and wants another. */
  shown?: T
  /** What had been made, as `workOf` tells it, when the member came to describe the work. */
  found?: string
  /** Asked before AI begins: the sheet that describes the work may have been closed. */
  isWanted?: () => boolean
}

/**
 * Has AI begin a paid work on the record that `id` names, once. Where it is at work already, or has done it since an attempt
 * whose answer was lost or for another phone, that counts as begun. Gives the record as the server had it last, too.
 */
export function useWork<T extends object>(kind: RecordKind<T>, id: Segment) {
  const once = useOnce()
  return async ({ act, send, shown, found, isWanted }: Beginning<T>) => {
    let record: T | undefined
    const outcome = await once({
      kind: attemptKind(act, kind),
      subjects: [id],
      asksFirst: true,
      isWanted,
      async isDone(before = found) {
        record = await newestOf(id, kind.load)
        if (!record) return
        const last = act.workOf(record)
        const known = shown ? act.workOf(shown) : (before ?? last)
        return (act.isUnderWay(record) && !hasFailed(record)) || (last !== '' && last !== known)
      },
      state: () => act.workOf(record!),
      send: (options) => send(record!, options),
    })
    return { ...outcome, record }
  }
}

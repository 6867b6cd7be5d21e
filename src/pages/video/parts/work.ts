import { attemptName, attemptOf } from '@/common/js/attempts'
import { inPlace } from '@/common/js/loaded'
import { useOnce } from '@/common/js/once'
import type { Load } from '@/common/js/records'
import type { Segment } from '@/config/api/path'
import { allAnswered } from '@/config/service/changes'
import type { CallOptions } from '@/config/service/reply'
import { networkTimeout } from '@/platform/http'
import type { ReplyEnvelope } from '@/types/reply'
import { VideoStatus } from '@/types/video'

/** What tells how far a work of AI is. */
export interface Work {
  status?: VideoStatus
  /** Percent; -1: it has failed. */
  rate?: number
  /** These change with each work on the same record. */
  taskId?: string
  submitTime?: string
  noMixingSubmitTime?: string
  mixingSubmitTime?: string
}

export const hasFailed = ({ status, rate }: Work) => rate === -1 || status === VideoStatus.failed

/** Some that have failed keep their status. */
export const isGenerating = (work: Work) => work.status === VideoStatus.generating && !hasFailed(work)

/** Tells one work on a record from the next; empty before the first. */
const lastWorkOf = ({ status, taskId, submitTime, noMixingSubmitTime, mixingSubmitTime }: Work) =>
  status ? [status, taskId, submitTime, noMixingSubmitTime, mixingSubmitTime].join() : ''

/** The record as it is after all that was changed in it; nothing where the server does not tell. */
export async function newestOf<T>(id: Segment, load: Load<T>): Promise<T | undefined> {
  await allAnswered()
  const reply = await load(id, inPlace(true))
  return reply?.code === 0 ? reply.data : undefined
}

const KIND = 'work'

/**
 * What was there before the work that AI may still be at, though the page that asked for it is gone and nobody hears of its
 * end. Nothing once the request for it would have ended by itself.
 */
export function beforeOpenWork(id: Segment): string | undefined {
  const attempt = attemptOf(attemptName(KIND, id))
  const isOpen = attempt && !attempt.takenAt && attempt.sentAt + networkTimeout > Date.now()
  return isOpen ? attempt.before : undefined
}

export interface Beginning<T> {
  /** Asks AI to begin. `record` is what the server has now, also where the page shows something older. */
  send: (record: T, options: CallOptions) => Promise<ReplyEnvelope | undefined>
  /** The record as the page shows it: the member knows what came of that work, and wants another. */
  shown?: T
  /** Whether AI is at it, and what tells this work from the next. */
  isUnderWay?: (record: T) => boolean
  workOf?: (record: T) => string
}

/**
 * Has AI begin a paid work on the record that `id` names, once. Where it is at work already, or has done it since an
 * attempt whose answer was lost, that counts as begun. Gives the record as the server had it last, too.
 */
export function useWork<T extends object>(id: Segment, load: Load<T>) {
  const once = useOnce()
  return async ({ send, shown, isUnderWay = isGenerating, workOf = lastWorkOf }: Beginning<T>) => {
    let record: T | undefined
    const outcome = await once({
      kind: KIND,
      subjects: [id],
      asksFirst: true,
      async isDone(before) {
        record = await newestOf(id, load)
        if (!record) return
        const last = workOf(record)
        const known = shown ? workOf(shown) : (before ?? last)
        return (isUnderWay(record) && !hasFailed(record)) || (last !== '' && last !== known)
      },
      state: () => workOf(record!),
      send: (options) => send(record!, options),
    })
    return { ...outcome, record }
  }
}

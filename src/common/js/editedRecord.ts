import { reactive, toRaw } from 'vue'
import type { CallOptions } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'
import { failureOf, type Failure } from './loaded'
import { copy, isSame, merged, restored, type Fields } from './merging'
import { createQueue } from './queue'
import { queueSave, type SaveQueue } from './saveQueue'
import { deepClone } from './util'

type Send<Body, Reply> = (body: Body) => Promise<ReplyEnvelope<Reply> | undefined>

/** A record as the member has it here, beside what the server has of it. */
export interface EditedRecord<T extends object> {
  /** What the member sees and changes; missing until the record has come. */
  data?: T
  /**
   * Takes over what has changed on the server since, such as a pick that another page has saved. What the member has
   * changed here stays: a look at another app must not cost a text. In rows that have ids both are taken, field by field.
   */
  take: (news: T | undefined) => void
  /**
   * To be called when the server is asked; gives what takes the answer. What is saved from here on outlives an answer that
   * does not know it yet, and an answer that a later one has overtaken changes nothing.
   */
  awaitNews: () => EditedRecord<T>['take']
  /**
   * Sends these fields, once earlier saves have ended; `data` has them too when the server has taken them. Before the
   * record has come nothing is sent: it would replace what the server has by nothing. The page takes no taps until then
   * either, or a second one would send it twice; a save in the background has `showLoading` off. Fields that depend on what
   * the server has by then are told by a function, or that nothing is to be sent: the record is brought up to date first.
   */
  save: <Body extends object, Reply>(
    body: Body | ((newest: T) => Body | undefined),
    send: Send<Body, Reply>,
    options?: CallOptions,
  ) => Promise<ReplyEnvelope<Reply> | undefined>
  /** The same for fields of one row of a list, by a request of their own. */
  saveRow: <Row extends { id: number }, Reply>(
    list: keyof T & string,
    row: Row,
    send: Send<Row, Reply>,
    options?: CallOptions,
  ) => Promise<ReplyEnvelope<Reply> | undefined>
  /**
   * The same where the server takes only the whole record: it is brought up to date when its turn comes, and then sent as it is
   * here, with these fields in it. Without news nothing is sent, as it would take back what others have changed since; nor
   * where a function has no fields for the newest state.
   */
  saveWhole: <Reply>(
    fields: Partial<T> | ((newest: T) => Partial<T> | undefined),
    send: Send<T, Reply>,
    options?: CallOptions,
  ) => Promise<ReplyEnvelope<Reply> | undefined>
  /** The same in the background, until the server has all that is changed here. Answers why it does not, if so. */
  saveChanges: (send: Send<T, unknown>) => Promise<Failure | undefined>
  /** For who has waited for its turn and its news already, such as a list for all of its rows: sends these fields of it. */
  sendNow: <Reply>(send: Send<T, Reply>, ...fields: (keyof T & string)[]) => ReturnType<typeof send>
  /** Something here, or one of these fields, is not on the server yet, or nobody knows whether it is. */
  isChanged: (...fields: (keyof T & string)[]) => boolean
  /** What is changed here, or would be by these fields; nothing before the record has come. */
  changes: (fields?: object) => Changes | undefined
}

/**
 * Fields of a record as the member has left them, and as the server had them then. It may also have what was `sent` without
 * an answer.
 */
export type Changes = Record<string, { mine?: unknown; theirs?: unknown; sent?: unknown[] }>

/** Tells which fields the server has once it has taken a save, by what it had before: a row changes nothing in the others. */
type Outcome = (before: Fields) => Fields

interface Saving {
  body: Fields
  outcome: Outcome
  /** Fields that the member has changed here, so that they can be undone; those that were picked show once they are saved. */
  typed: string[]
  picked: string[]
}

interface Surroundings {
  /** What an earlier page could not save; fields that have been saved since are left out. */
  earlier?: Changes
  queue?: SaveQueue
  /** Has the record take its last news before it is saved whole; answers whether the server has told them. */
  takeNews?: () => Promise<boolean>
}

/** The record holds no news of its own: its owner loads it, as `useDraft` does, or the list that it is a row of. */
export function editedRecord<T extends object>({
  earlier = {},
  queue = createQueue(),
  takeNews,
}: Surroundings = {}): EditedRecord<T> {
  /** As the server has it. */
  let stored: Fields = {}
  /** For each question under way, the oldest first, what was saved since it was asked. */
  const asked: Outcome[][] = []
  /** What was sent of a changed field and never answered, which the server may have by now. */
  const unanswered: Record<string, unknown[] | undefined> = {}
  /** Saves that wait for their turn or for their answer. */
  const underWay = new Set<Saving>()

  /** Without Vue's proxies, which make comparing a long list slow. */
  const mine = (): Fields => toRaw(toRaw(record).data) ?? {}
  /** What the server may have in place of what is stored, now or soon. */
  const doubtsAbout = (key: string): unknown[] => [
    ...(unanswered[key] ?? []),
    ...[...underWay].flatMap(({ outcome, typed }) => (typed.includes(key) ? [outcome(stored)[key]] : [])),
  ]
  const isStored = (key: string, value: unknown) =>
    [stored[key], ...doubtsAbout(key)].every((one) => isSame(value, one))
  const isUntouched = (key: string) => isStored(key, mine()[key])

  function saving(body: Fields, outcome: Outcome = () => body): Saving {
    const here = outcome(mine())
    const isTyped = (key: string) => isSame(here[key], mine()[key])
    const isPicked = (key: string) => !isTyped(key) && isUntouched(key)
    return {
      body,
      outcome,
      typed: Object.keys(here).filter(isTyped),
      picked: Object.keys(here).filter(isPicked),
    }
  }

  /** `taken`: all that the server takes of it, if not everything. */
  function wholeWith(fields: Fields, taken = Object.keys({ ...mine(), ...fields })): Saving {
    const whole = { ...mine(), ...fields }
    const body = deepClone(whole)
    const changed = taken.filter((key) => !isStored(key, whole[key]))
    // Fields that are undefined are not in the body: then the server has them no more either.
    const sent = Object.fromEntries(changed.map((key) => [key, body[key]]))
    return saving(body, () => sent)
  }

  function noteAnswer(reply: ReplyEnvelope | undefined, { outcome, picked, typed }: Saving) {
    const fields = outcome(stored)
    if (reply?.code === 0) {
      for (const [key, value] of Object.entries(fields)) {
        const doubts = unanswered[key]?.map((doubt) => outcome({ [key]: doubt })[key])
        const left = doubts?.filter((doubt) => !isSame(doubt, value))
        if (left?.length) unanswered[key] = left
        else delete unanswered[key]
      }
      for (const key of picked) if (isUntouched(key)) record.data![key] = copy(fields[key])
      Object.assign(stored, fields)
      for (const savedSince of asked) savedSince.push(outcome)
    }
    if (reply) return
    for (const key of typed) unanswered[key] = [...(unanswered[key] ?? []), copy(fields[key])]
  }

  async function sendAs<Reply>(begun: Saving, send: Send<Fields, Reply>) {
    underWay.add(begun)
    const reply = await send(begun.body).finally(() => underWay.delete(begun))
    noteAnswer(reply, begun)
    return reply
  }

  const isReady = () => record.data !== undefined

  /** For what is fixed before its turn has come. */
  function sendFixed(begun: Saving, send: Send<Fields, unknown>, options?: CallOptions) {
    underWay.add(begun)
    const answer = queueSave(queue, () => sendAs(begun, send), { ...options, isReady })
    return answer.finally(() => underWay.delete(begun))
  }

  const record = reactive({
    data: undefined as Fields | undefined,
    awaitNews() {
      const savedSince: Outcome[] = []
      const doubts = { ...unanswered }
      asked.push(savedSince)
      return (told: Fields | undefined) => {
        const place = asked.indexOf(savedSince)
        if (place < 0) return
        asked.splice(0, place + 1)
        const next: Fields = { ...told }
        for (const outcome of savedSince) Object.assign(next, outcome(next))
        const left = record.data ? {} : earlier
        record.data ??= {}
        for (const key of Object.keys({ ...stored, ...next })) {
          if (isStored(key, next[key])) continue
          record.data[key] = merged(mine()[key], [stored[key], ...doubtsAbout(key)], next[key])
          if (unanswered[key] === doubts[key]) delete unanswered[key]
        }
        stored = next
        for (const [key, { mine, theirs, sent = [] }] of Object.entries(left))
          record.data[key] = restored(mine, [theirs, ...sent], stored[key])
      }
    },
    take: (told: Fields | undefined) => record.awaitNews()(told),
    save(
      body: Fields | ((newest: Fields) => Fields | undefined),
      send: Send<Fields, unknown>,
      options?: CallOptions,
    ) {
      if (typeof body === 'function') {
        const sendNewest = async () => {
          const fields = body(record.data!)
          return fields && sendAs(saving(deepClone(fields)), send)
        }
        return queueSave(queue, sendNewest, { ...options, isReady, takeNews })
      }
      return sendFixed(saving(deepClone(body)), send, options)
    },
    saveRow(list: string, row: Fields, send: Send<Fields, unknown>, options?: CallOptions) {
      const sent = deepClone(row)
      const withRow = (rows = [] as Fields[]) =>
        rows.map((one) => (one.id === sent.id ? { ...one, ...sent } : one))
      const begun = saving(sent, (before) => ({ [list]: withRow(before[list] as Fields[] | undefined) }))
      return sendFixed(begun, send, options)
    },
    saveWhole(
      fields: Fields | ((newest: Fields) => Fields | undefined),
      send: Send<Fields, unknown>,
      options?: CallOptions,
    ) {
      async function sendWhole() {
        const wanted = typeof fields === 'function' ? fields(record.data!) : fields
        return wanted && sendAs(wholeWith(wanted), send)
      }
      return queueSave(queue, sendWhole, { ...options, isReady, takeNews })
    },
    async saveChanges(send: Send<Fields, unknown>): Promise<Failure | undefined> {
      const options = { isReady: () => record.isChanged(), takeNews, showLoading: false }
      let reply: ReplyEnvelope | undefined
      do reply = await queueSave(queue, () => sendAs(wholeWith({}), send), options)
      while (reply?.code === 0 && record.isChanged())
      return record.isChanged() ? failureOf(reply) : undefined
    },
    sendNow: (send: Send<Fields, unknown>, ...fields: string[]) =>
      sendAs(wholeWith({}, fields.length ? fields : undefined), send),
    isChanged: (...fields: string[]) =>
      (fields.length ? fields : Object.keys(mine())).some((key) => !isUntouched(key)),
    changes(fields: Fields = {}): Changes | undefined {
      if (!record.data) return
      const wanted = { ...mine(), ...fields }
      const changed = Object.keys(wanted).filter((key) => !isStored(key, wanted[key]))
      return Object.fromEntries(
        changed.map((key) => [key, { mine: wanted[key], theirs: stored[key], sent: doubtsAbout(key) }]),
      )
    },
  })
  return record as unknown as EditedRecord<T>
}

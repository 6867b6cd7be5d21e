import { reactive, toRaw } from 'vue'
import { followChange } from '@/config/service/changes'
import type { CallOptions } from '@/config/service/reply'
import { getToken } from '@/config/session'
import { loading } from '@/platform/notice'
import type { ReplyEnvelope } from '@/types/reply'
import { failureOf, useNewest, type Failure } from './loaded'
import { newestOnly } from './newestOnly'
import { useUnsavedChanges } from './unsaved'
import { deepClone } from './util'

/** A record as the member has it here, beside what the server has of it. */
export interface EditedRecord<T extends object> {
  /** What the member sees and changes; missing until the record has come. */
  data?: T
  /**
   * Takes over what has changed on the server since, such as a pick that another page has saved. What the member has
   * changed here stays: a look at another app must not cost a text. In rows that have ids both are taken, field by field.
   */
  take: (news: T | undefined) => void
  /** News are asked for now, which may not know yet what is saved from here on. */
  awaitNews: () => void
  /**
   * Sends these fields, once earlier saves have ended; `data` has them too when the server has taken them. Before the
   * record has come nothing is sent: it would replace what the server has by nothing. The page takes no taps until then
   * either, or a second one would send it twice; a save in the background has `showLoading` off.
   */
  save: <Body extends object, Reply>(
    body: Body,
    send: (body: Body) => Promise<ReplyEnvelope<Reply> | undefined>,
    options?: CallOptions,
  ) => Promise<ReplyEnvelope<Reply> | undefined>
  /**
   * The same for the whole record as it is when its turn comes, with these fields in it. `isReady` is asked then: it can bring
   * the record up to date first, and where it says no, nothing is sent.
   */
  saveWhole: <Reply>(
    fields: Partial<T>,
    send: (record: T) => Promise<ReplyEnvelope<Reply> | undefined>,
    options?: CallOptions,
    isReady?: () => Promise<boolean>,
  ) => Promise<ReplyEnvelope<Reply> | undefined>
  /** Something here, or one of these fields, is not on the server yet. */
  isChanged: (...fields: (keyof T & string)[]) => boolean
  /** What is changed here, or would be by these fields; nothing before the record has come. */
  changes: (fields?: object) => Changes | undefined
}

export interface Draft<T extends object> extends EditedRecord<T> {
  /** Of the last load, until the next one begins. */
  readonly failure?: Failure
  /** Asks the server for the record, and takes what it tells. */
  load: () => Promise<void>
  /** The last load, which may be under way. */
  readonly news?: Promise<void>
}

export interface KeptDraft<T extends object> extends Draft<T> {
  /** Keeps what is unsaved on the phone, for the next time that the page is opened. */
  keep: () => void
}

/** Fields of a record as the member has left them, and as the server had them then. */
export type Changes = Record<string, { mine?: unknown; theirs?: unknown }>

type Fields = Record<string, unknown>

type Ask<T> = (options: CallOptions) => Promise<ReplyEnvelope<T> | undefined>

/**
 * A record of the server that the member works on in a page, which loads it each time it is shown. `of` says which one it is:
 * what is not saved when the page or the app ends is there again when it is next opened. `written` gives the fields that the
 * page holds beside the record.
 */
export function useDraft<T extends object>(
  of: unknown[],
  ask: Ask<T>,
  written?: () => Partial<T>,
): KeptDraft<T> {
  const { earlier, keep } = useUnsavedChanges(of, (): Changes | undefined => draft.changes(written?.()))
  const draft = loadedRecord(ask, earlier)
  return Object.assign(draft, { keep })
}

/** It begins with the changes that an earlier page could not save, but for fields that have been saved since. */
export function loadedRecord<T extends object>(ask: Ask<T>, earlier?: Changes): Draft<T> {
  const newest = useNewest()
  const take = newestOnly((reply: ReplyEnvelope<T> | undefined) => {
    draft.failure = failureOf(reply)
    if (!draft.failure) draft.take(reply?.data)
  })
  const draft = Object.assign(editedRecord<T>(earlier), {
    failure: undefined as Failure | undefined,
    news: undefined as Promise<void> | undefined,
    load() {
      draft.awaitNews()
      draft.failure = undefined
      return (draft.news = take(newest(ask, draft.data !== undefined, draft.load)))
    },
  })
  return draft
}

/** The same for a record that its owner loads, such as the row of a list. */
export function editedRecord<T extends object>(earlier: Changes = {}): EditedRecord<T> {
  /** As the server has it. */
  let stored: Fields = {}
  /** What an answer that was on its way meanwhile may not know yet. */
  let justSaved: Fields = {}
  let lastSave: Promise<unknown> = Promise.resolve()

  /** Without Vue's proxies, which make comparing a long list slow. */
  const mine = (): Fields => toRaw(toRaw(record).data) ?? {}
  const isUntouched = (key: string) => isSame(mine()[key], stored[key])

  /** Of a save with this body. Fields that were picked, not typed, show once they are saved. */
  const saving = (body: Fields, fields = body) => ({
    body,
    fields,
    picked: Object.keys(fields).filter(isUntouched),
  })

  function wholeWith(fields: Fields) {
    const whole = { ...mine(), ...fields }
    const body = deepClone(whole)
    const changed = Object.keys(whole).filter((key) => !isSame(whole[key], stored[key]))
    // Fields that are undefined are not in the body: then the server has them no more either.
    return saving(body, Object.fromEntries(changed.map((key) => [key, body[key]])))
  }

  /** One save after the other. */
  function inTurn<Reply>(
    begin: () => ReturnType<typeof saving>,
    send: (body: Fields) => Promise<ReplyEnvelope<Reply> | undefined>,
    { showLoading = true }: CallOptions = {},
    isReady?: () => Promise<boolean>,
  ) {
    const session = getToken()
    const answer = (showLoading ? loading.during(lastSave) : lastSave).then(async () => {
      // What one member has written must not be saved for the next.
      if (!record.data || getToken() !== session) return
      if (isReady && (!(await isReady()) || getToken() !== session)) return
      const { body, fields, picked } = begin()
      const reply = await send(body)
      if (reply?.code === 0) {
        for (const key of picked.filter(isUntouched)) record.data[key] = copy(fields[key])
        Object.assign(stored, fields)
        Object.assign(justSaved, fields)
      }
      return reply
    })
    lastSave = answer.catch(() => undefined)
    // Also while it waits for earlier ones: the page beneath loads as soon as this one is left.
    return followChange(answer)
  }

  const record = reactive({
    data: undefined as Fields | undefined,
    awaitNews() {
      justSaved = {}
    },
    take(told: Fields | undefined) {
      const next: Fields = { ...told, ...justSaved }
      const news = Object.keys({ ...stored, ...next }).filter((key) => !isSame(next[key], stored[key]))
      const left = record.data ? {} : earlier
      record.data ??= {}
      for (const key of news) record.data[key] = merged(mine()[key], stored[key], next[key])
      stored = next
      for (const [key, { mine, theirs }] of Object.entries(left))
        if (isSame(theirs, stored[key])) record.data[key] = mine
    },
    save<Body extends object, Reply>(
      body: Body,
      send: (body: Body) => Promise<ReplyEnvelope<Reply> | undefined>,
      options?: CallOptions,
    ) {
      const begun = saving(deepClone(body) as Fields)
      return inTurn(
        () => begun,
        (fields) => send(fields as Body),
        options,
      )
    },
    saveWhole<Reply>(
      fields: Fields,
      send: (record: Fields) => Promise<ReplyEnvelope<Reply> | undefined>,
      options?: CallOptions,
      isReady?: () => Promise<boolean>,
    ) {
      return inTurn(() => wholeWith(fields), send, options, isReady)
    },
    isChanged: (...fields: string[]) =>
      (fields.length ? fields : Object.keys(mine())).some((key) => !isUntouched(key)),
    changes(fields: Fields = {}) {
      if (!record.data) return
      const wanted = { ...mine(), ...fields }
      const changed = Object.keys(wanted).filter((key) => !isSame(wanted[key], stored[key]))
      return Object.fromEntries(changed.map((key) => [key, { mine: wanted[key], theirs: stored[key] }]))
    },
  })
  return record as unknown as EditedRecord<T>
}

const isSame = (one: unknown, other: unknown) =>
  one === other ||
  (typeof one === 'object' && typeof other === 'object' && JSON.stringify(one) === JSON.stringify(other))

const idsOf = (value: unknown) =>
  Array.isArray(value) ? value.map((row: { id?: unknown } | null) => row?.id) : []

/** What the member has changed since `before`, in what is there `now`. */
function merged(mine: unknown, before: unknown, now: unknown): unknown {
  if (isSame(mine, before)) return copy(now)
  const ids = idsOf(mine)
  const areRows = ids.length && ids.every((id, place) => id !== undefined && ids.indexOf(id) === place)
  // Rows that the member has added, moved or taken out are the member's own.
  if (!areRows || !isSame(ids, idsOf(before)) || !Array.isArray(now)) return mine
  const [myRows, earlierRows] = [mine, before] as [Fields[], Fields[]]
  return (now as Fields[]).map((row) => {
    const [own, earlier] = [myRows[ids.indexOf(row.id)], earlierRows[ids.indexOf(row.id)]]
    if (!own || !earlier) return copy(row)
    const fields = Object.keys({ ...row, ...own })
    return Object.fromEntries(fields.map((key) => [key, merged(own[key], earlier[key], row[key])]))
  })
}

const copy = <Value>(value: Value): Value => (typeof value === 'object' && value ? deepClone(value) : value)

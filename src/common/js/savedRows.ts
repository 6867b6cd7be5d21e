import { reactive } from 'vue'
import type { CallOptions } from '@/config/service/reply'
import { onHide, onUnload } from '@/platform/pages'
import type { ReplyEnvelope } from '@/types/reply'
import type { EditedRecord } from './editedRecord'
import { useEditedRows, type EditedRowsOptions } from './editedRows'
import { failureOf, type Failure } from './loaded'
import { isDeletedBy } from './deletion'
import { useTimers } from './timers'

interface SavedRowsOptions<Row extends object> extends EditedRowsOptions<Row> {
  /** Saves one, whole. */
  send: (row: Row, options: CallOptions) => Promise<ReplyEnvelope | undefined>
}

/** Who types makes pauses: a request for each letter would keep a slow line busy. */
const PAUSE = 600

/**
 * Rows that the server gets while the member edits them, in the background: one request for each, its newest state last. What
 * was not taken stays unsaved, also when the page or the app has closed, until it is stored again. Before another page changes
 * the rows, or the member goes on, `storeAll` has to answer true.
 */
export function useSavedRows<Row extends { id: number }>({ send, ...options }: SavedRowsOptions<Row>) {
  const list = useEditedRows<Row>(options)
  const loadRows = list.load
  const timers = useTimers()
  let storing: Promise<boolean> | undefined
  /** Whose saves have failed since somebody last wanted all to be stored. */
  const failed = new Map<number, Failure>()
  /** Why the last save of a row has failed. */
  const failures = reactive(new Map<number, Failure>())
  /** Rows that the server is asked to delete. */
  const leaving = new Set<number>()
  const quietly = { showLoading: false }

  async function sendChanges(): Promise<boolean> {
    const isWaiting = ({ data }: EditedRecord<Row>) => !leaving.has(data!.id) && !failed.has(data!.id)
    const changed = () => list.changed().filter(isWaiting)

    async function sendRow({ data, sendNow }: EditedRecord<Row>) {
      const failure = failureOf(await sendNow((row) => send(row, quietly)))
      if (failure) failed.set(data!.id, failure)
    }

    while (changed().length) {
      const isSent = await list.sendInTurn(() => Promise.all(changed().map(sendRow)), quietly)
      if (!isSent) for (const { data } of changed()) failed.set(data!.id, 'lost')
    }
    failures.clear()
    for (const [id, failure] of failed) failures.set(id, failure)
    return !failed.size
  }

  /** Answers whether the server has all rows as they stand now. */
  function storeAll(): Promise<boolean> {
    timers.stop()
    failed.clear()
    storing ??= sendChanges().finally(() => (storing = undefined))
    return storing
  }

  /** Also sends what an earlier visit could not save. */
  async function load() {
    await loadRows()
    void storeAll()
  }

  onHide(() => void storeAll())
  onUnload(() => {
    // The page may be opened again before the answer has come.
    list.keep()
    void storeAll().then(list.keep)
  })

  return Object.assign(list, {
    load,
    storeAll,
    /** The member has changed something. */
    storeSoon() {
      timers.stop()
      timers.after(PAUSE, () => void storeAll())
    },
    /** Why a row is still unsaved, for `LoadFailure`. */
    failureOf: (id: number) => failures.get(id),
    /** Takes one out once the server has deleted it, which is asked after what it was sent before. Answers whether it has. */
    async remove(id: number, send: () => Promise<ReplyEnvelope | undefined>) {
      leaving.add(id)
      const record = list.recordOf(id)!
      const sendInTurn = () => record.save({}, send).finally(() => leaving.delete(id))
      const isDeleted = await isDeletedBy(sendInTurn, load)
      if (isDeleted) list.drop(id)
      return isDeleted
    },
  })
}

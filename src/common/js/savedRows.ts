import { reactive } from 'vue'
import type { CallOptions } from '@/config/service/reply'
import { onHide, onUnload } from '@/platform/pages'
import type { ReplyEnvelope } from '@/types/reply'
import { useEditedRows, type EditedRowsOptions } from './editedRows'
import { failureOf, type Failure } from './loaded'
import { useTimers } from './timers'

interface SavedRowsOptions<Row extends object> extends EditedRowsOptions<Row> {
  /** Saves one, whole. */
  send: (row: Row, options: CallOptions) => Promise<ReplyEnvelope | undefined>
}

/** Who types makes pauses: a request for each letter would keep a slow line busy. */
const PAUSE = 600

/**
 * Rows that the server gets while the member edits them, in the background: one request for each row at a time, its newest
 * state last. What was not taken stays unsaved, also when the page or the app has closed, until it is stored again. Before
 * another page changes the rows, or the member goes on, `storeAll` has to answer true.
 */
export function useSavedRows<Row extends { id: number }>({ send, ...options }: SavedRowsOptions<Row>) {
  const list = useEditedRows<Row>(options)
  const loadRows = list.load
  const timers = useTimers()
  const storing = new Map<number, Promise<boolean>>()
  /** Why the last save of a row has failed. */
  const failures = reactive(new Map<number, Failure>())
  /** Rows that the server is asked to delete. */
  const leaving = new Set<number>()
  const quietly = { showLoading: false }

  async function sendChanges(id: number): Promise<boolean> {
    const record = list.recordOf(id)
    while (record?.isChanged() && !leaving.has(id)) {
      const reply = await record.saveWhole({}, (row) => send(row, quietly), quietly)
      const failure = failureOf(reply)
      // The news that it was waiting for may tell that it has been deleted.
      if (!list.recordOf(id)) break
      if (failure) failures.set(id, failure)
      if (failure) return false
    }
    failures.delete(id)
    return true
  }

  function store(id: number): Promise<boolean> {
    const sending = storing.get(id) ?? sendChanges(id).finally(() => storing.delete(id))
    storing.set(id, sending)
    return sending
  }

  /** Answers whether the server has all rows as they stand now. */
  async function storeAll(): Promise<boolean> {
    timers.stop()
    const stored = await Promise.all((list.rows ?? []).map(({ id }) => store(id)))
    return stored.every(Boolean)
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
    /** Takes one out once the server has deleted it, which is asked after what it was sent before. */
    async remove(id: number, send: () => Promise<ReplyEnvelope | undefined>) {
      leaving.add(id)
      const reply = await list.recordOf(id)!.save({}, send)
      leaving.delete(id)
      if (reply?.code === 0) list.drop(id)
      // It may be gone all the same.
      if (!reply) void load()
      return reply?.code === 0
    },
  })
}

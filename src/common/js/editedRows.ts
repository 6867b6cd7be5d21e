import { computed, reactive, shallowRef } from 'vue'
import type { CallOptions } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'
import { editedRecord, type Changes, type EditedRecord } from './draft'
import { failureOf, useNewest, type Failure } from './loaded'
import { newestOnly } from './newestOnly'
import { useUnsavedChanges } from './unsaved'

export interface EditedRowsOptions<Row extends object> {
  /** What the rows are of, such as a page and its task. */
  of: unknown[]
  /** Lists them. */
  ask: (options: CallOptions) => Promise<ReplyEnvelope<Row[]> | undefined>
}

export interface EditedRows<Row extends object> {
  /** Missing until they have come. */
  readonly rows?: Row[]
  /** Of the last load, until the next one begins. */
  readonly failure?: Failure
  load: () => Promise<void>
  /** Something here is not on the server yet. */
  isChanged: () => boolean
  recordOf: (id: number) => EditedRecord<Row> | undefined
  /** Takes out a row that the server has deleted. */
  drop: (id: number) => void
  /** Keeps what is changed, also when the page has closed. */
  keep: () => void
}

/**
 * Rows of the server that the member edits. What is changed here stays, field by field, when they are loaded anew, and
 * outlives a reload. Saving it is the owner's affair.
 */
export function useEditedRows<Row extends { id: number }>({
  of,
  ask,
}: EditedRowsOptions<Row>): EditedRows<Row> {
  const { earlier, keep } = useUnsavedChanges(of, changes)
  const records = shallowRef<EditedRecord<Row>[]>()
  /** An answer that is on its way may still have them. */
  const deleted = new Set<number>()

  function changes(): Record<string, Changes> | undefined {
    const entries = records.value?.map((record) => [record.data!.id, record.changes()!] as const)
    return entries && Object.fromEntries(entries.filter(([, fields]) => Object.keys(fields).length))
  }

  const recordOf = (id: number) => records.value?.find(({ data }) => data!.id === id)

  const newest = useNewest()
  const take = newestOnly((reply: ReplyEnvelope<Row[]> | undefined) => {
    list.failure = failureOf(reply)
    if (list.failure) return
    const rows = (reply?.data ?? []).filter(({ id }) => !deleted.has(id))
    records.value = rows.map((row) => {
      const record = recordOf(row.id) ?? editedRecord<Row>(earlier?.[row.id])
      record.take(row)
      return record
    })
  })

  const list = reactive({
    rows: computed(() => records.value?.map(({ data }) => data!)),
    failure: undefined as Failure | undefined,
    load() {
      for (const record of records.value ?? []) record.awaitNews()
      list.failure = undefined
      return take(newest(ask, records.value !== undefined, list.load))
    },
    isChanged: () => records.value?.some((record) => record.isChanged()) ?? false,
    recordOf,
    drop(id: number) {
      deleted.add(id)
      records.value = records.value?.filter(({ data }) => data!.id !== id)
    },
    keep,
  })
  return list as EditedRows<Row>
}

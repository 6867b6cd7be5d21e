import { computed, reactive, shallowRef } from 'vue'
import { editedRecord, type Changes, type EditedRecord } from './editedRecord'
import { loadable, type Ask, type Loadable } from './news'
import { useUnsavedChanges } from './unsaved'

export interface EditedRowsOptions<Row extends object> {
  /** What the rows are of, such as a page and its task. */
  of: unknown[]
  /** Lists them. */
  ask: Ask<Row[]>
}

export interface EditedRows<Row extends object> extends Loadable {
  /** Missing until they have come. */
  readonly rows?: Row[]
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

  /** Of all rows at once, however many are about to be saved. */
  let news: Promise<boolean> | undefined
  function takeNews(): Promise<boolean> {
    news ??= list.takeNews().finally(() => (news = undefined))
    return news
  }

  function changes(): Record<string, Changes> | undefined {
    const entries = records.value?.map((record) => [record.data!.id, record.changes()!] as const)
    return entries && Object.fromEntries(entries.filter(([, fields]) => Object.keys(fields).length))
  }

  const recordOf = (id: number) => records.value?.find(({ data }) => data!.id === id)

  /** The server is asked; gives what takes its answer. */
  function awaitNews() {
    const takes = new Map(records.value?.map((record) => [record.data!.id, record.awaitNews()]))
    return (told: Row[] = []) => {
      const rows = told.filter(({ id }) => !deleted.has(id))
      records.value = rows.map((row) => {
        const record = recordOf(row.id) ?? editedRecord<Row>({ earlier: earlier?.[row.id], takeNews })
        const take = takes.get(row.id) ?? record.take
        take(row)
        return record
      })
    }
  }

  const edited = reactive({
    rows: computed(() => records.value?.map(({ data }) => data!)),
    isChanged: () => records.value?.some((record) => record.isChanged()) ?? false,
    recordOf,
    drop(id: number) {
      deleted.add(id)
      records.value = records.value?.filter(({ data }) => data!.id !== id)
    },
    keep,
    awaitNews,
  })
  const list = loadable(edited, ask, () => records.value !== undefined)
  return list as unknown as EditedRows<Row>
}

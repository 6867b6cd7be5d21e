import { computed, reactive, shallowRef } from 'vue'
import type { CallOptions } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'
import { editedRecord, type Changes, type EditedRecord } from './editedRecord'
import { loadable, type Ask, type Loadable } from './loadable'
import { createQueue } from './queue'
import { queueSave, type SaveQueue } from './saveQueue'
import { useUnsavedChanges } from './unsaved'

export interface EditedRowsOptions<Row extends object> {
  /** What the rows are of, such as a page and its task. */
  of: unknown[]
  /** Lists them. */
  ask: Ask<Row[]>
  /** That of the record which they are part of, where other pages save it too. */
  queue?: SaveQueue
}

export interface EditedRows<Row extends object> extends Loadable {
  /** Missing until they have come. */
  readonly rows?: Row[]
  /** Those in which something, or one of these fields, is not on the server yet. */
  changed: (...fields: (keyof Row & string)[]) => EditedRecord<Row>[]
  isChanged: (...fields: (keyof Row & string)[]) => boolean
  recordOf: (id: number) => EditedRecord<Row> | undefined
  /** Sends changes once earlier saves have ended, and the rows are as the server has them by then; without news it does not. */
  sendInTurn: <Reply>(send: () => Promise<Reply>, options?: CallOptions) => Promise<Reply | undefined>
  /**
   * Saves these fields with one request. All rows go out, as the server may take them for the whole list. Answers whether it has
   * them.
   */
  save: (
    fields: (keyof Row & string)[],
    send: (rows: Row[]) => Promise<ReplyEnvelope | undefined>,
  ) => Promise<boolean>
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
  queue = createQueue(),
}: EditedRowsOptions<Row>): EditedRows<Row> {
  const { earlier, keep } = useUnsavedChanges(of, changes)
  const records = shallowRef<EditedRecord<Row>[]>()
  /** An answer that is on its way may still have them. */
  const deleted = new Set<number>()
  let asked = 0
  let answered = 0

  function changes(): Record<string, Changes> | undefined {
    const entries = records.value?.map((record) => [record.data!.id, record.changes()!] as const)
    return entries && Object.fromEntries(entries.filter(([, fields]) => Object.keys(fields).length))
  }

  const changed = (...fields: (keyof Row & string)[]) =>
    records.value?.filter((record) => record.isChanged(...fields)) ?? []
  const recordOf = (id: number) => records.value?.find(({ data }) => data!.id === id)

  /** The server is asked; gives what takes its answer, unless a later one has overtaken it. */
  function awaitNews() {
    const question = ++asked
    const takes = new Map(records.value?.map((record) => [record.data!.id, record.awaitNews()]))
    return (told: Row[] = []) => {
      if (question < answered) return
      answered = question
      const rows = told.filter(({ id }) => !deleted.has(id))
      records.value = rows.map((row) => {
        const record = recordOf(row.id) ?? editedRecord<Row>({ earlier: earlier?.[row.id], queue })
        const take = takes.get(row.id) ?? record.take
        take(row)
        return record
      })
    }
  }

  const edited = reactive({
    rows: computed(() => records.value?.map(({ data }) => data!)),
    changed,
    isChanged: (...fields: (keyof Row & string)[]) => changed(...fields).length > 0,
    recordOf,
    sendInTurn: <Reply>(send: () => Promise<Reply>, options?: CallOptions) =>
      queueSave(queue, send, { ...options, takeNews: list.takeNews }),
    async save(
      fields: (keyof Row & string)[],
      send: (rows: Row[]) => Promise<ReplyEnvelope | undefined>,
    ): Promise<boolean> {
      const reply = await list.sendInTurn(async () => {
        const answer = send(edited.rows!)
        await Promise.all(changed(...fields).map((record) => record.sendNow(() => answer, ...fields)))
        return answer
      })
      return reply?.code === 0
    },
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

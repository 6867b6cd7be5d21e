import { computed, reactive, ref } from 'vue'
import type { CallOptions } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'
import { useDraft, type Changes, type Draft } from './draft'
import { useUnsavedChanges } from './unsaved'

interface SavedRowsOptions<Row extends object> {
  /** What the rows are of, such as a page and its task. */
  of: unknown[]
  /** Lists them. */
  ask: (options: CallOptions) => Promise<ReplyEnvelope<Row[]> | undefined>
  /** Saves one, whole. */
  send: (row: Row, options: CallOptions) => Promise<ReplyEnvelope | undefined>
}

/**
 * Rows that the server gets while the member edits them, in the background: one request at a time, each row's newest state
 * last. What was not taken stays unsaved, also over a reload, until it is stored again. Before another page changes the
 * rows, or the member goes on, `storeAll` has to answer true.
 */
export function useSavedRows<Row extends { id: number }>({ of, ask, send }: SavedRowsOptions<Row>) {
  const { earlier } = useUnsavedChanges(of, (): Changes | undefined => draft.changes())
  /** In the server's order, which the record by id does not keep. */
  const ids = ref<number[]>([])
  const draft: Draft<Record<string, Row>> = useDraft(async (options) => {
    const reply = await ask(options)
    const rows = reply?.data ?? []
    if (reply?.code === 0) ids.value = rows.map(({ id }) => id)
    return reply && { ...reply, data: Object.fromEntries(rows.map((row) => [row.id, row])) }
  }, earlier)

  const storing = new Map<number, Promise<boolean>>()
  const quietly = { showLoading: false }

  async function sendChanges(id: number): Promise<boolean> {
    while (draft.isChanged(String(id))) {
      const body = { [id]: draft.data![id]! }
      const reply = await draft.save(body, (rows) => send(rows[id]!, quietly), quietly)
      if (reply?.code !== 0) return false
    }
    return true
  }

  /** Answers whether the server has the row as it stands now. */
  function store(id: number): Promise<boolean> {
    const sending = storing.get(id) ?? sendChanges(id).finally(() => storing.delete(id))
    storing.set(id, sending)
    return sending
  }

  return reactive({
    /** Missing until they have come. */
    rows: computed(() => draft.data && ids.value.flatMap((id) => draft.data?.[id] ?? [])),
    failure: computed(() => draft.failure),
    load: draft.load,
    store,
    storeAll: async () => (await Promise.all(ids.value.map(store))).every(Boolean),
  })
}

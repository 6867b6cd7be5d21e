import { reactive } from 'vue'
import type { ReplyEnvelope } from '@/types/reply'

/** `more`: the next page can be asked for; `failed`: the same page can be asked for again. */
export type ListStatus = 'more' | 'loading' | 'noMore' | 'failed'

interface PagedListOptions<T> {
  /** Asks the server for one page, counted from 1. */
  ask: (pageNum: number, pageSize: number) => Promise<ReplyEnvelope<T[]> | undefined>
  pageSize?: number
  /** Completes the rows of a page before they are shown. */
  prepare?: (rows: T[]) => T[] | Promise<T[]>
}

export interface PagedList<T> {
  readonly rows: T[]
  readonly status: ListStatus
  /** Rows of all pages, as the server counts them. */
  readonly total: number
  /** Loads the next page, one at a time; nothing after the last. */
  next: () => Promise<void>
  /** Begins again with the first page; what an earlier load still brings is dropped. */
  restart: () => Promise<void>
}

/** A list that the server gives page by page; `PagedListEnd` shows its state below the rows. */
export function usePagedList<T extends object>({
  ask,
  pageSize = 10,
  prepare = (rows) => rows,
}: PagedListOptions<T>): PagedList<T> {
  let pageNum = 1
  let run = 0

  async function load(): Promise<void> {
    const thisRun = run
    list.status = 'loading'
    const reply = await ask(pageNum, pageSize)
    const rows = reply?.code === 0 ? await prepare(reply.data ?? []) : []
    if (thisRun !== run) return
    if (reply?.code !== 0) {
      list.status = 'failed'
      return
    }
    list.total = reply.total ?? 0
    list.rows.push(...(rows as typeof list.rows))
    list.status = pageNum < list.total / pageSize ? 'more' : 'noMore'
    if (list.status === 'more') pageNum += 1
  }

  const list = reactive({
    rows: [] as T[],
    status: 'more' as ListStatus,
    total: 0,
    async next() {
      if (list.status === 'more' || list.status === 'failed') await load()
    },
    async restart() {
      run += 1
      pageNum = 1
      list.rows = []
      await load()
    },
  })
  return list as PagedList<T>
}

import { reactive } from 'vue'
import type { ReplyEnvelope } from '@/types/reply'

/** `more`: there is a next page; `failed`: the next page did not come and can be asked for again. */
type ListStatus = 'more' | 'loading' | 'noMore' | 'failed'

interface PagedListOptions<T> {
  /** Asks the server for one page, counted from 1. */
  ask: (pageNum: number, pageSize: number) => Promise<ReplyEnvelope<T[]> | undefined>
  pageSize?: number
  /** Completes the rows of a page before they are shown. */
  prepare?: (rows: T[]) => T[]
  /** Names a row. One that moved on to the next page since the last one came is not shown twice. */
  idKey?: keyof T
}

export interface PagedList<T> {
  readonly rows: T[]
  readonly status: ListStatus
  /** The rows are being asked for anew while they are still shown. */
  readonly refreshing: boolean
  /** Rows of all pages, as the server counts them. */
  readonly total: number
  /** Loads the next page, one at a time; nothing after the last. `PagedListEnd` calls it when it comes into view. */
  next: () => Promise<void>
  /** For another question, such as a new search: empties the list and loads the first page. */
  restart: () => Promise<void>
  /**
   * Asks the same question anew. The rows stay where they are until as many pages are there to replace them, or
   * only as many as given; when that fails the list goes on as before.
   */
  refresh: (pages?: number) => Promise<void>
  /** Appends the first page once more, for a list without an end; only after the last page. */
  again: () => Promise<void>
}

/** A list that the server gives page by page. The newest start wins: what an earlier load still brings is dropped. */
export function usePagedList<T extends object>({
  ask,
  pageSize = 10,
  prepare = (rows) => rows,
  idKey,
}: PagedListOptions<T>): PagedList<T> {
  /** The last page that is there. */
  let reached = 0
  let newestLoad = 0

  /** Appends the pages from `first` to `last` to these rows, and shows them when all have come. */
  async function load(rows: T[], first: number, last = first): Promise<void> {
    const thisLoad = ++newestLoad
    let pageNum = first - 1
    let total = 0
    do {
      pageNum += 1
      const reply = await ask(pageNum, pageSize)
      if (thisLoad !== newestLoad) return
      if (reply?.code !== 0) return fail()
      rows = [...rows, ...newRows(prepare(reply.data ?? []), rows)]
      total = reply.total ?? 0
    } while (pageNum < last && pageNum < total / pageSize)
    reached = pageNum
    list.rows = rows as typeof list.rows
    list.total = total
    list.status = pageNum < total / pageSize ? 'more' : 'noMore'
    list.refreshing = false
  }

  function fail() {
    if (!list.refreshing) list.status = 'failed'
    list.refreshing = false
  }

  function newRows(page: T[], before: T[]): T[] {
    if (!idKey) return page
    const known = new Set(before.map((row) => row[idKey]))
    return page.filter((row) => !known.has(row[idKey]))
  }

  const list = reactive({
    rows: [] as T[],
    status: 'more' as ListStatus,
    refreshing: false,
    total: 0,
    async next() {
      if (list.refreshing || (list.status !== 'more' && list.status !== 'failed')) return
      list.status = 'loading'
      await load(list.rows as T[], reached + 1)
    },
    async restart() {
      reached = 0
      list.rows = []
      list.status = 'loading'
      list.refreshing = false
      await load([], 1)
    },
    async refresh(pages = reached) {
      if (!reached) return list.restart()
      // A next page that was under way is given up.
      if (list.status === 'loading') list.status = 'more'
      list.refreshing = true
      await load([], 1, pages)
    },
    async again() {
      if (list.status !== 'noMore') return
      list.status = 'loading'
      await load(list.rows as T[], 1)
    },
  })
  return list as PagedList<T>
}

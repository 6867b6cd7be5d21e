import { reactive } from 'vue'
import type { CallOptions } from '@/config/service/reply'
import { endPullDown, onPullDown } from '@/platform/pages'
import type { ReplyEnvelope } from '@/types/reply'
import { failureOf, useNewest, type Failure } from './loaded'

/** `more`: there is a next page; `failed`: the next page did not come and can be asked for again. */
type ListStatus = 'more' | 'loading' | 'noMore' | 'failed'

export interface PagedListOptions<T> {
  /** Asks the server for one page, counted from 1. */
  ask: (pageNum: number, pageSize: number, options: CallOptions) => Promise<ReplyEnvelope<T[]> | undefined>
  pageSize?: number
  /** How many pages the list begins with, in one request. */
  firstPages?: number
  /** Completes the rows of a page before they are shown. */
  prepare?: (rows: T[]) => T[]
  /** Names a row. One that moved on to the next page since the last one came is not shown twice. */
  idKey?: keyof T | ((row: T) => unknown)
}

export interface PagedList<T> {
  readonly rows: T[]
  readonly status: ListStatus
  /** Why the last load failed. */
  readonly failure?: Failure
  /** The rows are being asked for anew while they are still shown. */
  readonly refreshing: boolean
  /** Rows of all pages, as the server counts them. */
  readonly total: number
  /** Loads the next page, one at a time; nothing after the last. `PagedListEnd` calls it when it comes into view. */
  next: () => Promise<void>
  /** For another question, such as a new search: empties the list and loads the first page. */
  restart: () => Promise<void>
  /**
   * Asks the same question anew, for as many rows as there are, in one request. The rows stay where they are until then;
   * when it fails the list goes on as before.
   */
  refresh: () => Promise<void>
  /** Takes out a row that the server has deleted. The list needs an `idKey`. */
  remove: (row: T) => void
  /** Appends the first page once more, for a list without an end; only after the last page. */
  again: () => Promise<void>
}

/** A list that the server gives page by page. The newest start wins: what an earlier load still brings is dropped. */
export function usePagedList<T extends object>({
  ask,
  pageSize = 10,
  firstPages = 1,
  prepare = (rows) => rows,
  idKey,
}: PagedListOptions<T>): PagedList<T> {
  const idOf = (row: T) => (typeof idKey === 'function' ? idKey(row) : row[idKey!])
  /** How many of the server's rows lie behind us. */
  let passed = 0
  let newestLoad = 0
  const newest = useNewest()

  /** Appends a page of this size to these rows, and shows them when it has come. */
  async function load(rows: T[], pageNum: number, size = pageSize): Promise<void> {
    const thisLoad = ++newestLoad
    const asking = newest((options) => ask(pageNum, size, options), list.refreshing, list.refresh)
    const reply = await asking
    if (thisLoad !== newestLoad) return
    list.failure = failureOf(reply)
    if (list.failure) {
      if (!list.refreshing) list.status = 'failed'
    } else {
      const { data = [], total = 0 } = reply ?? {}
      // A server may give fewer rows at once than are asked for.
      passed = size > pageSize ? data.length : pageNum * size
      list.rows = [...rows, ...newRows(prepare(data ?? []), rows)] as typeof list.rows
      list.total = total
      list.status = passed < total ? 'more' : 'noMore'
    }
    list.refreshing = false
  }

  function newRows(page: T[], before: T[]): T[] {
    if (!idKey) return page
    const known = new Set(before.map(idOf))
    return page.filter((row) => !known.has(idOf(row)))
  }

  const list = reactive({
    rows: [] as T[],
    status: 'more' as ListStatus,
    failure: undefined as Failure | undefined,
    refreshing: false,
    total: 0,
    async next() {
      if (list.refreshing || (list.status !== 'more' && list.status !== 'failed')) return
      list.status = 'loading'
      await load(list.rows as T[], Math.floor(passed / pageSize) + 1)
    },
    async restart() {
      passed = 0
      list.rows = []
      list.status = 'loading'
      list.refreshing = false
      await load([], 1, firstPages * pageSize)
    },
    async refresh() {
      if (!passed) return list.restart()
      // A next page that was under way is given up.
      if (list.status === 'loading') list.status = 'more'
      list.refreshing = true
      await load([], 1, Math.ceil(passed / pageSize) * pageSize)
    },
    remove(row: T) {
      list.rows = (list.rows as T[]).filter((one) => idOf(one) !== idOf(row)) as typeof list.rows
      // The rows behind it have moved up: the next page begins with one that was on the last.
      passed -= 1
      list.total -= 1
      // What is under way may still hold it.
      if (list.refreshing) return void list.refresh()
      newestLoad += 1
      if (list.status === 'loading') list.status = 'more'
    },
    async again() {
      if (list.status !== 'noMore') return
      list.status = 'loading'
      await load(list.rows as T[], 1)
    },
  })
  return list as PagedList<T>
}

/** The `ask` of a list that the server gives whole: it is still shown page by page, since hundreds at once stop a phone. */
export function inPages<T>(
  askAll: (options: CallOptions) => Promise<ReplyEnvelope<T[]> | undefined>,
): PagedListOptions<T>['ask'] {
  let whole: ReturnType<typeof askAll> | undefined
  return async (pageNum, pageSize, options) => {
    let reply = pageNum > 1 ? await whole : undefined
    // Since the last page a refresh may have failed.
    if (reply?.code !== 0) reply = await (whole = askAll(options))
    const rows = reply?.data ?? []
    return (
      reply && {
        ...reply,
        data: rows.slice((pageNum - 1) * pageSize, pageNum * pageSize),
        total: rows.length,
      }
    )
  }
}

/** For a page whose members pull it down for newer rows. The list itself shows that they are on their way. */
export function refreshOnPull(list: Pick<PagedList<object>, 'refresh'>): void {
  onPullDown(() => {
    void list.refresh()
    endPullDown()
  })
}

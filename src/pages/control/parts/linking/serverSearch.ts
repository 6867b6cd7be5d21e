import { onUnmounted, reactive } from 'vue'
import type { Failure } from '@/common/js/loaded'
import { useTimers } from '@/common/js/timers'
import { askPc } from '@/components/live/pcSuite'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { onHide, onShow } from '@/platform/pages'
import type { ListedServer, LiveFindDevice } from '@/types/liveDevice'
import { reachableServers } from './deviceCodes'

/** An AI live server on a page that offers them. */
export interface ServerRow {
  name: string
  /** Missing where the member has used it before, and it has not been found now. */
  server?: LiveFindDevice
}

export interface ServerSearch {
  rows: ServerRow[]
  isSearching: boolean
  failure?: Failure
  /** Looks again; missing where there is nothing to look for. */
  search?: () => unknown
}

interface Finding {
  /** Those that the member has used before. */
  usedBefore: ServerRow[]
  /** Ends with the search: another one has begun, or the page is no longer seen. */
  signal: AbortSignal
  /** Shows these rows in place of all others, if there are any, and begins to add what was found. */
  show: (rows: ServerRow[] | undefined, found?: ServerRow[]) => void
  /** In place of a row of the same name. */
  add: (row: ServerRow) => void
}

/**
 * The AI live servers that `find` finds, among those that the member has used before. It looks for them each time the page
 * is shown; they appear one after the other, with this pause between them.
 */
export function useServerSearch(
  find: (finding: Finding) => Promise<Failure | undefined>,
  pause: number,
): ServerSearch {
  const timers = useTimers()
  const found = reactive({
    rows: [] as ServerRow[],
    isSearching: true,
    failure: undefined as Failure | undefined,
    search: () => begin(!usedBefore),
  })
  let waiting: ServerRow[] = []
  /** Once they have come. */
  let usedBefore: ServerRow[] | undefined
  let current = new AbortController()

  function end() {
    current.abort()
    current = new AbortController()
    return current.signal
  }

  async function begin(isAnew: boolean) {
    const signal = end()
    found.isSearching = true
    found.failure = undefined
    const failure = await look(signal, isAnew)
    if (signal.aborted) return
    found.failure = failure
    found.isSearching = false
  }

  async function look(signal: AbortSignal, isAnew: boolean) {
    if (isAnew) {
      const options = { showLoading: false, isChange: false }
      const reply = await SERVICE.POSTREQUEST<string[]>(API.live.control.historyDevice, {}, options)
      if (signal.aborted) return
      if (!reply) return 'lost'
      if (reply.code === 0) usedBefore = (reply.data ?? []).map((name) => ({ name }))
    }
    return find({ usedBefore: usedBefore ?? [], signal, show, add: (row) => waiting.push(row) })
  }

  function show(rows = found.rows, added: ServerRow[] = []) {
    timers.stop()
    found.rows = rows
    waiting = added
    merge()
    timers.every(pause, merge)
  }

  function merge() {
    const row = waiting.shift()
    if (!row) return
    const at = found.rows.findIndex(({ name }) => name === row.name)
    found.rows.splice(at < 0 ? found.rows.length : at, 1, row)
  }

  onShow(() => begin(true))
  onHide(() => {
    end()
    timers.stop()
  })
  onUnmounted(end)
  return found
}

/** The PC looks for servers while it is asked. */
const MOST_QUESTIONS = 5

/** The AI live servers that the linked PC knows. */
export function usePcServers(serverOf: (listed: ListedServer) => LiveFindDevice): ServerSearch {
  return useServerSearch(async ({ usedBefore, signal, show }) => {
    for (let asked = 0; asked < MOST_QUESTIONS; asked++) {
      const reply = await askPc<{ servers?: ListedServer[] }>(API.live.device.pcServerList)
      if (signal.aborted) return
      if (!reply) return 'lost'
      if (reply.code !== 0) return 'refused'
      const servers = reply.data?.servers ?? []
      if (!servers.length) continue
      const found = reachableServers(servers).map((one) => ({ name: one.name, server: serverOf(one) }))
      return void show([...usedBefore], found)
    }
  }, 500)
}

import { shallowReactive } from 'vue'
import { newestOnly } from '@/common/js/newestOnly'
import { SERVICE } from '@/config/service'
import type { ReplyEnvelope } from '@/types/reply'

/** What a block of the home page shows: the best rows of one platform. */
export interface TopList<T> {
  /** Missing until the platform's first answer. */
  readonly rows?: T[]
  /** The last load brought no list. */
  readonly failed: boolean
  load: (platform: string | undefined) => Promise<void>
  /** The load could not even begin. */
  fail: () => void
  /** The way on after a failure. */
  retry: () => void
}

export function useTopList<T extends object>(path: string, retry: () => void): TopList<T> {
  let shownPlatform: string | undefined
  const take = newestOnly((reply: ReplyEnvelope<T[]> | undefined) => {
    // Without any answer the rows that are there stay.
    if (reply) list.rows = reply.data ?? (reply.code === 0 ? [] : undefined)
    list.failed = !list.rows
  })

  const list = shallowReactive({
    rows: undefined as T[] | undefined,
    failed: false,
    async load(platform: string | undefined) {
      if (platform !== shownPlatform) list.rows = undefined
      shownPlatform = platform
      list.failed = false
      await take(SERVICE.POSTREQUEST<T[]>(path, { platform: platform ?? null }, { showLoading: false }))
    },
    fail() {
      list.failed = !list.rows
    },
    retry,
  })
  return list
}

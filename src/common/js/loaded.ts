import { shallowReactive } from 'vue'
import type { ReplyEnvelope } from '@/types/reply'
import { newestOnly } from './newestOnly'

/** Why something did not come: the server refused it, or no answer came. */
export type Failure = 'refused' | 'lost'

export const failureOf = (reply: ReplyEnvelope | undefined): Failure | undefined =>
  reply ? (reply.code === 0 ? undefined : 'refused') : 'lost'

export interface Loaded<T> {
  /** Missing until it has come; a later failure leaves what is there. */
  readonly data?: T
  /** Of the last load, until the next one begins; `LoadFailure` tells the member. */
  readonly failure?: Failure
  load: () => Promise<void>
}

/** What a page asks the server for in one call, now and each time it is shown; `empty` stands for a reply without data. */
export function useLoaded<T>(empty: T, ask: () => Promise<ReplyEnvelope<T> | undefined>): Loaded<T> {
  const take = newestOnly((reply: ReplyEnvelope<T> | undefined) => {
    loaded.failure = failureOf(reply)
    if (!loaded.failure) loaded.data = reply?.data ?? empty
  })
  const loaded = shallowReactive({
    data: undefined as T | undefined,
    failure: undefined as Failure | undefined,
    load() {
      loaded.failure = undefined
      return take(ask())
    },
  })
  return loaded
}

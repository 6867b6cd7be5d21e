import { shallowReactive } from 'vue'
import type { CallOptions } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'
import { newestOnly } from './newestOnly'

/** Why something did not come: the server refused it, or no answer came. */
export type Failure = 'refused' | 'lost'

export const failureOf = (reply: ReplyEnvelope | undefined): Failure | undefined =>
  reply ? (reply.code === 0 ? undefined : 'refused') : 'lost'

/**
 * For a call whose answer has its place on the page: no indicator covers the page, and `LoadFailure` stands in an empty
 * place. Only where something stands already does a toast tell that nothing newer came.
 */
export const inPlace = (isFilled: boolean): CallOptions => ({
  showLoading: false,
  showError: isFilled,
  showNoAnswer: isFilled,
})

export interface Loaded<T> {
  /** Missing until it has come; a later failure leaves what is there. */
  readonly data?: T
  /** Of the last load, until the next one begins; `LoadFailure` tells the member. */
  readonly failure?: Failure
  load: () => Promise<void>
}

/**
 * What a page asks the server for in one call, now and each time it is shown; `empty` stands for a reply without data. Where
 * such a reply is no news, `keeps` leaves what is there.
 */
export function useLoaded<T>(
  empty: T,
  ask: (options: CallOptions) => Promise<ReplyEnvelope<T> | undefined>,
  { keeps = false } = {},
): Loaded<T> {
  const take = newestOnly((reply: ReplyEnvelope<T> | undefined) => {
    loaded.failure = failureOf(reply)
    if (!loaded.failure) loaded.data = reply?.data ?? (keeps ? loaded.data : undefined) ?? empty
  })
  const loaded = shallowReactive({
    data: undefined as T | undefined,
    failure: undefined as Failure | undefined,
    load() {
      loaded.failure = undefined
      return take(ask(inPlace(loaded.data !== undefined)))
    },
  })
  return loaded
}

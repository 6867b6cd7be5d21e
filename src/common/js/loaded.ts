import { onScopeDispose, shallowReactive } from 'vue'
import { afterChanges } from '@/config/service/changes'
import { hasSessionEnded, messageOf, type CallOptions } from '@/config/service/reply'
import { systemText } from '@/platform/locale'
import { loading } from '@/platform/notice'
import type { ReplyEnvelope } from '@/types/reply'
import { newestOnly } from './newestOnly'
import { showToast } from './util/toast'

/**
 * Why something did not come: what the server answered when it refused, or that it did without a word, or no answer; or the
 * page was opened by an address that names `nothing`.
 */
export type Failure = ReplyEnvelope | 'refused' | 'lost' | 'nothing'

export const failureOf = (reply: ReplyEnvelope | undefined): Failure | undefined =>
  reply ? (reply.code === 0 ? undefined : reply) : 'lost'

/** The server has one code for all its refusals. */
const GONE = /不存在|已(被)?删除|已下架|已失效/

/** Whether the server has refused because there is no such thing, or no longer. */
export const isGone = (failure: Failure | undefined): boolean =>
  typeof failure === 'object' && GONE.test(failure.msg ?? '')

/** What the server says, or that it says nothing, in the member's language. */
export function failureText(failure: Failure): string {
  if (failure === 'lost') return systemText(hasSessionEnded() ? 'signInAgain' : 'lost')
  return (typeof failure === 'object' && messageOf(failure)) || systemText('refused')
}

/**
 * For a call whose answer has its place on the page: no indicator covers the page, and `LoadFailure` stands in an empty
 * place. Only where something stands already does a toast tell that nothing newer came.
 */
export const inPlace = (isFilled: boolean): CallOptions => ({
  showLoading: false,
  showError: isFilled,
  showNoAnswer: isFilled,
  isChange: false,
})

/**
 * For everything that loads: what the page above has just saved is waited for, or loaded `again` when it has been answered
 * late. Nothing is once the component that loads is gone.
 */
export function useNewest() {
  let isOver = false
  onScopeDispose(() => (isOver = true), true)
  return <T>(ask: (options: CallOptions) => Promise<T>, isFilled: boolean, again: () => unknown) =>
    afterChanges(
      () => ask(inPlace(isFilled)),
      () => isOver || again(),
    )
}

export interface Loaded<T> {
  /** Missing until it has come. A later failure leaves what is there, unless the server says that it is gone. */
  readonly data?: T
  /** Of the last load, until the next one begins; `LoadFailure` tells the member. */
  readonly failure?: Failure
  load: () => Promise<void>
}

/** Takes out a row that the server has deleted, and loads the list anew: should that fail, the row is gone all the same. */
export function dropRow<Row>(list: Loaded<Row[]>, row: Row): Promise<void> {
  Object.assign(list, { data: list.data?.filter((one) => one !== row) })
  return list.load()
}

/**
 * What a page asks the server for in one call, now and each time it is shown; `empty` stands for a reply without data. Where
 * such a reply is no news, `keeps` leaves what is there. It begins with what is `known` from before. `makes` is for a call
 * that makes something new each time: no late save has it asked again.
 */
export function useLoaded<T>(
  empty: T,
  ask: (options: CallOptions) => Promise<ReplyEnvelope<T> | undefined>,
  { keeps = false, known, makes = false }: { keeps?: boolean; known?: T; makes?: boolean } = {},
): Loaded<T> {
  const newest = useNewest()
  const take = newestOnly((reply: ReplyEnvelope<T> | undefined) => {
    loaded.failure = failureOf(reply)
    if (!loaded.failure) loaded.data = reply?.data ?? (keeps ? loaded.data : undefined) ?? empty
    else if (isGone(loaded.failure)) loaded.data = undefined
  })
  const loaded = shallowReactive({
    data: known as T | undefined,
    failure: undefined as Failure | undefined,
    load() {
      loaded.failure = undefined
      const isFilled = loaded.data !== undefined
      return take(makes ? ask(inPlace(isFilled)) : newest(ask, isFilled, loaded.load))
    },
  })
  return loaded
}

/**
 * Before the member's money or goods go by what the page has `shown`: asks whether that still holds. What was changed
 * elsewhere meanwhile stands on the page then, and the member decides anew.
 */
export async function isStillShown(
  loaded: Loaded<unknown>,
  shown: () => unknown,
  change: string,
): Promise<boolean> {
  const before = JSON.stringify(shown())
  await loading.during(loaded.load())
  if (loaded.failure) return false
  return JSON.stringify(shown()) === before || showToast(change)
}

import type { CallOptions } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'
import { failureOf, useNewest, type Failure } from './loaded'
import { newestOnly } from './newestOnly'

export type Ask<T> = (options: CallOptions) => Promise<ReplyEnvelope<T> | undefined>

/** What the member edits, which lets what is told since stand beside it. */
interface Edited<T> {
  /** To be called when the server is asked; gives what takes the answer. */
  awaitNews: () => (told: T | undefined) => void
}

export interface Loadable {
  /** Of the last load, until the next one begins. */
  failure?: Failure
  /** Asks the server, and takes what it tells. */
  load: () => Promise<void>
  /** The same in the background, for who goes on with what the server has now. Answers whether it has told. */
  takeNews: () => Promise<boolean>
  /** The last load, which may be under way. */
  news?: Promise<void>
}

/** Gives what is edited its ways to load. Where it `hasCome`, a failed load leaves it there. */
export function loadable<T, Own extends Edited<T>>(
  edited: Own,
  ask: Ask<T>,
  hasCome: () => boolean,
): Own & Loadable {
  async function askForNews(options: CallOptions) {
    const take = edited.awaitNews()
    return { reply: await ask(options), take }
  }

  const newest = useNewest()
  const takeNewest = newestOnly(({ reply, take }: Awaited<ReturnType<typeof askForNews>>) => {
    loaded.failure = failureOf(reply)
    if (!loaded.failure) take(reply?.data)
  })

  const loaded: Own & Loadable = Object.assign(edited, {
    failure: undefined,
    news: undefined,
    load() {
      loaded.failure = undefined
      loaded.news = takeNewest(newest(askForNews, hasCome(), loaded.load))
      return loaded.news
    },
    async takeNews() {
      const { reply, take } = await askForNews({ showLoading: false, isChange: false })
      if (reply?.code === 0) take(reply.data)
      return reply?.code === 0
    },
  })
  return loaded
}

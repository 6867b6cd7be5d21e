import { LANMSG } from '@/app/store'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import { useAsk } from '@/platform/pages'
import type { ReplyEnvelope } from '@/types/reply'
import type { VideoPublish } from '@/types/videoPublish'
import { failureOf, inPlace, isGone, type Failure } from './loaded'
import { showToast } from './util'

// How something is deleted for good. Pages take `useDeletion`, which asks the member first.

/**
 * Has the server delete something. Answers whether it has; the member is told of a refusal. Without a yes it may be gone all the
 * same, by an attempt whose answer was lost or from another phone: what shows it is loaded anew then.
 */
export async function isDeletedBy(
  send: () => Promise<ReplyEnvelope | undefined>,
  reload: () => Promise<unknown>,
): Promise<boolean> {
  const isDeleted = (await send())?.code === 0
  if (!isDeleted) await loading.during(reload())
  return isDeleted
}

/** The same for a page that is about nothing else. Answers whether it is gone, as `load` tells after any answer but a yes. */
export async function isGoneBy(
  send: () => Promise<ReplyEnvelope | undefined>,
  load: (options: CallOptions) => Promise<ReplyEnvelope | undefined>,
): Promise<boolean> {
  let failure: Failure | undefined
  const reload = async () => (failure = failureOf(await load(inPlace(false))))
  return (await isDeletedBy(send, reload)) || isGone(failure)
}

/** Has the server delete something for good once its member, who is asked first, has said yes. */
export function useDeletion(reload: () => Promise<unknown>) {
  const ask = useAsk()
  return async (
    content: string,
    send: () => Promise<ReplyEnvelope | undefined>,
    title?: string,
  ): Promise<boolean> => {
    const picture = 'static/common/tips-img.png'
    const isSure = await ask({ picture, title, content, confirmText: LANMSG.confirmDel, danger: true })
    return isSure === true && isDeletedBy(send, reload)
  }
}

/** Deletes one of the member's releases, after a question in these words. Answers whether it is gone. */
export function useReleaseDeletion(reload: () => Promise<unknown>) {
  const isDeleted = useDeletion(reload)
  return async ({ videoPublishId }: VideoPublish, content: string, title: string): Promise<boolean> => {
    const path = `${API.send.delete}?videoPublishId=${videoPublishId}`
    const isGone = await isDeleted(content, () => SERVICE.POSTREQUEST(path, {}), title)
    if (isGone) showToast(LANMSG.delOK)
    return isGone
  }
}

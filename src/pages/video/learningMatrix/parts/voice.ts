import { SHOWMESSAGEINFO } from '@/config/service/reply'
import type { MatrixTask } from '@/types/learningMatrix'
import type { ReplyEnvelope } from '@/types/reply'
import { MakingType } from '@/types/video'
import { useVoiceRefusals } from '../../parts/voices/refusals'

/** A task speaks with the member's own recording only once it has one. */
export const hasOwnVoice = (task?: MatrixTask): boolean =>
  task?.timbreMaking === MakingType.own && !!task.timbreMakingSource

/** The voice of the library that it speaks with. Tasks from before could have several, of which none is the chosen one. */
export const libraryVoiceOf = (task?: MatrixTask): number | undefined =>
  hasOwnVoice(task) ? undefined : Number(task?.timbreIds) || undefined

/**
 * Answers whether the server has taken a recording that was saved. What it has against the voice is explained, in place of
 * the dialogs that `close` closes; any other refusal is shown over them.
 */
export function useTaken(close: () => void) {
  const isRefused = useVoiceRefusals()
  return (reply: ReplyEnvelope | undefined): boolean => {
    if (isRefused(reply)) close()
    else if (reply && reply.code !== 0) SHOWMESSAGEINFO(reply)
    return reply?.code === 0
  }
}

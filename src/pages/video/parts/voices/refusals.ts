import { LANMSG } from '@/app/store'
import { useFaceAuth } from '@/common/js/questions'
import { useAsk } from '@/platform/pages'
import { Check, type ReplyEnvelope } from '@/types/reply'

/**
 * The server compares a voice with the portrait that the member has authorized. Explains such a refusal, and answers
 * whether it was one.
 */
export function useVoiceRefusals(): (reply: ReplyEnvelope | undefined) => boolean {
  const ask = useAsk()
  const askForFace = useFaceAuth()
  const explanations: Record<number, (() => Promise<unknown>) | undefined> = {
    [Check.voiceprint]: () =>
      ask({
        title: LANMSG.videoPage.makeVideoTimbreWarnTit,
        content: LANMSG.videoPage.makeVideoTimbreTips0,
        confirmText: LANMSG.videoPage.makeVideoTimbreWarnBtn,
        showCancel: false,
      }),
    [Check.authorization]: askForFace,
  }
  return (reply) => {
    const explain = reply && explanations[reply.code]
    void explain?.()
    return explain !== undefined
  }
}

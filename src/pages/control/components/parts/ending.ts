import { LANMSG } from '@/app/store'
import { showToast } from '@/common/js/util'
import { aiServerUrl, hasLive, worksLate } from '@/components/live/aiServer'
import { machinesOf } from '@/components/live/lives'
import { StopAction, stopLive } from '@/components/live/pcSuite'
import { getUserId } from '@/config/session'
import { loading } from '@/platform/notice'
import { currentAsk } from '@/platform/pages'

/** Ends a live, for its page and for who has left that while the live may go on: nothing else tells of it there. */
export function createEnding(liveSessionNo: string) {
  /** Who loses the session can still end the own live. */
  const memberId = getUserId()

  const isWanted = (content: string) =>
    currentAsk()({ content, confirmText: LANMSG.live.controlTipsEndLive, danger: true })

  /** Answers as `stopLive` does. `isQuiet` is for a live that has most likely never begun. */
  async function stop({ isQuiet = false } = {}): Promise<string | undefined> {
    const refusal = await stopLive(liveSessionNo, StopAction.prompts, { memberId, showErrMsg: !isQuiet })
    if (refusal && !isQuiet) showToast(refusal)
    return refusal
  }

  /** Offers to end it again, as long as nobody answers, or the PC refuses and it is still on air. */
  async function insist(refusal?: string): Promise<void> {
    while (refusal === undefined && (await isWanted(LANMSG.live.endUnanswered)))
      refusal = await loading.during(stop())
    if (refusal && (await hasLive(liveSessionNo, aiServerUrl(liveSessionNo)))) await offer()
  }

  /** For who was sent away, such as to sign in anew. */
  async function offer(): Promise<void> {
    if (await isWanted(LANMSG.live.stillLive)) await insist(await loading.during(stop()))
  }

  return {
    stop,
    insist,
    offer,
    /** The same once a start has worked late, unless the member knows by then. */
    async offerLate(): Promise<void> {
      const isWanted = () => {
        const live = machinesOf(liveSessionNo)
        return live !== undefined && !live.isBegun
      }
      if (await worksLate(liveSessionNo, aiServerUrl(liveSessionNo), isWanted)) await offer()
    },
  }
}

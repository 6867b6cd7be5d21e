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

  const isOn = () => hasLive(liveSessionNo, aiServerUrl(liveSessionNo))

  /** Answers as `stopLive` does. */
  async function stop(): Promise<string | undefined> {
    const refusal = await stopLive(liveSessionNo, StopAction.prompts, { memberId })
    if (refusal) showToast(refusal)
    return refusal
  }

  /** Offers to end it again, as long as nobody answers, or the PC refuses and it is still on air. */
  async function insist(refusal?: string): Promise<void> {
    while (refusal === undefined && (await isWanted(LANMSG.live.endUnanswered)))
      refusal = await loading.during(stop())
    if (refusal && (await isOn())) await offer()
  }

  /** For who was sent away, such as to sign in anew. */
  async function offer(): Promise<void> {
    if (await isWanted(LANMSG.live.stillLive)) await insist(await loading.during(stop()))
  }

  /** The same once a start has worked late, unless the member knows by then. */
  async function offerLate(): Promise<void> {
    const isUnknown = () => {
      const live = machinesOf(liveSessionNo)
      return live !== undefined && !live.isBegun
    }
    if (await worksLate(liveSessionNo, aiServerUrl(liveSessionNo), isUnknown)) await offer()
  }

  return {
    stop,
    insist,
    offer,
    offerLate,
    /** Has nothing come of a start that has failed. What is on air by now another phone may have begun: the member is asked. */
    async giveUp(): Promise<void> {
      if (await isOn()) return void offer()
      void offerLate()
      await stopLive(liveSessionNo, StopAction.prompts, { memberId, showErrMsg: false })
    },
  }
}

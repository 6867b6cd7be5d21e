import { useTimers } from '@/common/js/timers'
import type { CallOptions } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'

const PAUSE = 5000

type Send = (options: CallOptions) => Promise<ReplyEnvelope | undefined>

/**
 * Tells the API server every few seconds that something goes on, until the page is closed. Without an answer it goes on, and
 * only the first of these in a row is told; a refusal ends it, unless it is to go on.
 */
export function useHeartbeat({ isPersistent = false } = {}) {
  const timers = useTimers()
  let run = 0

  function stop() {
    run += 1
    timers.stop()
  }

  async function start(send: Send, showNoAnswer = true): Promise<void> {
    stop()
    const mine = run
    const reply = await send({ showLoading: false, showNoAnswer, isChange: false })
    const goesOn = !reply || reply.code === 0 || isPersistent
    if (mine === run && goesOn) timers.after(PAUSE, () => void start(send, reply !== undefined))
  }

  return { start, stop }
}

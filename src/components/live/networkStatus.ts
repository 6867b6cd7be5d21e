import { useTimers } from '@/common/js/timers'
import { doSyncNetworkStatus } from '@/common/js/util/live'
import type { NetworkStatusSync } from '@/types/liveDevice'

const PAUSE = 5000

/**
 * Tells the API server every few seconds that this phone is still in its network, until the page is closed. Without an
 * answer it goes on, a refusal ends it.
 */
export function useNetworkStatus() {
  const timers = useTimers()
  let run = 0

  function stop() {
    run += 1
    timers.stop()
  }

  async function start(status: NetworkStatusSync) {
    stop()
    const mine = run
    const reply = await doSyncNetworkStatus(status)
    const goesOn = !reply || reply.code === 0
    if (mine === run && goesOn) timers.after(PAUSE, () => void start(status))
  }

  return { start, stop }
}

import { doSyncNetworkStatus } from '@/common/js/util/live'
import type { NetworkStatusSync } from '@/types/liveDevice'
import { useHeartbeat } from './heartbeat'

/** Tells the API server every few seconds that this phone is still in its network, until the page is closed. */
export function useNetworkStatus() {
  const { start, stop } = useHeartbeat()
  return { start: (status: NetworkStatusSync) => start(() => doSyncNetworkStatus(status)), stop }
}

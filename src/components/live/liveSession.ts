import { reactive, shallowRef } from 'vue'
import type { Loaded } from '@/common/js/loaded'
import { usePolling } from '@/common/js/polling'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { LiveSession } from '@/types/live'

/** The session that a page begins. No live waits for its member because an answer was lost: the server is asked again. */
export function useLiveSession(liveSessionNo: string): Loaded<LiveSession> {
  const data = shallowRef<LiveSession>()
  const { failure, start } = usePolling<LiveSession>({
    every: 2000,
    ask: (options) => SERVICE.GETREQUEST(API.live.control.sessionInfo(liveSessionNo), {}, options),
    take(session = { liveSessionNo }) {
      data.value = session
      return false
    },
  })
  return reactive({ data, failure, load: start })
}

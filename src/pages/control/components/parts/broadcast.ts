import { ref } from 'vue'
import { LANMSG } from '@/app/store'
import { oneAtATime } from '@/common/js/oneAtATime'
import { usePolling } from '@/common/js/polling'
import { useTimers } from '@/common/js/timers'
import { loadDeviceLiveStatus, showToast, syncSessionStatus } from '@/common/js/util'
import { useHeartbeat } from '@/components/live/heartbeat'
import { startLive, StopAction, stopLive } from '@/components/live/pcSuite'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { followChange } from '@/config/service/changes'
import type { CallOptions } from '@/config/service/reply'
import { getLiveFindDevice } from '@/config/session'
import { loading } from '@/platform/notice'
import { onUnload } from '@/platform/pages'
import { LiveStatus, type LiveSession } from '@/types/live'

/** The PC may still be at work on what it was asked when the connection dropped. */
const SETTLES_AFTER = 4000

export const isOnAir = (session: LiveSession | undefined) => String(session?.liveStatus) === LiveStatus.live

/**
 * Puts a session on air and takes it off again. Neither is ever assumed: without an answer it is unclear until the API
 * server and the AI live server have told. Who leaves the page leaves no live behind.
 */
export function useBroadcast(liveSessionNo: string, on: { begin: () => void; end: () => void }) {
  const isStartPlay = ref(false)
  const isUnclear = ref(false)
  let isLeft = false
  onUnload(() => (isLeft = true))

  const sync = useHeartbeat()

  function become(isOn: boolean) {
    const wasOn = isStartPlay.value
    isStartPlay.value = isOn
    isUnclear.value = false
    if (!isOn) {
      sync.stop()
      return on.end()
    }
    void sync.start((options) => syncSessionStatus({ liveSessionNo, liveStatus: 1 }, options))
    if (wasOn) return
    showToast(LANMSG.operateOk)
    on.begin()
  }

  /** Nothing while nobody can tell. */
  async function loadIsOn(options: CallOptions): Promise<boolean | undefined> {
    const [session, server] = await Promise.all([
      SERVICE.GETREQUEST<LiveSession>(API.live.control.sessionInfo(liveSessionNo), {}, options),
      loadDeviceLiveStatus(getLiveFindDevice(), { showErrMsg: false }),
    ])
    if (isOnAir(session?.data) || server?.status) return true
    return session?.code === 0 && server?.status !== undefined ? false : undefined
  }

  const timers = useTimers()
  const inquiry = usePolling<boolean>({
    every: 2000,
    async ask(options) {
      const isOn = await loadIsOn(options)
      return isOn === undefined ? undefined : { code: 0, data: isOn }
    },
    take(isOn = false) {
      const hasFailed = isOn === isStartPlay.value
      become(isOn)
      if (hasFailed) showToast(LANMSG.connectFail)
      return false
    },
  })

  function findOut() {
    isUnclear.value = true
    // The server would go on believing it.
    sync.stop()
    timers.after(SETTLES_AFTER, () => void inquiry.start())
  }

  async function begin(): Promise<void> {
    const refusal = await loading.during(startLive(liveSessionNo))
    if (isLeft) {
      if (!refusal) await stop()
    } else if (refusal) showToast(refusal)
    else if (refusal === '') become(true)
    else findOut()
  }

  async function stop(): Promise<string | undefined> {
    const refusal = await stopLive(liveSessionNo, StopAction.prompts)
    if (refusal) showToast(refusal)
    return refusal
  }

  async function finish(): Promise<void> {
    timers.stop()
    inquiry.stop()
    const refusal = await loading.during(stop())
    if (isLeft) return
    if (refusal === '') become(false)
    else if (refusal === undefined || isUnclear.value) findOut()
  }

  // The list of sessions, which the page leads back to, waits for what comes of them.
  const start = oneAtATime(() => followChange(begin()))
  const end = oneAtATime(() => followChange(finish()))

  return {
    /** On air, as far as anybody has told. */
    isStartPlay,
    /** A start or an end has had no answer. */
    isUnclear,
    start,
    end,
    /** Before the page is left: what is on air, or may be, ends without being waited for. */
    leave() {
      if (isStartPlay.value || isUnclear.value) void end()
    },
  }
}

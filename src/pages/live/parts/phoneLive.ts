import { computed, ref, shallowRef } from 'vue'
import { LANMSG } from '@/app/store'
import type { Failure } from '@/common/js/loaded'
import { usePolling } from '@/common/js/polling'
import { doSyncNetworkStatus, getDeviceWebUrl, sessionStreams, showToast } from '@/common/js/util'
import { useHeartbeat } from '@/components/live/heartbeat'
import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { getToken } from '@/config/session'
import { isOnTop, usePage } from '@/platform/pages'
import { device } from '@/platform/system'
import { LiveDeviceType, type LivePhoneStatus } from '@/types/liveDevice'
import { useRoom } from './room'
import { takeOver } from './takeOver'

/** A session that a phone films. */
export interface PhoneLive {
  liveSessionNo: string
  memberId: Segment
  /** The address of its AI live server. */
  webUrl: string
  /** Where the camera's picture goes, and where the finished one comes from. */
  streamIn: string
  streamOut: string
}

/** Nothing until the API server names a session and its AI live server. */
function liveOf(status: LivePhoneStatus | undefined): PhoneLive | undefined {
  const { liveSessionNo, memberId = '', ip } = status ?? {}
  if (!status || !liveSessionNo || !ip) return
  return { liveSessionNo, memberId, webUrl: getDeviceWebUrl(status), ...sessionStreams(status) }
}

/**
 * The live that this phone films, as the API server names it. `feed` gives it the picture: once it is known, and again after
 * each gap in the network.
 */
export function usePhoneLive(wifiId: string, feed: (live: PhoneLive) => void) {
  const page = usePage()
  const live = shallowRef<PhoneLive>()
  /** The server has let it begin. */
  const isPlay = ref(false)
  const { stickerList, join } = useRoom()

  /** Of this phone and no other, whatever an address names: its camera goes where the answer says. */
  async function askStatus(options?: CallOptions) {
    const { id } = await device()
    return SERVICE.GETREQUEST<LivePhoneStatus>(API.live.live.deviceStatus(id), {}, options)
  }

  function begin(next: PhoneLive) {
    live.value = next
    join(next)
    feed(next)
  }

  /** Connections that were open may hang without a word. */
  function renew() {
    if (live.value) begin(live.value)
  }

  const heartbeat = useHeartbeat()
  const isCutOff = ref(false)

  async function tellNetwork() {
    const { id: deviceId } = await device()
    const token = getToken()
    const reply = await doSyncNetworkStatus({ deviceId, deviceType: LiveDeviceType.livePhone, wifiId })
    // What was asked for another member is not answered any more.
    if (getToken() !== token) return
    if (reply && isCutOff.value) renew()
    isCutOff.value = !reply
    return reply
  }

  function follow(next: PhoneLive) {
    // A refusal has ended it, such as that of a session which is renewed by now.
    void heartbeat.start(tellNetwork)
    if (JSON.stringify(next) !== JSON.stringify(live.value)) begin(next)
  }

  const polling = usePolling<LivePhoneStatus>({
    every: 1000,
    isPersistent: true,
    ask: askStatus,
    take(status) {
      const next = liveOf(status)
      if (next && !live.value) follow(next)
      isPlay.value ||= status?.enableStartLive === true
      return !isPlay.value || !live.value
    },
  })
  void polling.start()

  return {
    live,
    isPlay,
    /** Why the API server tells nothing now. It is asked again by itself. */
    failure: computed<Failure | undefined>(() => (isCutOff.value ? 'lost' : polling.failure.value)),
    /** The pictures that lie over it. */
    stickerList,
    /** After a gap that this page has noticed itself. */
    renew,

    /** What the server says now, for a live that the member wants to begin; who can't has been told why. */
    async check(): Promise<{ live: PhoneLive; bgType?: number } | undefined> {
      const reply = await askStatus()
      if (
        reply?.code !== 0 ||
        !(await takeOver(reply.data?.token, page, { showLoading: true })) ||
        !isOnTop(page)
      )
        return
      const next = liveOf(reply.data)
      if (next) follow(next)
      if (next && live.value && reply.data?.enableStartLive)
        return { live: live.value, bgType: reply.data.bgType }
      showToast((next && reply.data?.disableStartReason) || LANMSG.live.Readywait)
    },
  }
}

import { ref, shallowRef } from 'vue'
import { LANMSG } from '@/app/store'
import { isDeletedBy } from '@/common/js/deletion'
import { oneAtATime } from '@/common/js/oneAtATime'
import { usePolling } from '@/common/js/polling'
import { showToast } from '@/common/js/util'
import { useNetworkStatus } from '@/components/live/networkStatus'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { usePage } from '@/platform/pages'
import {
  LiveDeviceType,
  type LinkKind,
  type LivePhoneStatus,
  type NetworkStatusSync,
} from '@/types/liveDevice'
import type { ReplyEnvelope } from '@/types/reply'
import { removeControl, takeOver } from './takeOver'

/** What the code of a phone that films says, with its fields in this order: a control phone joins by it. */
export const pairingCode = (
  liveType: LinkKind | string,
  phone: { id: string; model: string; wifiId: string },
) =>
  JSON.stringify({
    liveType,
    deviceId: phone.id,
    deviceName: phone.model,
    ipAddr: '',
    wifiId: phone.wifiId,
  })

/** Waits for a control phone to join this one, which takes over the session of that phone's member, and stays in touch. */
export function usePairing(own: () => Pick<NetworkStatusSync, 'deviceId' | 'wifiId'>) {
  const page = usePage()
  /** The control phone that has joined. */
  const control = shallowRef<LivePhoneStatus>()
  const isKnown = ref(false)
  const network = useNetworkStatus()

  /** Whose record can't be read is asked for again: until then the session before stays. */
  let isRecordLost = false

  async function isTakenOver(token: string | undefined): Promise<boolean> {
    const isTaken = await takeOver(token, page, { showError: !isRecordLost, showNoAnswer: !isRecordLost })
    isRecordLost = !isTaken
    return isTaken
  }

  const polling = usePolling<LivePhoneStatus>({
    every: 1000,
    async ask(options): Promise<ReplyEnvelope<LivePhoneStatus> | undefined> {
      const path = API.live.live.deviceStatus(own().deviceId)
      const reply = await SERVICE.GETREQUEST<LivePhoneStatus>(path, {}, options)
      if (reply?.code !== 0 || !reply.data) return reply
      const { token, joinControl } = reply.data
      const isJoined = (await isTakenOver(token)) && joinControl === '1'
      return { ...reply, data: { ...reply.data, joinControl: isJoined ? '1' : '0' } }
    },
    take(status) {
      isKnown.value = true
      const isJoined = status?.joinControl === '1'
      control.value = isJoined ? status : undefined
      if (status) void network.start({ ...own(), deviceType: LiveDeviceType.livePhone })
      else network.stop()
      return !isJoined
    },
  })

  return {
    control,
    /** Whether one has joined. */
    isKnown,
    /** Why the server doesn't tell. After a refusal only `wait` asks it again. */
    failure: polling.failure,
    wait: () => void polling.start(),
    rest: polling.stop,

    remove: oneAtATime(async () => {
      if (!(await isDeletedBy(removeControl, polling.start))) return
      control.value = undefined
      network.stop()
      showToast(LANMSG.operateOk)
      void polling.start()
    }),
  }
}

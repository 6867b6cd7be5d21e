import { computed, ref } from 'vue'
import { LANMSG } from '@/app/store'
import { useProgram } from '@/components/live/program'
import { DeviceReplyCode, type DeviceReply } from '@/types/liveDevice'

/** Follows how far the AI live server is with the program of a session, until it is ready or never will be. */
export function useReadiness(liveSessionNo: string) {
  const isReady = ref(false)
  const said = ref('')
  const program = useProgram(() => liveSessionNo, take)

  function take({ code, msg }: DeviceReply): boolean {
    const { controlTipsReadyOK, controlTipsReadyNoList, controlTipsReadyDoing } = LANMSG.live
    const { done, noProgram, notReady } = DeviceReplyCode
    if (code === done) said.value = controlTipsReadyOK
    else if (code === noProgram) said.value = controlTipsReadyNoList
    else if (code === notReady) said.value = controlTipsReadyDoing
    else said.value = msg || said.value || LANMSG.connectFail
    isReady.value = code === done
    // Any other code: the server has given up, and says no more of it.
    return code === noProgram || code === notReady
  }

  return {
    isReady,
    checkReadyText: computed(() => said.value || (program.failure.value ? LANMSG.connectFail : '')),
    /** Asks anew, also after the server has given up. */
    checkReady: () => void program.start(),
  }
}

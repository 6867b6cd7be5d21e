import { LANMSG } from '@/app/store'
import { showToast } from '@/common/js/util'
import { askAiServer } from '@/components/live/aiServer'
import { forgetLive } from '@/components/live/lives'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { loading } from '@/platform/notice'

/** Publishes a saved session and hands its program to the AI live server. Answers whether both have taken it. */
export async function publishSession(liveSessionNo: string): Promise<boolean> {
  const publication = API.live.control.sendSession(liveSessionNo)
  const program = await SERVICE.POSTREQUEST<object>(publication, {}, { keepsNulls: true })
  if (program?.code !== 0) return false
  // It is on air nowhere, and will begin with the machines that are linked now.
  forgetLive(liveSessionNo)
  const sending = askAiServer(API.live.device.publish, program.data)
  const answer = await loading.during(sending, '节目单推送中')
  if (answer && answer.code !== 0) showToast(answer.msg || LANMSG.connectFail)
  return answer?.code === 0
}

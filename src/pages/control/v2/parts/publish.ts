import { LANMSG } from '@/app/store'
import { getDeviceWebUrl, showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getLiveFindDevice } from '@/config/session'
import { loading } from '@/platform/notice'
import type { DeviceReply } from '@/types/liveDevice'

/** Publishes a saved session and hands its program to the AI live server. Answers whether both have taken it. */
export async function publishSession(liveSessionNo: string): Promise<boolean> {
  const program = await SERVICE.POSTREQUEST<object>(API.live.control.sendSession(liveSessionNo), {})
  if (program?.code !== 0) return false
  const address = getDeviceWebUrl(getLiveFindDevice()) + API.live.device.publish
  const sending = SERVICE.POSTREQUESTDEVICE<DeviceReply>(address, program.data)
  const answer = await loading.during(sending, '节目单推送中')
  if (answer && answer.code !== 0) showToast(answer.msg || LANMSG.connectFail)
  return answer?.code === 0
}

import { LANMSG } from '@/app/store'
import { getDeviceUrl } from '@/common/js/util/live'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getLiveBindDevice, getUserId } from '@/config/session'
import type { DeviceReply } from '@/types/liveDevice'

/** The page on which the member ends a live. */
export const StopAction = { prompts: 1, sessions: 2 } as const

/** Has the bound PC end a live. Answers why it refuses, '' once the live has ended, nothing when no answer came. */
export async function stopLive(
  liveSessionNo: string,
  actionType: (typeof StopAction)[keyof typeof StopAction],
): Promise<string | undefined> {
  const reply = await SERVICE.POSTREQUESTDEVICE<DeviceReply<string>>(
    getDeviceUrl(getLiveBindDevice()) + API.live.device.pcStopLive,
    { memberId: getUserId(), liveSessionNo, actionType },
  )
  if (!reply) return
  return reply.code === 0 ? '' : reply.data || reply.msg || LANMSG.connectFail
}

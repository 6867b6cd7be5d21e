import { LANMSG } from '@/app/store'
import { getDeviceUrl } from '@/common/js/util/live'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { DeviceOptions } from '@/config/service/devices'
import { getLiveBindDevice, getUserId } from '@/config/session'
import { DeviceReplyCode, type DeviceReply } from '@/types/liveDevice'

/** Asks the bound PC. The member is told when it does not answer. */
export const askPc = <Data = string>(path: string, body?: object, options?: DeviceOptions) =>
  SERVICE.POSTREQUESTDEVICE<DeviceReply<Data>>(getDeviceUrl(getLiveBindDevice()) + path, body, options)

/** Why the PC refuses, '' once it has done what it was asked, nothing when no answer came. */
type Outcome = string | undefined

/** The PC may still be at work on what it was asked when the connection dropped. */
export const SETTLES_AFTER = 4000

/** The page on which the member ends a live. */
export const StopAction = { prompts: 1, sessions: 2 } as const
export type StopAction = (typeof StopAction)[keyof typeof StopAction]

export async function stopLive(
  liveSessionNo: string,
  actionType: StopAction,
  memberId = getUserId(),
): Promise<Outcome> {
  const reply = await askPc(API.live.device.pcStopLive, { memberId, liveSessionNo, actionType })
  if (!reply || reply.code === DeviceReplyCode.done) return reply && ''
  return reply.data || reply.msg || LANMSG.connectFail
}

export async function startLive(liveSessionNo: string): Promise<Outcome> {
  const reply = await askPc(API.live.device.pcStartLive, { liveSessionNo })
  if (!reply || reply.code === DeviceReplyCode.done) return reply && ''
  const { code, data, msg } = reply
  return (code === DeviceReplyCode.refused ? data || msg : msg || data) || LANMSG.connectFail
}

/** Names the camera whose picture is broadcast. Answers whether the PC has heard it: it never refuses. */
export const takeCamera = async (cameraType: number | undefined, options?: DeviceOptions) =>
  (await askPc(API.live.device.pcStartPush, { cameraType }, options)) !== undefined

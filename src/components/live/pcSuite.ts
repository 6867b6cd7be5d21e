import { LANMSG } from '@/app/store'
import { getDeviceUrl } from '@/common/js/util/live'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { DeviceOptions } from '@/config/service/devices'
import { getLiveBindDevice, getUserId } from '@/config/session'
import { DeviceReplyCode, type DeviceReply } from '@/types/liveDevice'
import type { LiveDeviceOptions } from './aiServer'
import { confirmLive, forgetLive, keepLive, machinesOf } from './lives'

/** Asks the bound PC, or the one that has a `live`. The member is told when it does not answer. */
export function askPc<Data = string>(
  path: string,
  body?: object,
  { live, ...options }: LiveDeviceOptions = {},
) {
  const address = getDeviceUrl(machinesOf(live)?.pc ?? getLiveBindDevice())
  return SERVICE.POSTREQUESTDEVICE<DeviceReply<Data>>(address + path, body, options)
}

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
  { memberId = getUserId(), ...options }: DeviceOptions & { memberId?: string | number } = {},
): Promise<Outcome> {
  const body = { memberId, liveSessionNo, actionType }
  const reply = await askPc(API.live.device.pcStopLive, body, { ...options, live: liveSessionNo })
  if (!reply) return
  if (reply.code !== DeviceReplyCode.done) return reply.data || reply.msg || LANMSG.connectFail
  forgetLive(liveSessionNo)
  return ''
}

/** Has the bound PC put a session on air, which keeps its machines from then on. */
export async function startLive(liveSessionNo: string): Promise<Outcome> {
  keepLive(liveSessionNo)
  const reply = await askPc(API.live.device.pcStartLive, { liveSessionNo }, { live: liveSessionNo })
  if (!reply) return
  if (reply.code === DeviceReplyCode.done) {
    confirmLive(liveSessionNo)
    return ''
  }
  const { code, data, msg } = reply
  return (code === DeviceReplyCode.refused ? data || msg : msg || data) || LANMSG.connectFail
}

/** Names the camera whose picture is broadcast. Answers whether the PC has heard it: it never refuses. */
export const takeCamera = async (cameraType: number | undefined, options?: LiveDeviceOptions) =>
  (await askPc(API.live.device.pcStartPush, { cameraType }, options)) !== undefined

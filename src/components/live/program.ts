import { LANMSG } from '@/app/store'
import { inPlace } from '@/common/js/loaded'
import { usePolling } from '@/common/js/polling'
import { showToast } from '@/common/js/util'
import { boundPc, loadLiveStatus } from '@/common/js/util/live'
import { API } from '@/config/api'
import { getLiveBindDevice } from '@/config/session'
import { loading } from '@/platform/notice'
import { sleep } from '@/platform/sleep'
import type { LiveSession } from '@/types/live'
import { DeviceReplyCode, type DeviceReply } from '@/types/liveDevice'
import { askAiServer, loadDeviceLiveStatus } from './aiServer'
import { isOnAir, machinesOf } from './lives'

/** Whether a live can begin: neither the AI live server nor the bound PC is on air. The member is told why not. */
export const isFreeToStart = (givenUp?: AbortSignal) => loading.during(checkDevices(), '', givenUp)

/** The same of the PC alone. */
export const isPcFree = (givenUp?: AbortSignal) => loading.during(checkPc(), '', givenUp)

async function checkDevices(): Promise<boolean> {
  const server = await loadDeviceLiveStatus()
  if (!server) return false
  return server.status ? refuse(LANMSG.components.playAlertLiveStatusTips) : checkPc()
}

async function checkPc(): Promise<boolean> {
  const { deviceId } = boundPc(getLiveBindDevice())
  if (!deviceId) return true
  const pc = await loadLiveStatus(deviceId)
  if (pc?.code !== 0) return false
  return pc.data ? refuse(LANMSG.components.playAlertDeviceStatusTips) : true
}

/**
 * Whether the bound PC has another live on air than that of a session, as far as the API server knows. Who prepares a live
 * changes nothing of one that runs: the PC hears of its room and camera once it has begun.
 */
export async function isPcTaken(session: LiveSession): Promise<boolean> {
  const { deviceId } = boundPc(getLiveBindDevice())
  const isThere = isOnAir(session) && (session.liveDeviceId ?? deviceId) === deviceId
  if (!deviceId || isThere || machinesOf(session.liveSessionNo)) return false
  const pc = await Promise.race([loadLiveStatus(deviceId, inPlace(false)), sleep(3000)])
  return Boolean(pc && pc.code === 0 && pc.data)
}

function refuse(reason: string): false {
  showToast(reason)
  return false
}

/** Why the AI live server will not get a session's program ready. */
export const programFailure = ({ code, msg }: DeviceReply): string =>
  code === DeviceReplyCode.noProgram ? LANMSG.live.controlTipsReadyNoList : msg || LANMSG.connectFail

/**
 * Asks the AI live server how far the session's program is, until `take` is content with an answer. Of the questions without
 * one only the first in a row is told.
 */
export function useProgram(liveSessionNo: () => string, take: (answer: DeviceReply) => boolean) {
  return usePolling<DeviceReply>({
    every: 2000,
    async ask(_, hasFailed) {
      const body = { liveSessionNo: liveSessionNo() }
      const answer = await askAiServer(API.live.device.programReady, body, {
        live: body.liveSessionNo,
        showErrMsg: !hasFailed,
      })
      return answer && { code: 0, data: answer }
    },
    take: (answer) => take(answer ?? {}),
  })
}

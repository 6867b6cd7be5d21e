import { createQueue } from '@/common/js/queue'
import { getDeviceWebUrl } from '@/common/js/util/live'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getLiveBindDevice, setLiveFindDevice } from '@/config/session'
import type { LiveFindDevice } from '@/types/liveDevice'

/** `refused`: the API server has told the member why, or that no answer came. */
type Connection = 'bound' | 'silent' | 'busy' | 'refused' | 'left'

const HEARTBEAT_PATIENCE = 3000

/** The phone has to keep the server that was chosen last, also while the API server is at work on an earlier choice. */
const inTurn = createQueue()

/**
 * Binds an AI live server with the PC whose code was scanned, if it answers and has a free channel. Once `isWanted` says no,
 * nothing is bound any more.
 */
export async function connectServer(server: LiveFindDevice, isWanted: () => boolean): Promise<Connection> {
  const deviceId = await askId(getDeviceWebUrl(server))
  return deviceId ? inTurn(() => bind({ ...server, deviceId }, isWanted)) : 'silent'
}

async function askId(address: string): Promise<string | undefined> {
  const ask = <Reply>(path: string, timeout?: number) =>
    SERVICE.GETREQUESTDEVICE<Reply>(address + path, {}, { showErrMsg: false, timeout })
  const heartbeat = await ask<{ status?: unknown }>(API.live.device.heartbeat, HEARTBEAT_PATIENCE)
  if (heartbeat?.status !== 'alive') return
  return (await ask<{ deviceId?: string }>(API.live.device.deviceInfo))?.deviceId
}

async function bind(
  aiDeviceInfo: LiveFindDevice & { deviceId: string },
  isWanted: () => boolean,
): Promise<Connection> {
  const quietly = { showLoading: false }
  if (!isWanted()) return 'left'
  const path = API.live.live.checkAiDeviceFree(aiDeviceInfo.deviceId)
  const free = await SERVICE.GETREQUEST<boolean>(path, {}, quietly)
  if (free?.code !== 0) return 'refused'
  if (!free.data) return 'busy'

  if (!isWanted()) return 'left'
  const link = { aiDeviceInfo, liveDeviceInfo: getLiveBindDevice() }
  const bound = await SERVICE.POSTREQUEST(API.live.control.bindLiveDevice, link, quietly)
  if (bound?.code !== 0) return 'refused'
  setLiveFindDevice(aiDeviceInfo)
  return 'bound'
}

import { getDeviceWebUrl } from '@/common/js/util/live'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getLiveBindDevice, setLiveFindDevice } from '@/config/session'
import type { LiveFindDevice } from '@/types/liveDevice'

/** `refused`: the API server has told the member why, or that no answer came. */
type Connection = 'bound' | 'silent' | 'busy' | 'refused' | 'left'

const HEARTBEAT_PATIENCE = 3000

/** The server may still be at work on an earlier choice: the phone has to keep the one that was bound last. */
let lastBinding: Promise<unknown> | undefined

/**
 * Binds an AI live server with the PC whose code was scanned, if it answers and has a free channel. Once `isWanted` says no,
 * nothing is bound any more.
 */
export async function connectServer(server: LiveFindDevice, isWanted: () => boolean): Promise<Connection> {
  const address = getDeviceWebUrl(server)
  const heartbeat = await SERVICE.GETREQUESTDEVICE<{ status?: unknown }>(
    address + API.live.device.heartbeat,
    {},
    { showErrMsg: false, timeout: HEARTBEAT_PATIENCE },
  )
  if (heartbeat?.status !== 'alive') return 'silent'

  const info = await SERVICE.GETREQUESTDEVICE<{ deviceId?: string }>(
    address + API.live.device.deviceInfo,
    {},
    { showErrMsg: false },
  )
  if (!info?.deviceId) return 'silent'

  await lastBinding
  if (!isWanted()) return 'left'
  const free = await SERVICE.GETREQUEST<boolean>(
    API.live.live.checkAiDeviceFree(info.deviceId),
    {},
    { showLoading: false },
  )
  if (free?.code !== 0) return 'refused'
  if (!free.data) return 'busy'

  if (!isWanted()) return 'left'
  const aiDeviceInfo = { ...server, deviceId: info.deviceId }
  const binding = SERVICE.POSTREQUEST(
    API.live.control.bindLiveDevice,
    { aiDeviceInfo, liveDeviceInfo: getLiveBindDevice() },
    { showLoading: false },
  )
  lastBinding = binding
  const bound = await binding
  if (bound?.code !== 0) return 'refused'
  setLiveFindDevice(aiDeviceInfo)
  return 'bound'
}

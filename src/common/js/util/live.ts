import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { HttpFailure } from '@/platform/http'
import type { DeviceLiveStatus, LiveBindDevice, LiveFindDevice, NetworkStatusSync } from '@/types/liveDevice'
import type { ReplyEnvelope } from '@/types/reply'
import { envelope, handOn } from './replies'

/** The address of an AI presenter device; '' when none is known. */
export function getDeviceWebUrl(device: LiveFindDevice | ''): string {
  return device ? deviceAddress(device.ip, device.webPort) : ''
}

/** The address of a bound PC suite or phone, or of one whose pairing code was scanned. */
export function getDeviceUrl(device: LiveBindDevice | ''): string {
  return device ? deviceAddress(device.ip, device.port) : ''
}

function deviceAddress(ip: string | undefined, port: string | number | undefined): string {
  const host = (ip || '') + (port ? `:${port}` : '')
  return host && `http://${host}`
}

/** Whether a broadcast runs on the device, asked past the server. */
export function loadDeviceLiveStatus(
  device: LiveFindDevice | '',
  onOk?: (status: DeviceLiveStatus) => void,
  onFail?: (failure: HttpFailure) => void,
): Promise<void> {
  return SERVICE.GETREQUESTDEVICE(
    getDeviceWebUrl(device) + API.live.device.liveStatus,
    {},
    onOk,
    onFail,
    false,
  )
}

/** Anything set means that the device is occupied. */
export function loadLiveStatus(deviceId: Segment, callback?: (status: unknown) => void) {
  return handOn(
    SERVICE.GETREQUEST(API.live.live.liveStatus(deviceId), {}, undefined, false),
    ({ data }) => data,
    callback,
  )
}

export function doSyncNetworkStatus(body: NetworkStatusSync, callback?: (reply: ReplyEnvelope) => void) {
  return handOn(
    SERVICE.POSTREQUEST(API.live.live.syncNetworkStatus, body, undefined, false),
    envelope,
    callback,
  )
}

import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { DeviceLiveStatus, LiveBindDevice, LiveFindDevice, NetworkStatusSync } from '@/types/liveDevice'
import { dataOf } from './replies'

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
export function loadDeviceLiveStatus(device: LiveFindDevice | '') {
  const address = getDeviceWebUrl(device) + API.live.device.liveStatus
  return SERVICE.GETREQUESTDEVICE<DeviceLiveStatus>(address, {}, { showErrMsg: false })
}

/** Anything set means that the device is occupied. */
export function loadLiveStatus(deviceId: Segment) {
  const path = API.live.live.liveStatus(deviceId)
  return dataOf(SERVICE.GETREQUEST(path, {}, { showLoading: false }), (status) => status)
}

export function doSyncNetworkStatus(body: NetworkStatusSync) {
  return SERVICE.POSTREQUEST(API.live.live.syncNetworkStatus, body, { showLoading: false })
}

import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { getToken, getUserId } from '@/config/session'
import {
  STREAM_ADDRESSES,
  type BoundPc,
  type LiveBindDevice,
  type LiveFindDevice,
  type NetworkStatusSync,
} from '@/types/liveDevice'

/** The address of the AI live server; '' when none is known. */
export function getDeviceWebUrl(device: Pick<LiveFindDevice, 'ip' | 'webPort'> | ''): string {
  return device ? deviceAddress(device.ip, device.webPort) : ''
}

/** The address of the PC live suite; '' when none is bound. */
export function getDeviceUrl(device: LiveBindDevice | ''): string {
  const { ip, port } = boundPc(device)
  return deviceAddress(ip, port)
}

/** Where the bound PC is. In an older record `ip` is the AI live server's, even where the PC's own address is empty. */
export function boundPc(device: LiveBindDevice | ''): Pick<BoundPc, 'ip' | 'port' | 'deviceId'> {
  if (!device) return {}
  if (!('liveIpAddr' in device)) return device
  return { ip: device.liveIpAddr, port: device.livePcPort, deviceId: device.liveDeviceId }
}

function deviceAddress(ip: string | undefined, port: string | number | undefined): string {
  const host = hostAndPort(ip, port)
  return host && `http://${host}`
}

const hostAndPort = (ip: string | undefined, port: string | number | undefined) =>
  (ip || '') + (port ? `:${port}` : '')

/** The number by which all machines know a new session. */
export const newSessionNo = () => `${getUserId()}No${Date.now()}`

/** Where a session's camera picture goes and where its finished picture comes from. */
export function sessionStreams({ ip, rtmpPort }: Pick<LiveFindDevice, 'ip' | 'rtmpPort'>) {
  const host = `rtmp://${hostAndPort(ip, rtmpPort)}`
  return { streamIn: host + STREAM_ADDRESSES.pushUrl, streamOut: host + STREAM_ADDRESSES.pullUrl }
}

/** Whether the API server knows the PC on air: anything set as `data`. */
export function loadLiveStatus(deviceId: Segment, options: CallOptions = { showLoading: false }) {
  return SERVICE.GETREQUEST(API.live.live.liveStatus(deviceId), {}, options)
}

/**
 * Sent again and again, so nobody is told of one that was lost. It names its session itself: one that has ended takes no phone
 * away from the live that it films.
 */
export function doSyncNetworkStatus(body: NetworkStatusSync) {
  const options = { showLoading: false, showNoAnswer: false, isChange: false, token: getToken() }
  return SERVICE.POSTREQUEST(API.live.live.syncNetworkStatus, body, options)
}

/** `liveStatus` 1: the session is on air. */
export function syncSessionStatus(
  body: { liveSessionNo: string; liveStatus: number },
  options?: CallOptions,
) {
  return SERVICE.POSTREQUEST(API.live.control.syncSessionStatus, body, { showLoading: false, ...options })
}

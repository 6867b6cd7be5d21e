import { getLiveBindDevice, getUserId } from '@/config/session'
import {
  LiveDeviceType,
  LivePort,
  STREAM_ADDRESSES,
  type BoundPc,
  type BoundPcV1,
  type ListedServer,
  type LiveFindDevice,
  type PcPairingCode,
} from '@/types/liveDevice'

// Two generations of pages link live devices, those under `v2` and those before them, and the API server gets from each what
// it has always got: each keeps the devices in a form of its own.

/** The PC live suite whose code was scanned. */
export const v1PcOf = (code: PcPairingCode): BoundPcV1 => ({
  liveDeviceType: code.liveDeviceType,
  liveDeviceId: code.deviceId,
  liveDeviceName: code.deviceName,
  liveIpAddr: code.ipAddr || code.ip || '',
  liveWifiId: code.wifiId,
  livePcPort: code.pcPort || LivePort.pc,
})

/** The PC live suite whose code was scanned. */
export const v2PcOf = (code: PcPairingCode): BoundPc => ({
  deviceId: code.deviceId,
  deviceType: code.liveDeviceType,
  ip: code.ipAddr,
  deviceName: code.deviceName,
  port: code.port || LivePort.pc,
  wifiId: code.wifiId,
  ...STREAM_ADDRESSES,
  rtmpPort: LivePort.rtmp,
  webPort: LivePort.web,
})

/** An AI live server that was found. */
export const v1ServerOf = ({ name, ip }: { name: string; ip?: string }): LiveFindDevice => ({
  deviceNo: name,
  aiDeviceName: name,
  ip,
  online: true,
  webPort: LivePort.web,
  rtmpPort: LivePort.rtmp,
  ...STREAM_ADDRESSES,
})

/** An AI live server that the PC knows. */
export const v2ServerOf = ({ name, ip, port, rtmpPort }: ListedServer): LiveFindDevice => ({
  deviceId: '',
  deviceType: LiveDeviceType.aiServer,
  ip,
  deviceName: name,
  ...STREAM_ADDRESSES,
  rtmpPort: rtmpPort || LivePort.rtmp,
  webPort: port || LivePort.web,
  wifiId: '',
})

/** The PC that the phone has bound, by whichever generation; without the account of a member who had the phone before. */
export function v1BoundPc(): Partial<BoundPcV1> {
  const bound = getLiveBindDevice()
  if (!bound) return {}
  if ('liveIpAddr' in bound) {
    const isForeign = bound.memberId && String(bound.memberId) !== String(getUserId())
    return isForeign ? { ...bound, memberId: undefined, shortVideoAccountId: undefined } : bound
  }
  const { deviceId, deviceType, deviceName, ip = '', port, wifiId } = bound
  return {
    liveDeviceId: deviceId,
    liveDeviceType: deviceType,
    liveDeviceName: deviceName,
    liveIpAddr: ip,
    livePcPort: port,
    liveWifiId: wifiId,
  }
}

import { getStorageValue, setStorageValue } from '@/platform/storage'
import type { BoundPc, LiveBindDevice, LiveFindDevice } from '@/types/liveDevice'
import { LIVES } from './storage'

/** The machines that have a live: the phone may be linked with others by the time that it ends. */
interface LiveMachines {
  pc: Pick<BoundPc, 'ip' | 'port' | 'deviceId'>
  /** Missing where nobody knows which one it is. */
  aiServer?: LiveFindDevice
}

const kept = () => (getStorageValue(LIVES) || {}) as Record<string, LiveMachines>

/** Those of a live that was begun on this phone and may go on. */
export const machinesOf = (liveSessionNo = ''): LiveMachines | undefined => kept()[liveSessionNo]

export const keepLive = (liveSessionNo: string, machines: LiveMachines) =>
  setStorageValue(LIVES, { ...kept(), [liveSessionNo]: machines })

export function forgetLive(liveSessionNo: string): void {
  const { [liveSessionNo]: over, ...others } = kept()
  if (over) setStorageValue(LIVES, others)
}

/** Their machine was linked anew: its newest address counts. */
export function followLink(kind: keyof LiveMachines, machine: LiveFindDevice): void {
  for (const [liveSessionNo, live] of Object.entries(kept()))
    if (machine.deviceId && live[kind]?.deviceId === machine.deviceId)
      keepLive(liveSessionNo, { ...live, [kind]: machine })
}

/** Where the bound PC is. In an older record `ip` is the AI live server's, even where the PC's own address is empty. */
export function boundPc(device: LiveBindDevice | ''): LiveMachines['pc'] {
  if (!device) return {}
  if (!('liveIpAddr' in device)) return device
  return { ip: device.liveIpAddr, port: device.livePcPort, deviceId: device.liveDeviceId }
}

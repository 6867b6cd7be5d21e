import { boundPc } from '@/common/js/util/live'
import { getLiveBindDevice, getLiveFindDevice } from '@/config/session'
import { LIVES } from '@/config/storage'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import type { BoundPc, LiveFindDevice } from '@/types/liveDevice'

/** The machines that have a live: the phone may be linked with others by the time that it ends. */
interface LiveMachines {
  pc: Pick<BoundPc, 'ip' | 'port' | 'deviceId'>
  /** Missing where nobody knows which one it is. */
  aiServer?: LiveFindDevice
}

const linked = (): LiveMachines => ({
  pc: boundPc(getLiveBindDevice()),
  aiServer: getLiveFindDevice() || undefined,
})

const kept = () => (getStorageValue(LIVES) || {}) as Record<string, LiveMachines>

/** Has a live that begins stay with the machines that are linked now. */
export const keepLive = (liveSessionNo: string) =>
  setStorageValue(LIVES, { ...kept(), [liveSessionNo]: linked() })

export function forgetLive(liveSessionNo: string): void {
  const { [liveSessionNo]: over, ...others } = kept()
  if (over) setStorageValue(LIVES, others)
}

/** Those of a live that was begun on this phone and may go on. */
export function machinesOf(liveSessionNo = ''): LiveMachines | undefined {
  followLinks()
  return kept()[liveSessionNo]
}

/** A machine that is linked again has a new address. It is asked there before the next one is linked. */
function followLinks(): void {
  const now = linked()
  const lives = kept()
  const before = JSON.stringify(lives)
  for (const live of Object.values(lives)) {
    if (isSame(live.pc, now.pc)) live.pc = now.pc
    if (isSame(live.aiServer, now.aiServer)) live.aiServer = now.aiServer
  }
  if (JSON.stringify(lives) !== before) setStorageValue(LIVES, lives)
}

const isSame = (one?: LiveFindDevice, other?: LiveFindDevice) =>
  !!one?.deviceId && one.deviceId === other?.deviceId

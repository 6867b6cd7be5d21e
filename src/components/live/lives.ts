import { inPlace } from '@/common/js/loaded'
import { boundPc } from '@/common/js/util/live'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getLiveBindDevice, getLiveFindDevice, getToken } from '@/config/session'
import { LIVES } from '@/config/storage'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { LiveStatus, type LiveSession, type SessionsOfDay } from '@/types/live'
import type { BoundPc, LiveFindDevice } from '@/types/liveDevice'

/** The machines that have a live: the phone may be linked with others by the time that it ends. */
interface LiveMachines {
  pc: Pick<BoundPc, 'ip' | 'port' | 'deviceId'>
  /** Missing where nobody knows which one it is. */
  aiServer?: LiveFindDevice
  /** As its PC or the API server has said: a start without an answer may work late. */
  isBegun?: boolean
}

const linked = (): LiveMachines => ({
  pc: boundPc(getLiveBindDevice()),
  aiServer: getLiveFindDevice() || undefined,
})

const kept = () => (getStorageValue(LIVES) || {}) as Record<string, LiveMachines>

/** Has a live that begins stay with the machines that are linked now. */
export const keepLive = (liveSessionNo: string) =>
  setStorageValue(LIVES, { ...kept(), [liveSessionNo]: linked() })

export function confirmLive(liveSessionNo: string): void {
  const lives = kept()
  const live = lives[liveSessionNo]
  if (live && !live.isBegun) setStorageValue(LIVES, { ...lives, [liveSessionNo]: { ...live, isBegun: true } })
}

export function forgetLive(liveSessionNo: string): void {
  const { [liveSessionNo]: over, ...others } = kept()
  if (over) setStorageValue(LIVES, others)
}

/** One of `LiveStatus`, which some answers of the server have as a number. */
export const statusOf = (session?: LiveSession): string => String(session?.liveStatus ?? '')

export const isOnAir = (session?: LiveSession) => statusOf(session) === LiveStatus.live

/**
 * Whether the live that an AI live server has is not this session's: it only says that it has one. As far as the API server knows
 * another on air there, and not this one. It names its session itself: one that has ended takes no phone away from its live.
 */
export async function isAnothersLive(liveSessionNo: string): Promise<boolean> {
  const options = { ...inPlace(false), token: getToken() }
  const reply = await SERVICE.GETREQUEST<SessionsOfDay[]>(API.live.control.sessionList, {}, options)
  const sessions = reply?.data?.flatMap(({ sessionList = [] }) => sessionList) ?? []
  const own = sessions.find((one) => one.liveSessionNo === liveSessionNo)
  if (!own?.aiDeviceName || isOnAir(own)) return false
  return sessions.some((one) => isOnAir(one) && one.aiDeviceName === own.aiDeviceName)
}

/** Whether the API server names another PC for a session than this one. */
const isForAnother = ({ liveDeviceId }: LiveSession, { deviceId = liveDeviceId }: LiveMachines['pc']) =>
  !!liveDeviceId && liveDeviceId !== deviceId

/** Whether a session is on air on another PC than the one that this phone would ask. */
export const isOnAirElsewhere = (session: LiveSession) =>
  isOnAir(session) && isForAnother(session, (machinesOf(session.liveSessionNo) ?? linked()).pc)

/**
 * Takes what the API server says of a session. Another phone may have its next live begin on other machines: once this one is
 * over, or has come to nothing and the session was published for another PC.
 */
export function followSession(session: LiveSession): void {
  const { liveSessionNo } = session
  const live = kept()[liveSessionNo]
  if (!live) return
  const isOn = isOnAir(session)
  if (live.isBegun ? !isOn : isForAnother(session, live.pc)) forgetLive(liveSessionNo)
  else if (isOn) confirmLive(liveSessionNo)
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

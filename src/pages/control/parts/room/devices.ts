import {
  aiServerUrl,
  askAiServer,
  watchDeviceLiveStatus,
  type LiveDeviceOptions,
} from '@/components/live/aiServer'
import { machinesOf } from '@/components/live/lives'
import { askPc } from '@/components/live/pcSuite'
import { isPcTaken } from '@/components/live/program'
import type { DeviceOptions } from '@/config/service/devices'

/** Who arranges a room does not wait a minute to hear that a device is gone. */
const PATIENCE = { timeout: 10_000 }

/** Nothing when no answer came, of which the member has been told. */
export const tellPc = <Data>(path: string, body: object, options?: LiveDeviceOptions) =>
  askPc<Data>(path, body, { ...PATIENCE, ...options })

export const tellAiServer = (path: string, body: object) => askAiServer(path, body, PATIENCE)

/** The room that has the devices: the one that was opened last, or whose live has begun since. */
let shown: { liveSessionNo: string; renew: () => void } | undefined

export type RoomDevices = ReturnType<typeof roomDevices>

/**
 * The devices, as long as a room commands them: only the last one does, also once its page has made way for the prompts, and
 * none while they have the live of another on air. What is changed in another is its session's alone. `renew` is called where a
 * command of the room before may have come late.
 */
export function roomDevices(liveSessionNo: string, renew: () => void) {
  const room = { liveSessionNo, renew }
  const isMine = () => shown === room

  async function whileMine<Reply extends object>(
    isTaken: () => Promise<unknown>,
    tell: () => Promise<Reply | undefined>,
  ) {
    if ((await isTaken()) || !isMine()) return {} as Reply
    const reply = await tell()
    if (!isMine()) shown?.renew()
    return reply
  }
  const isServerTaken = async () =>
    !machinesOf(liveSessionNo) && (await watchDeviceLiveStatus(aiServerUrl()))?.status

  return {
    isMine,
    /** Answers whether they have shown the room of this session before, as far as this phone knows. */
    take(): boolean {
      const isKnown = shown?.liveSessionNo === liveSessionNo
      shown = room
      return isKnown
    },
    tellPc: <Data>(path: string, body: object, options?: DeviceOptions) =>
      whileMine(
        () => isPcTaken({ liveSessionNo }),
        () => tellPc<Data>(path, body, { ...options, live: liveSessionNo }),
      ),
    tellAiServer: (...call: Parameters<typeof tellAiServer>) =>
      whileMine(isServerTaken, () => tellAiServer(...call)),
  }
}

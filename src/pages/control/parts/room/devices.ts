import { askAiServer, type LiveDeviceOptions } from '@/components/live/aiServer'
import { askPc } from '@/components/live/pcSuite'
import { API } from '@/config/api'
import type { LiveSession } from '@/types/live'
import { picturesOf } from './layerChanges'

/** Who arranges a room does not wait a minute to hear that a device is gone. */
const PATIENCE = { timeout: 10_000 }

/** Nothing when no answer came, of which the member has been told. */
export const tellPc = <Data>(path: string, body: object, options?: LiveDeviceOptions) =>
  askPc<Data>(path, body, { ...PATIENCE, ...options })

export const tellAiServer = (path: string, body: object) => askAiServer(path, body, PATIENCE)

/** Has the devices show the room that was opened last. */
let renew: (() => void) | undefined
/** The session that has it. */
let shown: string | undefined

/**
 * For a live that has begun: before that its PC may have another one on air. A PC that shows the room already would forget which
 * layers are mirrored.
 */
export async function showRoom({ liveSessionNo: live, editorLayers }: LiveSession): Promise<void> {
  if (!editorLayers || shown === live) return
  await tellPc(API.live.device.pcLayersInit, { layers: picturesOf(editorLayers) }, { live })
}

export type RoomDevices = ReturnType<typeof roomDevices>

/**
 * The devices, as long as a room commands them: only the one that was opened last does, also once its page has made way for
 * the prompts. What is changed in another is its session's alone. `renewMine` is called where a command of the room before may
 * have come late.
 */
export function roomDevices(liveSessionNo: string, renewMine: () => void) {
  const isMine = () => renew === renewMine

  async function whileMine<Reply extends object>(tell: () => Promise<Reply | undefined>) {
    if (!isMine()) return {} as Reply
    const reply = await tell()
    if (!isMine()) renew?.()
    return reply
  }

  return {
    isMine,
    take() {
      renew = renewMine
      shown = liveSessionNo
    },
    tellPc: <Data>(...call: Parameters<typeof tellPc>) => whileMine(() => tellPc<Data>(...call)),
    tellAiServer: (...call: Parameters<typeof tellAiServer>) => whileMine(() => tellAiServer(...call)),
  }
}

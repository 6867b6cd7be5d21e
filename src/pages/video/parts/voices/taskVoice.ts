import type { Timbre } from '@/types/creation'

type Ids = Timbre['timbreId'][]

/** A task speaks many languages, and only the server knows which voices serve it. */
export interface VoiceCheck {
  /** Whether the task can be spoken with these voices; nothing when nobody told. */
  serves: (timbreIds: Ids) => Promise<boolean | undefined>
  /** The voice before would have been enough: does the new one take its place? */
  isReplaced: () => Promise<boolean>
  tellRefusal: () => void
}

/** What becomes of a choice to which a voice was added: at most one is left. Nothing when it could not be checked. */
export async function settle(timbreIds: Ids, check: VoiceCheck): Promise<Ids | undefined> {
  if (!timbreIds.length) return []
  const isServed = await check.serves(timbreIds)
  if (isServed === undefined) return
  if (isServed && timbreIds.length === 1) return timbreIds
  if (isServed && (await check.isReplaced())) return settle(timbreIds.slice(-1), check)
  if (!isServed) check.tellRefusal()
  return settle(timbreIds.slice(0, -1), check)
}

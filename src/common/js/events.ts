import { onSignOut } from '@/config/session'

/**
 * Tells pages that lie beneath the one on top; who listens gets it at once. What nobody has heard waits for the next who
 * listens: after a reload the pages beneath are not there yet.
 */
function appEvent<Payload>() {
  const listeners = new Set<(payload: Payload) => void>()
  let unheard: Payload[] = []
  onSignOut(() => (unheard = []))
  return {
    send(payload: Payload): void {
      if (!listeners.size) unheard.push(payload)
      for (const listener of listeners) listener(payload)
    },
    /** Gives what ends the listening. */
    listen(listener: (payload: Payload) => void): () => void {
      listeners.add(listener)
      unheard.splice(0).forEach(listener)
      return () => void listeners.delete(listener)
    },
  }
}

/** A picture of the material library for the redraw of a source video. `id` is that of its task. */
export const setRddrawingVideoImg = appEvent<{ id?: string; imgUrl: string; curImgType?: string }>()

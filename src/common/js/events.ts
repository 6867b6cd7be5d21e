/** Tells pages that lie beneath the one on top; who listens gets it at once. */
export function appEvent<Payload>() {
  const listeners = new Set<(payload: Payload) => void>()
  return {
    send(payload: Payload): void {
      for (const listener of listeners) listener(payload)
    },
    /** Gives what ends the listening. */
    listen(listener: (payload: Payload) => void): () => void {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}

/** A picture of the material library for the redraw of a source video. */
export const setRddrawingVideoImg = appEvent<{ imgUrl: string; curImgType?: string }>()

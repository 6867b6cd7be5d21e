/** A sound that plays. */
export interface Sound {
  stop: () => void
  /** It goes on in silence. */
  mute: (isMuted: boolean) => void
  /** Where the phone has held it, such as behind another app. */
  resume: () => void
}

/** Plays a sound from its beginning. One that cannot be played only ends. */
export function playSound(
  address: string,
  { onStart, onEnd, isMuted = false }: { onStart?: () => void; onEnd: () => void; isMuted?: boolean },
): Sound {
  const audio = new Audio(address)
  /** A sound that is stopped while it loads is no end, nor is one that the phone holds. */
  const play = () => audio.play().catch(({ name }: Error) => name === 'AbortError' || onEnd())
  audio.muted = isMuted
  audio.onplaying = () => onStart?.()
  audio.onended = audio.onerror = onEnd
  void play()
  return {
    stop() {
      audio.onplaying = audio.onended = audio.onerror = null
      audio.pause()
      // Ends the download too.
      audio.removeAttribute('src')
    },
    // Phones leave the volume to their own keys.
    mute: (muted) => (audio.muted = muted),
    resume() {
      if (audio.paused && !audio.ended) void play()
    },
  }
}

/** Plays a sound from its beginning, and answers with the way to stop it. One that cannot be played only ends. */
export function playSound(address: string, { onStart, onEnd }: { onStart: () => void; onEnd: () => void }) {
  const audio = new Audio(address)
  audio.onplaying = onStart
  audio.onended = audio.onerror = onEnd
  audio.play().catch(onEnd)
  return () => {
    audio.onplaying = audio.onended = audio.onerror = null
    audio.pause()
    // Ends the download too.
    audio.removeAttribute('src')
  }
}

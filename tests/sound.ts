import { onTestFinished, vi } from 'vitest'

/** Has sounds play silently in this test, and answers which ones are heard now. */
export function hearSounds(): () => (string | undefined)[] {
  const players: HTMLAudioElement[] = []
  onTestFinished(() => void vi.unstubAllGlobals())
  vi.stubGlobal(
    'Audio',
    class extends Audio {
      override play() {
        players.push(this)
        this.dispatchEvent(new Event('playing'))
        return Promise.resolve()
      }
    },
  )
  return () => players.filter(({ src }) => src).map(({ src }) => src.split('/').at(-1))
}

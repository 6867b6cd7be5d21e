import { vi } from 'vitest'

/** Has sounds play silently in this test, and answers which ones play now. `end` ends these. */
export function hearSounds() {
  const players: HTMLAudioElement[] = []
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
  const now = () => players.filter(({ src }) => src)
  return Object.assign(() => now().map(({ src }) => src.split('/').at(-1)), {
    isMuted: () => now().every(({ muted }) => muted),
    end: () => now().forEach((player) => player.dispatchEvent(new Event('ended'))),
  })
}

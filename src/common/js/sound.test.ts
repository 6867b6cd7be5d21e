import { expect, it, vi } from 'vitest'
import { openPage } from '@tests/app'
import { take } from '@tests/component'
import { useSound } from './sound'

/** They load until the test has them `come`. */
const players: SlowAudio[] = []
class SlowAudio extends Audio {
  private fail: (reason: Error) => void = () => {}
  override play = () => {
    players.push(this)
    return new Promise<void>((_, reject) => (this.fail = reject))
  }
  override pause = () => this.fail(new DOMException('', 'AbortError'))
  come = () => this.dispatchEvent(new Event('playing'))
  refuse = () => this.fail(new DOMException('', 'NotAllowedError'))
}

it('plays a sound that was tapped while another was loading', async () => {
  vi.stubGlobal('Audio', SlowAudio)
  await openPage('pages/common/questons/index')
  const { playing, play } = take(useSound)
  play('first.mp3')
  play('second.mp3')
  await Promise.resolve()
  players[1]!.come()
  expect(playing.value).toBe('second.mp3')
  players[1]!.refuse()
  await vi.waitFor(() => expect(playing.value).toBe(''))
})

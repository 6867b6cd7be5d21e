import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { beSignedIn, openPage, page, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { bindLiveDevices, pc } from '@tests/liveDevices'
import { hearSounds } from '@tests/sound'
import ThemeMusic from './ThemeMusic.vue'

it('plays one track after the other here and on the PC, which goes on alone', async () => {
  beSignedIn()
  bindLiveDevices()
  await openPage('pages/common/questons/index')
  const heard = hearSounds()
  const track = (name: string) => ({ name, url: `http://music.test/${name}.mp3` })
  mountIn(ThemeMusic, { bgMusicList: [track('first'), track('last')] })
  const tap = (name: string) => userEvent.click(page().getByLabelText(name))

  for (const [button, name] of [
    ['播放', 'first'],
    ['⏮', 'last'],
    ['⏭', 'first'],
  ] as const) {
    await tap(button)
    page().getByText(name)
    expect(heard()).toEqual([`${name}.mp3`])
    await waitFor(() => expect(pc().music).toBe(track(name).url))
  }
  await tap('播放')
  expect(heard()).toEqual([])
  expect(pc().music).toBe(track('first').url)
})

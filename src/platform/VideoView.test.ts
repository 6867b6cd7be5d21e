import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { openPage, page, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import VideoView from './VideoView.vue'

const { play } = HTMLMediaElement.prototype
const video = () => document.querySelector('video')!

/** A browser that lets nothing be heard before the member has touched the page. */
beforeEach(async () => {
  await openPage('pages/common/questons/index')
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(function (this: HTMLMediaElement) {
    return this.muted ? play.call(this) : Promise.reject(new DOMException('', 'NotAllowedError'))
  })
})

it('starts mute where the browser wants a touch first, and the first tap lets it be heard', async () => {
  mountIn(VideoView, { src: 'http://localhost/a.mp4', tappable: true }).play()
  await userEvent.click(await page().findByAltText('🔇'))
  expect(video()).toMatchObject({ muted: false, paused: false })
  await userEvent.click(video())
  expect(video().paused).toBe(true)
})

it('waits for a tap where a tap does something else', async () => {
  mountIn(VideoView, { src: 'http://localhost/a.mp4' }).play()
  await waitFor(() => page().getByRole('button', { name: '播放' }))
  expect(video().paused).toBe(true)
})

it('asks again for a video that has failed when it is to play', () => {
  const view = mountIn(VideoView, { src: 'http://localhost/a.mp4' })
  const load = vi.spyOn(video(), 'load')
  view.play()
  expect(load).not.toHaveBeenCalled()
  vi.spyOn(video(), 'error', 'get').mockReturnValue({} as MediaError)
  view.play()
  expect(load).toHaveBeenCalledTimes(1)
})

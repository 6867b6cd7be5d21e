import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { openPage, page, routes, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import QuorvexVideo from './QuorvexVideo.vue'

const ROUTE = 'pages/common/questons/index'

beforeEach(() => openPage(ROUTE))

const videos = () => [...document.querySelectorAll('video')]
const isPlaying = () => waitFor(() => expect(videos().at(-1)?.paused).toBe(false))

it.each([
  [0.4, false, true],
  [0.5, false, false],
  [0.6, false, true],
  [0.6, true, false],
])('tapped at %d of the height, with controls %s, it closes: %s', async (share, showControls, closes) => {
  void mountIn(QuorvexVideo, { showControls }).init({ videoUrl: 'http://localhost/a.mp4' })
  await isPlaying()
  const [video] = videos()
  video?.dispatchEvent(new MouseEvent('click', { bubbles: true, clientY: innerHeight * share }))
  await nextTick()
  expect(video?.paused).toBe(closes)
})

it('plays the last of two videos alone, from the field that the page names', async () => {
  const player = mountIn(QuorvexVideo, { urlKey: 'url' })
  void player.init({ url: 'http://localhost/a.mp4' })
  await isPlaying()
  const [first] = videos()
  await player.init({ url: 'http://localhost/b.mp4' })
  expect(first?.paused).toBe(true)
  await isPlaying()
  expect(videos().map(({ src }) => src)).toEqual(['http://localhost/b.mp4'])
})

it('pauses while another page lies over it; the system back then closes it before its page', async () => {
  void mountIn(QuorvexVideo).init({ videoUrl: 'http://localhost/a.mp4' })
  await isPlaying()
  open('pages/common/language/index')
  expect(videos()[0]?.paused).toBe(true)
  userBack()
  expect(routes()).toEqual([ROUTE])
  expect(videos()).toHaveLength(1)
  userBack()
  await waitFor(() => expect(videos()).toEqual([]))
  expect(routes()).toEqual([ROUTE])
})

it.each([
  ['a key', () => userEvent.keyboard('{Escape}')],
  ['a screen reader', async () => (await page().findByRole('button', { name: '关闭' })).click()],
])('is closed by %s', async (_, close) => {
  void mountIn(QuorvexVideo).init({ videoUrl: 'http://localhost/a.mp4' })
  await isPlaying()
  await close()
  await waitFor(() => expect(videos()).toEqual([]))
})

it('waits for the member where its address came after another page was opened', async () => {
  const player = mountIn(QuorvexVideo)
  open('pages/common/language/index')
  await player.init({ videoUrl: 'http://localhost/a.mp4' })
  await new Promise((resolve) => setTimeout(resolve, 150))
  expect(videos()[0]?.paused).toBe(true)
  userBack()
  await userEvent.click(await waitFor(() => page().getByRole('button', { name: '播放' })))
  await isPlaying()
})

it('offers a play mark where the browser refuses to start', async () => {
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockRejectedValueOnce(new DOMException('', 'NotAllowedError'))
  void mountIn(QuorvexVideo).init({ videoUrl: 'http://localhost/a.mp4' })
  await userEvent.click(await page().findByRole('button', { name: '播放' }))
  await isPlaying()
})

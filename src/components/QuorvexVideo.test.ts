import { waitFor, within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, type ComponentPublicInstance } from 'vue'
import { open } from '@/platform/pages'
import { PAGE } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import { userBack } from '@/platform/pages/start'
import { openPage, routes } from '../../tests/app'
import QuorvexVideo from './QuorvexVideo.vue'

type Player = ComponentPublicInstance & InstanceType<typeof QuorvexVideo>

const ROUTE = 'pages/common/questons/index'

beforeEach(() => openPage(ROUTE))

function place(props: object = {}) {
  const root = document.body.appendChild(document.createElement('div'))
  const app = createApp({ render: () => h(QuorvexVideo, { ...props, ref: 'player' }) })
  app.provide(PAGE, stack.value.at(-1)!)
  const player = app.mount(root).$refs.player as Player
  const video = () => root.querySelector('video')
  return { player, root, video, plays: () => waitFor(() => expect(video()?.paused).toBe(false)) }
}

it.each([
  [0.4, false, true],
  [0.5, false, false],
  [0.6, false, true],
  [0.6, true, false],
])('tapped at %d of the height, with controls %s, it closes: %s', async (share, showControls, closes) => {
  const { player, video, plays } = place({ showControls })
  void player.init({ videoUrl: 'http://localhost/a.mp4' })
  await plays()
  video()?.dispatchEvent(new MouseEvent('click', { bubbles: true, clientY: innerHeight * share }))
  await nextTick()
  expect(video()?.paused ?? true).toBe(closes)
})

it('plays the last of two videos alone, from the field that the page names', async () => {
  const { player, root, video, plays } = place({ urlKey: 'url' })
  void player.init({ url: 'http://localhost/a.mp4' })
  await plays()
  const first = video()
  await player.init({ url: 'http://localhost/b.mp4' })
  expect(first?.paused).toBe(true)
  await plays()
  expect([...root.querySelectorAll('video')].map(({ src }) => src)).toEqual(['http://localhost/b.mp4'])
})

it('pauses while another page lies over it; the system back then closes it before its page', async () => {
  const { player, video, plays } = place()
  void player.init({ videoUrl: 'http://localhost/a.mp4' })
  await plays()
  open('pages/common/language/index')
  expect(video()?.paused).toBe(true)
  userBack()
  expect(routes()).toEqual([ROUTE])
  expect(video()).not.toBeNull()
  userBack()
  await waitFor(() => expect(video()).toBeNull())
  expect(routes()).toEqual([ROUTE])
})

it('offers a play mark where the browser refuses to start', async () => {
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockRejectedValueOnce(new DOMException('', 'NotAllowedError'))
  const { player, root, plays } = place()
  void player.init({ videoUrl: 'http://localhost/a.mp4' })
  await userEvent.click(await within(root).findByRole('button', { name: '▶' }))
  await plays()
})

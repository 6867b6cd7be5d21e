import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { back, open, stack } from '@/platform/pages'
import { LayerType, type EditorLayer } from '@/types/layer'
import { VideoSource } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '../../../../tests/app'
import { server } from '../../../../tests/server'

const MATERIAL = 'pages/video/material/show'
const MUSIC = 'pages/video/music/index'

const video = () => server.world.members[0]!.videos[0]!
const layers = () => server.world.layers.get(`1/${video().id}`) ?? []
const placeOf = ({ aiEditor }: EditorLayer) => [
  aiEditor.positionLeft,
  aiEditor.positionTop,
  aiEditor.positionWidth,
  aiEditor.positionHeight,
]
const shown = () => [...document.querySelectorAll<HTMLElement>('[data-uid]')]

beforeEach(() => {
  beSignedIn()
  video().record = { videoType: 1, step: 3 }
  // The tests' browser neither lays pages out nor loads pictures. The canvas is drawn as large as it is.
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(360)
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(640)
  vi.stubGlobal(
    'Image',
    class {
      naturalWidth = 640
      naturalHeight = 320
      onload?: () => void
      set src(_: string) {
        queueMicrotask(() => this.onload?.())
      }
    },
  )
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

/** A finger takes the topmost layer along. */
async function drag(x: number, y: number) {
  const target = shown().at(-1)!
  await userEvent.pointer([
    { keys: '[TouchA>]', target, coords: { clientX: 100, clientY: 100 } },
    { pointerName: 'TouchA', target, coords: { clientX: 100 + x / 2, clientY: 100 + y / 2 } },
    { pointerName: 'TouchA', target, coords: { clientX: 100 + x, clientY: 100 + y } },
    { keys: '[/TouchA]', target },
  ])
}

it('lays a material on the canvas, where a finger moves it', async () => {
  await openPage(MATERIAL, { id: video().id })
  await waitFor(() => expect(page().getByText('图层')).toBeTruthy())
  await tap('大促')
  await waitFor(() => expect(shown()).toHaveLength(1))
  expect(placeOf(layers().at(-1)!)).toEqual([20, 50, 320, 160])
  await drag(30, 40)
  await waitFor(() => expect(placeOf(layers().at(-1)!)).toEqual([50, 90, 320, 160]))
})

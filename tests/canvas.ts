import userEvent from '@testing-library/user-event'
import { vi } from 'vitest'
import { topPage } from './component'

/**
 * The tests' browser neither lays pages out nor loads pictures: here an editor has room for a canvas of 360 by 640
 * pixels in its own size, and every picture measures 640 by 320.
 */
export function layOutCanvas(): void {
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
}

/** What lies on the canvas, the lowest layer first; its ground is none of them. */
export const shownLayers = () => [...topPage().querySelectorAll<HTMLElement>('[data-uid]')]

/** A finger touches the top layer and goes so far. */
export async function drag(x: number, y: number): Promise<void> {
  const target = shownLayers().at(-1)
  const at = (clientX: number, clientY: number) => ({ target, coords: { clientX, clientY } })
  await userEvent.pointer([
    { keys: '[TouchA>]', ...at(100, 100) },
    { pointerName: 'TouchA', ...at(100 + x, 100 + y) },
    { keys: '[/TouchA]', ...at(100 + x, 100 + y) },
  ])
}

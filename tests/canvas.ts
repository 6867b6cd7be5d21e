import userEvent from '@testing-library/user-event'
import { vi } from 'vitest'
import { topPage } from './component'

/** The tests' browser does not lay pages out: here an editor has room for a canvas of 360 by 640 pixels in its own size. */
export function layOutCanvas(): void {
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(360)
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(640)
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

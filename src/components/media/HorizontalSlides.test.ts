import { fireEvent, waitFor, within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { createApp, h } from 'vue'
import HorizontalSlides from './HorizontalSlides.vue'

it('turns to the slide that takes the focus, and is never scrolled', async () => {
  const root = document.body.appendChild(document.createElement('div'))
  const draw = { default: ({ slide }: { slide: string }) => h('button', slide) }
  createApp(() => h(HorizontalSlides<string>, { slides: ['one', 'two', 'three'] }, draw)).mount(root)
  const box = root.firstElementChild!
  const dots = () => [...root.querySelectorAll('i')].map(({ className }) => className.includes('active'))

  within(root).getByText('three').focus()
  box.scrollLeft = 200
  fireEvent.scroll(box)
  expect(box.scrollLeft).toBe(0)
  await waitFor(() => expect(dots()).toEqual([false, false, true]))
})

import { expect, it, vi } from 'vitest'
import { watchPictures } from './pictures'

it('hides a picture that did not come, and asks for it again when the network is back', () => {
  watchPictures()
  const picture = document.body.appendChild(new Image())
  picture.src = 'static/a.png'
  const asked = vi.spyOn(picture, 'src', 'set')
  picture.dispatchEvent(new Event('error'))
  expect(picture.matches('[data-missing]')).toBe(true)
  dispatchEvent(new Event('online'))
  expect(asked).toHaveBeenCalledTimes(1)
  picture.dispatchEvent(new Event('load'))
  expect(picture.matches('[data-missing]')).toBe(false)
})

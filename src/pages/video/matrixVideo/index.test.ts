import { expect, it } from 'vitest'
import { openPage, page, pathsAsked, see, signInAs } from '@tests/app'

it('saves a video that is held', async () => {
  signInAs('emma')
  await openPage('pages/video/matrixVideo/index', { id: 695 })
  const [play] = await page().findAllByRole('button', { name: '播放' })
  const asked = pathsAsked()
  play!.dispatchEvent(new TouchEvent('touchstart', { bubbles: true }))
  await see('已保存到相册')
  expect(asked).toEqual(['/media/clips/bunny-light.mp4'])
})

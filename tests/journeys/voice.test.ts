import { expect, it } from 'vitest'
import { member, signIn, tap } from './member'

/** Holds the record button, as a finger does, until `meanwhile` has ended. */
async function hold(meanwhile: () => Promise<unknown>) {
  const { page, context } = member
  const button = page.getByText('按住说话').locator('xpath=preceding-sibling::button')
  // Waits until the page stands still.
  await button.tap({ trial: true })
  const box = await button.boundingBox()
  const touchPoints = [{ x: box!.x + 40, y: box!.y + 40 }]
  const cdp = await context.newCDPSession(page)
  await cdp.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  await meanwhile()
  await cdp.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

it('gives a video the voice that the member records', async () => {
  const { page, site } = member
  const { detail, videos } = site.api.world.members.find(({ userName }) => userName === 'demo')!
  const draft = videos.find(({ record }) => record.videoType === 1 && record.status === 0)!
  Object.assign(detail, { authImg: 'face.png', verifyVideoUrl: 'face.mp4' })
  await signIn()
  await page.goto(`${site.address}#/pages/video/timbre/index?id=${draft.id}`)
  await tap('自定义')
  await page.getByLabel('添加').tap()
  await page.getByText(/大家好，欢迎来到我的直播间/).waitFor()

  await hold(() => page.getByText('00:00:02').waitFor())
  await tap('试听')
  await page.locator('img[src*=music-icon-focus]').waitFor()
  await tap('下一步')
  await page.getByPlaceholder('请输入名字').fill('小满的声音')
  await tap('确定')
  await page.waitForURL(/pages\/video\/text\/index/)

  expect(draft.record.timbreName).toBe('小满的声音')
  const seconds = await page.evaluate(async (address) => {
    const sound = new Audio(address)
    await new Promise((resolve, reject) => Object.assign(sound, { oncanplay: resolve, onerror: reject }))
    return sound.duration
  }, draft.record.timbreMakingSource)
  expect(seconds).toBeGreaterThan(1.5)
})

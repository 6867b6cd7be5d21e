import { expect, it } from 'vitest'
import { member, signIn, speak, tap } from './member'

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

  await speak(() => page.getByText(/00:00:0[2-9]/).waitFor())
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

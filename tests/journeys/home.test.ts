import { expect, it } from 'vitest'
import { member, signIn, swipeUp, tap } from './member'

it('welcomes a new member at the first start, and leaves it at that', async () => {
  const { page, site } = member
  const demo = site.api.world.members.find(({ userName }) => userName === 'demo')
  const offer = page.getByAltText('立即购买')
  await page.waitForURL(/pages\/common\/login\/index/)
  await signIn()
  for (const step of ['第一步', '第二步', '第三步', '第四步']) {
    await page.getByText(step).waitFor()
    await tap('下一步')
  }
  await page.getByText('最后，您只要等着收佣金就好啦！').waitFor()
  await tap('关闭教程')

  await tap('我的')
  await tap('Quvimora')
  await offer.waitFor()
  await page.getByLabel('取消', { exact: true }).tap()
  await tap('本周不再提醒')
  await tap('确认并关闭')
  expect(demo?.detail.viewTips).toBe('1')

  const checked = page.waitForResponse(/myInfo\/detail/)
  await page.reload()
  await checked
  await page.getByLabel(/丝绒雾面口红/).waitFor()
  expect(await offer.isVisible()).toBe(false)
  expect(await page.getByText('关闭教程').isVisible()).toBe(false)
})

it('shows what sells on another platform, and plays a release of the member there', async () => {
  const { page } = member
  await signIn()
  await tap('关闭教程')
  await page.getByLabel(/丝绒雾面口红/).waitFor()
  await tap('Tiktok')
  await tap('Youtube')
  await page.getByLabel(/大豆蜡香薰蜡烛/).waitFor()
  expect(await page.getByLabel(/丝绒雾面口红/).count()).toBe(0)

  await page.getByLabel('播放', { exact: true }).first().tap()
  await page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0.5)
  await page.locator('video').tap({ position: { x: 195, y: 100 } })
  await page.locator('video').waitFor({ state: 'detached' })
})

it('places what it shows as it says itself when the app starts there, not as the shared parts do', async () => {
  const { page } = member
  await signIn()
  await page.reload()
  const count = page.getByText('142800')
  await count.waitFor()
  const room = await count.evaluate((text) => {
    const picture = text.closest('[role=img]') ?? text
    return text.getBoundingClientRect().left - picture.getBoundingClientRect().left
  })
  expect(room).toBe(6)
})

it('closes a menu with a tap beside it, which does nothing else, or with a swipe, which scrolls too', async () => {
  const { page } = member
  await signIn()
  await tap('关闭教程')
  await tap('Tiktok')
  const option = page.getByText('Youtube')
  await option.waitFor()
  await tap('142800')
  await option.waitFor({ state: 'hidden' })
  expect(page.url()).toContain('pages/home/index')

  await tap('Tiktok')
  await option.tap({ trial: true })
  await swipeUp()
  await option.waitFor({ state: 'hidden' })
  await expect
    .poll(() =>
      page
        .locator('.scroller')
        .last()
        .evaluate(({ scrollTop }) => scrollTop),
    )
    .toBeGreaterThan(100)
})

it('shows all of a menu whose button stands at the end of the screen', async () => {
  const { page } = member
  await signIn()
  await tap('关闭教程')
  const dots = page.getByLabel('更多', { exact: true }).first()
  await dots.evaluate((button) => {
    const main = button.closest('main')!
    main.scrollTop += button.getBoundingClientRect().bottom - main.getBoundingClientRect().bottom
  })
  const { x, y } = (await dots.boundingBox())!
  await page.touchscreen.tap(x + 22, y + 22)
  const last = page.getByRole('menuitem').last()
  const isSeen = (item: Element) => {
    const { x, y, width, height } = item.getBoundingClientRect()
    return document.elementFromPoint(x + width / 2, y + height / 2) === item
  }
  await expect.poll(() => last.evaluate(isSeen)).toBe(true)
})

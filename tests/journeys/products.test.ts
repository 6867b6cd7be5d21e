import { expect, it } from 'vitest'
import { member, openBestSellers, seeToast, signIn, tap } from './member'

it('chooses a platform, finds products in the whole list and adds them together', async () => {
  const { page, site } = member
  const own = site.api.world.members[0]!.selection
  const had = own.size
  await signIn()
  await tap('关闭教程')
  await tap('Tiktok')
  await tap('Facebook')
  await page.getByLabel(/大容量吸管保温杯/).waitFor()
  await openBestSellers()

  const rows = page.getByRole('article').filter({ visible: true })
  await rows.nth(9).waitFor()
  for (const count of [20, 30]) {
    await rows.last().scrollIntoViewIfNeeded()
    await rows.nth(count - 1).waitFor()
  }
  await page.getByText('没有更多了').scrollIntoViewIfNeeded()
  expect(await rows.count()).toBe(30)

  // Another question is answered from the top.
  await page.getByLabel('搜索').tap()
  await expect.poll(async () => (await rows.first().boundingBox())?.y).toBeGreaterThan(100)

  await page.getByPlaceholder('请输入').fill('耳机')
  await page.getByLabel('搜索').tap()
  await expect.poll(() => rows.filter({ hasNotText: '耳机' }).count()).toBe(0)
  await rows.first().waitFor()
  await tap('多选')
  const open = page.getByRole('checkbox', { checked: false })
  const chosen = await open.count()
  expect(chosen).toBeGreaterThan(0)
  while (await open.count()) await open.first().tap()
  await tap('确认添加')
  await seeToast('添加成功')
  expect(own.size).toBe(had + chosen)
})

import { expect, it } from 'vitest'
import { member, middleOf, tap, tapTwice } from './member'

it('neither answers nor closes what the first tap of a double tap opens, and lets keys answer at once', async () => {
  const { page, site } = member
  const demo = site.api.world.members[0]!
  demo.login.verifyStatus = 0
  await tap('账号密码')
  await page.getByPlaceholder('电子邮箱/手机号/账号').fill('demo')
  await page.getByPlaceholder('密码').fill('quvimora1')
  await tapTwice(page.getByRole('button', { name: '登录', exact: true }))
  await tap('同意并继续')
  await page.waitForURL(/pages\/home\/index/)

  await page.goto(`${site.address}#/pages/video/index?type=2`)
  const count = demo.mixCutTasks.length
  const dots = page.getByLabel('更多', { exact: true }).filter({ visible: true }).first()
  await tapTwice(dots)
  await tapTwice(page.getByRole('menuitem', { name: '删除' }))
  await tap('取消')
  expect(demo.mixCutTasks.length).toBe(count)

  // Who knows the menu is quick, too.
  await dots.tap()
  const entry = await middleOf(page.getByRole('menuitem', { name: '删除' }))
  await page.waitForTimeout(330)
  await page.touchscreen.tap(...entry)
  await page.getByRole('button', { name: '确定删除' }).press('Enter')
  await expect.poll(() => demo.mixCutTasks.length).toBe(count - 1)
})

import { expect, it } from 'vitest'
import { member, signIn, tap } from './member'

it('begins a matrix task with a product and accounts, which outlive a reload, and goes on with it later', async () => {
  const { page, site } = member
  const demo = site.api.world.members[0]!
  demo.login.verifyStatus = 0
  await signIn()
  await tap('关闭教程')
  await tap('制作视频')
  await tap('矩阵制作')
  await tap('带货视频')
  await tap('点击添加选品')
  await page.getByRole('checkbox', { name: /耳机/ }).tap()
  // The phone ends the app while the member compares prices elsewhere.
  await page.reload()
  await page.getByRole('checkbox', { name: /耳机/ }).tap()
  await tap('添加')
  await page.getByText('选品商品').waitFor()
  await page.reload()
  await tap('下一步')

  await page.getByRole('checkbox', { name: '主力号' }).tap()
  await page.reload()
  await page.getByRole('checkbox', { name: '主力号', checked: true }).waitFor()
  await page.getByRole('checkbox', { name: 'cosy.corner.deals' }).tap()
  await tap('下一步')
  await page.waitForURL(/matrix\/setCamera/)
  const [task] = demo.mixCutTasks
  expect(task?.record).toMatchObject({ step: 2, publishType: 1, productPublishId: 5004 })
  expect(task?.accounts.map(({ shortVideoAccountId }) => shortVideoAccountId)).toEqual([601, 602])

  for (const route of [/matrix\/accounts/, /matrix\/setTakeGoods/, /video\/guide/]) {
    await page.goBack()
    await page.waitForURL(route)
  }
  await tap('查看历史')
  await page.getByRole('tab', { name: '矩阵制作' }).tap()
  await tap('未命名')
  await page.waitForURL(`**cutId=${task?.id}`)
  await page.getByText('点击添加选品').waitFor()
})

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

it('fills the shots of a matrix task, though a save is lost and the app ends, and gives it texts and a voice', async () => {
  const { page, site } = member
  const task = site.api.world.members[0]!.mixCutTasks.find(({ id }) => id === 702)!
  task.shots = []
  await signIn()
  await page.goto(`${site.address}#/pages/video/matrix/setCamera/index?cutId=${task.id}`)
  const text = page.getByPlaceholder('请输入...')
  await page.route('**/shot/update', (route) => route.abort())
  await text.fill('出门前三秒，喷一下就好。')
  await page.getByText('网络连接失败，请检查后重试').waitFor()
  await page.unroute('**/shot/update')
  await page.reload()
  await expect.poll(() => text.inputValue()).toBe('出门前三秒，喷一下就好。')
  await expect.poll(() => task.shots[0]?.shotText).toBe('出门前三秒，喷一下就好。')

  await tap('点击添加视频')
  await page.getByRole('button', { name: '小风扇 街头实拍' }).tap()
  await tap('素材库')
  await page.getByRole('checkbox').first().tap()
  await tap('确定')
  await page.waitForURL(/matrix\/setCamera/)
  await expect.poll(() => task.shots[0]?.mixCutShotStuffList?.length).toBe(2)

  await tap('矩阵文案')
  await page.getByPlaceholder('请输入引导信息').fill('夏天的香水')
  await tap('开始写作')
  await expect.poll(() => text.last().inputValue()).not.toBe('')
  await page.reload()
  await tap('保存')
  await page.waitForURL(/matrix\/setCamera/)
  expect(task.shots[0]?.mixCutShotTextList?.every(({ mixCutText }) => mixCutText)).toBe(true)

  await tap('下一步')
  await tap('奥利维亚')
  await tap('下一步')
  await tap('确定')
  await page.waitForURL(/matrix\/lists/)
  expect(task.record).toMatchObject({ step: 4, status: '4' })
})

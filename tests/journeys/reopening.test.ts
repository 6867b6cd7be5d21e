import { expect, it } from 'vitest'
import { inner, member, reopenTask, seeToast, signIn, tap, tapGrey } from './member'

/** With the phone's back key, to the list of creations and on again. */
async function leaveAndReturn(name: string) {
  const { page } = member
  await page.goBack()
  await page.waitForURL(/video\/index/)
  await page.getByText(name).filter({ visible: true }).first().tap()
}

it('goes on with a learning matrix at every step where it was left, or where the phone has ended the app', async () => {
  const { page, site } = member
  const demo = site.api.world.members[0]!
  demo.login.verifyStatus = 0
  const box = (name: string) => page.getByRole('checkbox', { name })
  await signIn()
  await page.goto(`${site.address}#/pages/video/guide`)
  await tap('爆款再创')
  await tap('带货视频')
  await tap('点击添加选品')
  await page.getByRole('checkbox', { name: /耳机/ }).tap()
  await tap('添加')
  await page.getByText('选品商品').waitFor()

  await reopenTask('未命名')
  await page.getByText('选品商品').waitFor()
  await tap('下一步')
  await page.waitForURL(/learningMatrix\/accounts/)

  await reopenTask('未命名')
  await box('主力号').tap()
  await leaveAndReturn('未命名')
  await page.getByRole('checkbox', { name: '主力号', checked: true }).waitFor()
  await box('cosy.corner.deals').tap()
  await tap('下一步')
  await tap('链接')
  const link = page.getByPlaceholder(/粘贴视频链接/)
  await link.fill('https://www.tiktok.com/@cosy/video/1')

  await reopenTask('未命名')
  await expect.poll(() => link.inputValue()).toBe('https://www.tiktok.com/@cosy/video/1')
  await leaveAndReturn('未命名')
  await expect.poll(() => link.inputValue()).toBe('https://www.tiktok.com/@cosy/video/1')
  await tap('解析视频并重绘')
  await page.getByText(/AI正在解析\d+%/).waitFor()

  await reopenTask('未命名')
  await page.getByText(/AI正在解析\d+%/).waitFor()
  await tap('后台运行')
  await page.getByRole('dialog').getByRole('textbox').fill('周末露营')
  await tap('确定')
  const task = demo.learningTasks[0]!
  await page.getByRole('article').filter({ hasText: '周末露营' }).getByText('解析中').waitFor()
  task.parsing!.begun = 0

  await reopenTask('周末露营')
  await page
    .getByRole('button', { name: /^镜头\d 数据\d$/ })
    .last()
    .tap()
  await page.getByRole('switch', { name: 'AI唇形同步' }).tap()
  await tap('下一步')
  await page.waitForURL(/learningMatrix\/chooseImage/)

  await reopenTask('周末露营')
  await tap('奥利维亚')
  await tap('莉莉')
  await leaveAndReturn('周末露营')
  await expect.poll(() => task.record.peopleName).toBe('莉莉')
  // The steps lead nowhere before the task has come.
  await page.getByRole('button', { name: '下一步', disabled: false }).waitFor()
  await tap('设置镜头')
  await page
    .getByRole('button', { name: /^镜头\d 数据\d$/ })
    .last()
    .tap()
  await page.getByRole('switch', { name: 'AI唇形同步', checked: true }).waitFor()
  await page.goBack()
  await tap('下一步')
  await inner().getByText('五折').tap()
  const layers = inner().locator('[data-uid]')
  await expect.poll(() => layers.count()).toBe(2)

  await reopenTask('周末露营')
  await expect.poll(() => layers.count()).toBe(2)
  await inner().getByText('下一步').tap()
  await page.getByText('参与账号').waitFor()

  await reopenTask('周末露营')
  await page.getByText('奥利维亚').waitFor()
  await tap('确认')
  await page
    .getByText(/生成中 \d+ %/)
    .first()
    .waitFor()
  expect(task.record).toMatchObject({ step: 6, peopleName: '莉莉', productId: 5004 })
  expect(task.videos).toHaveLength(2)
})

it('keeps what was changed in the shots of a learning matrix, and the text that is to take their place', async () => {
  const { page, site } = member
  const demo = site.api.world.members[0]!
  demo.login.verifyStatus = 0
  const task = demo.learningTasks.find(({ id }) => id === 700)!
  const reopen = () => reopenTask('跟着爆款学：榨汁杯')
  const shot = (number: number) =>
    page.locator('section.card').filter({ has: page.getByRole('heading', { name: `分镜${number}` }) })
  await signIn()
  await reopen()
  await page.route('**/customer/update', (route) => route.abort())
  await page.getByPlaceholder(/傍晚/).fill('换成早晨的厨房')
  await shot(1).getByText('替换镜头模式').tap()
  await shot(1).getByText('引用画面').tap()
  await shot(2).getByText('替换镜头模式').tap()

  await reopen()
  await shot(1).getByText('已上传5秒').waitFor()
  await shot(2).getByText('已上传0秒').waitFor()
  await page.unroute('**/customer/update')
  await tapGrey('下一步')
  await seeToast(/镜头2中已上传秒数不能低于/)
  await shot(2).getByText('引用画面').tap()
  await expect.poll(() => task.record.matrixTaskShotList?.[1]?.matrixTaskShotMaterialList?.length).toBe(1)
  expect(task.record.replaceDesc).toBe('换成早晨的厨房')
  await tap('重新解析')
  await tap('确认继续')
  await tap('文案')
  const text = page.getByPlaceholder('请输入文案')
  await text.fill('一分钟一杯果昔，带去上班。')

  await reopen()
  await expect.poll(() => text.inputValue()).toBe('一分钟一杯果昔，带去上班。')
  await tap('确认')
  await page.getByText(/AI正在解析\d+%/).waitFor()
  task.parsing!.begun = 0

  await reopen()
  await shot(1).getByText('一分钟一杯果昔，带去上班。', { exact: true }).waitFor()
})

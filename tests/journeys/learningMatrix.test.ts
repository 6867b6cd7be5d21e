import { expect, it } from 'vitest'
import { LayerType } from '../../src/types/layer'
import {
  inner,
  member,
  middleOf,
  newPhone,
  settlePrivacy,
  setVisible,
  signIn,
  slide,
  tap,
  tapTwice,
} from './member'

it('remakes the video behind a link, each shot in its own way, and publishes it on every account', async () => {
  const { page, site } = member
  const demo = site.api.world.members[0]!
  demo.login.verifyStatus = 0
  await signIn()
  await page.goto(`${site.address}#/pages/video/guide`)
  await tap('爆款再创')
  await tap('引流视频')
  for (const name of ['主力号', 'cosy.corner.deals']) await page.getByRole('checkbox', { name }).tap()
  await tap('下一步')
  await tap('链接')
  await page.getByPlaceholder(/长按粘贴视频链接/).fill('https://www.tiktok.com/@lampclub/video/7312004410')
  await tap('解析视频并重绘')
  await page.getByText(/AI正在解析/).waitFor()
  // The server is done at once; the page asks when it is opened.
  const task = demo.learningTasks[0]!
  task.parsing!.begun = 0
  await page.reload()

  await page.getByText('镜头1/4').waitFor()
  await tap('选择账号')
  await page.getByText(/商品和账号不能再修改/).waitFor()
  await page.getByText('镜头1/4').waitFor({ state: 'detached' })
  await tap('下一步')
  const shot = (number: number) =>
    page.locator('section.card').filter({ has: page.getByRole('heading', { name: `分镜${number}` }) })
  for (const number of [1, 2, 3]) await shot(number).getByText('替换镜头模式').tap()
  await shot(1).getByText('添加视频素材').tap()
  await page.getByRole('button', { name: '小风扇 街头实拍' }).tap()
  await shot(1).getByText('已完成').waitFor()
  await shot(2).getByText('引用画面').tap()
  await shot(3).getByText('添加视频素材').tap()
  await tap('复用镜头素材')
  await tap('第1个镜头')
  await shot(4).getByText('点击画面选择').tap()
  await page.getByText('再次点击取消选择').waitFor()
  await page.locator('canvas').tap()
  await tap('确定')
  await page.getByRole('dialog').getByText('确定').last().tap()
  await shot(4).getByLabel('上传替换元素').tap()
  await page.getByRole('button', { name: '口红三色' }).tap()
  await shot(4).getByText('已完成').waitFor()

  await shot(1).getByText('贴纸').tap()
  await inner().getByText('大促').tap()
  await inner().locator('[data-uid]').waitFor()
  await inner().getByText('下一步').tap()
  await page.waitForURL(/learningMatrix\/setCamera/)
  await tap('下一步')

  await tap('热情带货')
  await tap('露比')
  await tap('莉莉')
  await tap('下一步')
  const figure = inner().locator('[data-uid]').first()
  await figure.waitFor()
  const [x, y] = await middleOf(figure)
  await slide([x, y], [x - 60, y - 100])
  await inner().getByText('下一步').tap()
  await page.waitForURL(/learningMatrix\/lists/)
  const shots = task.record.matrixTaskShotList!
  const videos = shots.map(({ matrixTaskShotMaterialList: own = [], replaceImg }) =>
    [replaceImg, ...own.map(({ userUploadVideoUrl }) => userUploadVideoUrl)].join('').replace(/.*media/, ''),
  )
  const own = '/clips/mini-fan.mp4'
  expect(videos).toEqual([own, '/clips/tumbler.mp4', own, '/products/lipstick.webp'])
  const layers = [`2/${shots[0]!.id}`, `3/${task.id}`].map((key) => demo.layers.get(key)?.[1]?.type)
  expect(layers).toEqual([LayerType.sticker, LayerType.person])

  await tap('确认')
  await page.getByText(/生成中 \d+ %/).waitFor()
  // The server is done while the member looks at another app.
  await setVisible(false)
  for (const video of task.videos) Object.assign(video, { begins: 0, ends: 1 })
  await setVisible(true)
  await page.getByText(/生成中/).waitFor({ state: 'hidden' })
  await page.goBack()
  await page.getByRole('article').filter({ hasText: '未命名' }).getByText('去支付').tap()
  await tap('智慧豆支付')
  await tap('确认支付')

  await tap('视频文案')
  await tap('仿文')
  await page.getByPlaceholder('请输入视频介绍').fill('小风扇，一直陪着你')
  await tap('完成')
  await page.waitForURL(/learningMatrix\/setPost/)
  await tap('下一步')
  await settlePrivacy({ onTikTok: 2 })
  await page.waitForURL(/video\/index/)
  const published = task.videos.map(({ publication }) => [publication?.accountId, publication?.desc])
  expect(published).toEqual([
    [601, '小风扇，一直陪着你'],
    [602, expect.stringContaining('Three months later')],
  ])
})

it('has AI write the text of a source for who taps twice, too', async () => {
  const { page, site } = member
  await signIn()
  await page.goto(`${site.address}#/pages/video/learningMatrix/setCamera/index?cutId=687`)
  await tap('文案')
  await page.getByPlaceholder('请输入文案').fill('小夜灯')
  await tap('AI创作')
  await tapTwice(page.getByText('开始生成'))
  await tap('就这样')
  expect(await page.getByPlaceholder('请输入文案').inputValue()).toMatch(/小夜灯.+/)
})

it('has in its order what was done on two phones at once, also where a slow save was left behind', async () => {
  const { page, site } = member
  const demo = site.api.world.members[0]!
  demo.login.verifyStatus = 0
  const task = demo.learningTasks.find(({ id }) => id === 680)!
  // It stands at the head of the list then.
  Object.assign(demo, { mixCutTasks: [], learningTasks: [task] })
  const otherPhone = await newPhone()
  const other = await otherPhone.newPage()
  await other.goto(site.address)
  for (const phone of [other, page]) {
    member.page = phone
    await signIn()
    await phone.goto(`${site.address}#/pages/video/learningMatrix/setCamera/index?cutId=${task.id}`)
    await phone.getByText('分镜1').waitFor()
  }
  const lines = () => task.record.matrixTaskShotList![0]!.matrixTaskShotTextList!
  const openLines = (phone: typeof page) => phone.getByText('台词', { exact: true }).first().tap()
  const say = async (text: string) => {
    await tap('仿文')
    await member.page.getByPlaceholder('请输入内容').fill(text)
    await tap('保存修改')
  }

  member.page = other
  await openLines(other)
  await say('The fan that fits into every bag.')
  await expect.poll(() => lines()[0]!.userAiTranslateText).toBe('The fan that fits into every bag.')
  await tap('关闭')
  await tap('下一步')
  await tap('杰克')
  await tap('确认')
  await tap('下一步')
  await expect.poll(() => task.record.timbreIds).toBe(502)

  member.page = page
  await page.route('**/customer/update', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 3000))
    await route.continue()
  })
  await openLines(page)
  await tap(/^tiktok-cosy.corner\(/)
  await tap(/^tiktok-cosy.corner.deals\(/)
  await say('My summer, in one hand.')
  await tap('关闭')
  await page.getByLabel('返回').last().tap()
  await tap('小风扇 准备提交')
  await inner().locator('[data-uid]').first().waitFor()
  await inner().getByText('下一步').tap()
  await page.waitForURL(/learningMatrix\/lists/)
  await tap('确认')
  await page.waitForURL(/learningMatrix\/detail/)
  const said = task.shots![0]!.mixCutShotTextList!.map(({ mixCutText }) => mixCutText)
  expect(said.slice(0, 2)).toEqual(['The fan that fits into every bag.', 'My summer, in one hand.'])
  expect(task.record.timbreIds).toBe(502)
  await otherPhone.close()
})

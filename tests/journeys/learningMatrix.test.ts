import { expect, it } from 'vitest'
import { LayerType } from '../../src/types/layer'
import { inner, member, middleOf, settlePrivacy, setVisible, signIn, slide, tap, tapTwice } from './member'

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
  await tap(/点击返回/)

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

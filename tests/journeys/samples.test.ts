import { expect, it } from 'vitest'
import { statusOf } from '../../dev-server/seed/sales'
import { OrderStatus } from '../../src/types/sale'
import { member, seeToast, signIn, tap } from './member'

it('finds a product by its seller, takes it into the selection and orders a sample to a new address', async () => {
  const { page, site } = member
  const demo = site.api.world.members.find(({ userName }) => userName === 'demo')!
  demo.login.verifyStatus = 0
  await signIn()
  await page.goto(`${site.address}#/pages/product/index`)

  await tap('按销售方')
  const seller = page.getByRole('checkbox', { name: '花漾美妆' })
  await page.getByRole('button', { name: '待添加' }).first().tap()
  await page.getByText('合作内容').waitFor()
  await tap('确认')
  await seeToast('添加成功')
  await seller.tap()
  await tap('确认')

  await page.getByLabel('搜索').last().tap()
  await page.getByPlaceholder('商品名称/编号').fill('墨镜')
  await page.getByLabel('搜索').last().tap()
  const rows = page.getByRole('article').filter({ visible: true })
  await expect.poll(() => rows.count()).toBe(1)
  // The search stays open until a tap beside it.
  await page.touchscreen.tap(200, 800)
  await rows.getByRole('checkbox').tap()
  await tap(/确认添加/)
  await tap(/返回我的商品库/)

  await tap(/复古圆框墨镜/)
  await tap('购买样品')
  await tap('曜石黑')
  await tap('确认选择')
  await tap('添加收货地址')
  await page.getByPlaceholder('请使用真实姓名').fill('周小川')
  await page.getByPlaceholder('请输入您的电话号码').fill('13711112222')
  await page.getByPlaceholder('请输入或粘贴您的详细地址').fill('滨江路 8 号')
  await tap('中国')
  await tap('广东省')
  await tap('深圳市')
  await tap('福田区')
  await tap('确定')
  await page.getByText('中国,广东省,深圳市,福田区').waitFor()
  await page.reload()
  await tap('保存地址信息')

  await page.getByText('周小川 137*****222').waitFor()
  await tap('立即支付')
  await tap(/赏金支付/)
  await tap('确认支付')
  await seeToast('支付成功')
  await rows.first().getByText('待发货').waitFor()
  const [sample] = demo.samples
  expect(statusOf(sample!)).toBe(OrderStatus.awaitingShipment)
  expect(sample?.buyer).toMatchObject({ name: '周小川', address: '福田区 滨江路 8 号' })
  expect(demo.wallet.rewardPendingAmount).toBe(191.5)
})

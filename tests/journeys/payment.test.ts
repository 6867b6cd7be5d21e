import { expect, it } from 'vitest'
import { member, reloadBeforeAnswer, seeToast, signIn, tap } from './member'

it('buys beans and pays a membership with them', async () => {
  const { page, site } = member
  const demo = site.api.world.members.find(({ userName }) => userName === 'demo')
  await signIn()

  await page.goto(`${site.address}#/pages/my/charge/index`)
  await page.getByText('智慧豆余额：5000').waitFor()
  await page.getByPlaceholder('最低可以充值1元').fill('50')
  await tap('立即购买')
  await page.getByText('￥50.00').waitFor()
  await tap(/赏金支付/)
  await reloadBeforeAnswer('**/order/pay/*/*', () => tap('确认支付'))
  await seeToast('您已经获得5000智慧豆')
  await page.getByText('智慧豆余额：10000').waitFor()

  await page.goto(`${site.address}#/pages/common/package/index`)
  await tap('季度会员')
  await tap('立即开通')
  await tap('确定')
  await page.getByText('8800 豆 或').waitFor()
  await tap(/智慧豆支付/)
  await tap('确认支付')
  await seeToast('您已开通会员权益')
  await page.waitForURL(/pages\/my\/index/)
  expect(demo).toMatchObject({
    wallet: { digitalCoinBalance: 1200, rewardPendingAmount: 150 },
    vip: { vipMember: 2, vipName: '季度会员' },
  })
})

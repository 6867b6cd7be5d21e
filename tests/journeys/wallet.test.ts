import type { Route } from 'playwright-core'
import { expect, it } from 'vitest'
import { member, reachServer, reloadBeforeAnswer, seeToast, signIn, tap, tapGrey } from './member'

it('adds a bank card and has commission paid out to it once, although the first answer is lost', async () => {
  const { page, site } = member
  const demo = site.api.world.members.find(({ userName }) => userName === 'demo')!
  const before = demo.wallet.availableAmount
  await signIn()
  await page.goto(`${site.address}#/pages/my/wallet/index`)
  await page.getByText(`￥${before}`).waitFor()

  await tap('申请提现')
  await tap('添加银行卡')
  await page.getByPlaceholder('请输入银行账号').fill('6217 0015 8000 1234 567')
  await tap('银行名称')
  await tap('中国银行')
  await tap('确定')
  await page.getByPlaceholder('请输入开户行').fill('杭州西湖支行')
  // While members look up their details in another app, the phone may end this one.
  await page.reload()
  await page.getByPlaceholder('请输入持卡人姓名').fill('林小莫')
  await tap('保存')
  await tap(/\*\*\*\*\s+4567/)

  await page.getByPlaceholder('请输入订单数').fill('3')
  const lose = (route: Route) => reachServer(route).then(() => route.abort())
  await page.route('**/wallet/apply/withdraw/commission', lose, { times: 1 })
  await tap('提现')
  await seeToast('网络不佳，请重试！')
  await tapGrey('提现')
  await seeToast('请选择订单')
  const left = demo.wallet.availableAmount
  expect(left).toBeLessThan(before)

  await tap('全部提现')
  await page.getByText(`¥${left.toFixed(2)}`).waitFor()
  await tap('提现')
  await tap('重新提现')
  await seeToast('提现成功')
  await page.getByText('我的钱包').waitFor()
  await page.getByText('￥0', { exact: true }).first().waitFor()
  const paidOut = demo.ledger.filter(({ note, orders }) => orders && note === '中国银行')
  expect(paidOut.map(({ amount }) => amount)).toEqual([expect.closeTo(left - before), -left])
})

it('has a bounty paid out once to whoever loads the page anew instead of waiting', async () => {
  const { page, site } = member
  const demo = site.api.world.members.find(({ userName }) => userName === 'demo')!
  const before = demo.wallet.rewardPendingAmount
  await signIn()
  await page.goto(`${site.address}#/pages/my/wallet/index`)
  await tap('申请提现')
  await tap(/\*\*\*\*\s+6789/)

  async function askForBounty() {
    await tap('赏金')
    await page.getByPlaceholder('请输入提现金额').fill('20')
    await tap('提现')
  }
  await reloadBeforeAnswer('**/wallet/applyWithdrawal', askForBounty)
  await askForBounty()
  await tap('取消')
  await page.getByText(`¥${(before - 20).toFixed(2)}`).waitFor()
  expect(demo.wallet.rewardPendingAmount).toBe(before - 20)
})

it('lets keys take the first thing of the menu that they open', async () => {
  const { page, site } = member
  await signIn()
  await page.goto(`${site.address}#/pages/my/wallet/index`)
  await page.getByLabel('更多').press('Enter')
  await page.getByText('支付记录').waitFor()
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await page.waitForURL(/wallet\/bank/)
})

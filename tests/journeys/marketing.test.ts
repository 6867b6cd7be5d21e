/*
 * Follows one campaign from the choice of a video to its payment and its details. A reload and a
 * departure before paying stand in between, so the draft has to outlive the first and the unpaid
 * order the second.
 */
import { expect, it } from 'vitest'
import { member, signIn, tap } from './member'

it('composes a marketing campaign, pays it later from the list, and follows it', async () => {
  const { page, site } = member
  const { orders, members } = site.api.world
  await signIn()

  await page.goto(`${site.address}#/pages/my/aiMarketing/index`)
  await tap('去投放')
  await tap('睡前仪式感：小兔子拍拍灯')
  await tap('下一步')
  await tap('流量增长')
  await tap('下一步')
  await page.getByRole('radio', { name: '新手体验包' }).tap()
  await tap('下一步')
  await tap('确定')
  // The blank line between the two keywords must not become a keyword: the details show "night
  // light,gift".
  await page.getByPlaceholder(/关键字/).fill('night light\n\ngift')
  await page.reload()
  await tap('下一步')
  await page.getByText('￥9.90').waitFor()

  // The phone ends the app before the order is paid.
  await page.goto('about:blank')
  await page.goto(`${site.address}#/pages/my/aiMarketing/index`)
  await page.getByText('待支付').waitFor()
  await tap('立即支付')
  await tap(/智慧豆支付/)
  await tap('确认支付')
  await page.getByText('待开始').waitFor()
  await tap('推广详情')
  await page.getByText('night light,gift').waitFor()
  await page.getByText('智慧豆支付').waitFor()
  // Matching an array also compares its length, so there is exactly one order. Its price of 9.90
  // costs 990 coins, which leaves 4010 of 5000.
  expect(orders).toMatchObject([{ state: 'paid' }])
  expect(members[0]?.wallet.digitalCoinBalance).toBe(5000 - 990)
})

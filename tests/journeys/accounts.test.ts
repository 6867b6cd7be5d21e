import { expect, it } from 'vitest'
import { leftBehind, member, signIn, tap } from './member'

it('renews a cloud phone with beans, and hands out a sign-in that stays nowhere', async () => {
  const { page, site } = member
  const demo = site.api.world.members.find(({ userName }) => userName === 'demo')
  await signIn()
  await page.goto(`${site.address}#/pages/my/third/index`)
  await tap('Youtube')
  await tap('Cosy Corner TV')

  await tap('云主机服务已到期，立即续费')
  await tap('月度')
  await page.getByAltText('立即购买').tap()
  await page.getByText('支付成功').waitFor()
  await tap(/点击返回/)
  await page.getByText(/云主机服务有效期至\d{4}/).waitFor()
  expect(demo?.wallet.digitalCoinBalance).toBe(500)

  await member.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await tap('账密')
  await tap('登录密码')
  await page.getByText('已复制').waitFor()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('cosytv-Pass1')
  const traces = await leftBehind()
  expect(traces).toContain('pages/my/third/detail/index?id=606')
  expect(traces).not.toMatch(/Pass1|Mail1/)
})

import { expect, it } from 'vitest'
import { leftBehind, member, seeToast, setVisible, signIn, tap } from './member'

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
  await seeToast('支付成功')
  await page.getByText(/云主机服务有效期至\d{4}/).waitFor()
  expect(demo?.wallet.digitalCoinBalance).toBe(500)

  await member.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await tap('账密')
  await tap('登录密码')
  await seeToast('已复制')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('cosytv-Pass1')
  const traces = await leftBehind()
  expect(traces).toContain('pages/my/third/detail/index?id=606')
  expect(traces).not.toMatch(/Pass1|Mail1/)
})

it('takes an account through its platform at the second try, and gives it role, profile and sign-in', async () => {
  const { page, context, site } = member
  const accounts = () => site.api.world.members.find(({ userName }) => userName === 'demo')!.accounts
  /** Opens the platform's page in another tab, answers there and comes back. */
  async function answer(label: RegExp) {
    const [platform] = await Promise.all([context.waitForEvent('page'), tap('复制链接，去授权')])
    await setVisible(false)
    await platform.getByRole('button', { name: label }).click()
    await platform.getByText('请返回应用').waitFor()
    await platform.close()
    await setVisible(true)
  }
  await signIn()
  await page.goto(`${site.address}#/pages/my/third/index`)
  await tap('添加账号')
  await tap('账号授权')
  await tap('确定')
  await answer(/Refuse/)
  await tap('授权完成，下一步')
  await seeToast('尚未完成授权')
  await answer(/Allow/)
  await page.getByText('默认语言').waitFor()

  await tap('默认语言')
  await tap('英语')
  await tap('确定')
  await tap('下一步')
  await tap('头像')
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), tap('从相册选取')])
  await chooser.setFiles('public/static/home/banner.png')
  await page.getByText('从相册选取').waitFor({ state: 'hidden' })
  // The phone may have dropped the page while the member was away.
  await page.reload()
  await tap('完成')
  await tap('好的')
  await page.waitForURL(/third\/detail\/index/)
  const account = accounts().at(-1)!
  expect(account).toMatchObject({ isMaster: '1' })
  const size = await page.evaluate(async (address) => {
    const { width, height } = await createImageBitmap(await (await fetch(address)).blob())
    return [width, height]
  }, account.avatar!)
  expect(size).toEqual([300, 300])

  await tap('去授权')
  await page.getByPlaceholder('电话号码').fill('13800138000')
  await page.getByPlaceholder('请输入账号验证邮箱').fill('shop@mail.example')
  for (const field of await page.getByPlaceholder('登录密码').all()) await field.fill('Typed-Pass1')
  await tap('确定')
  await page.getByText('验证中，请等候').waitFor()
  expect(accounts().at(-1)).toMatchObject({ signIn: { password: 'Typed-Pass1', emailPwd: 'Typed-Pass1' } })
  await page.reload()
  await page.getByText('验证中，请等候').waitFor()
  expect(await leftBehind()).not.toMatch(/Pass1|Mail1/)
})

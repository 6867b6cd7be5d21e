import { expect, it } from 'vitest'
import { member, reloadBeforeAnswer, seeToast, signIn, tap } from './member'

it('registers a newcomer through an invitation link, who then shows up as invited', async () => {
  const { page, context, site } = member
  await page.goto('about:blank')
  // WeChat adds a query of its own to the links that it opens.
  await page.goto(`${site.address}?from=singlemessage#/pages/H5/InviteIn/index?memberId=1001`)
  const phone = page.getByPlaceholder('请输入手机号码')
  await phone.fill('13900139000')
  await tap('验证码')
  await seeToast('已向您手机尾号13900139000发送验证码')
  // Some browsers load the page anew when the newcomer comes back from reading the code.
  await page.reload()
  await expect.poll(() => phone.inputValue()).toBe('13900139000')
  await page.getByPlaceholder('请输入验证码').fill(site.api.world.codes[0]?.code ?? '')
  // The newcomer does not wait for the answer, after which the code would be called wrong.
  await reloadBeforeAnswer('**/invite/register', () => tap('立刻注册'))
  await tap('立刻注册')
  await context.route('https://apps.example/**', (route) => route.fulfill({ body: 'The app' }))
  await tap('立刻下载APP')
  await page.getByText('The app').waitFor()

  await page.goto(site.address)
  await signIn()
  await page.goto(`${site.address}#/pages/my/invite/index`)
  const newcomer = site.api.world.members.at(-1)
  expect(newcomer?.detail.phonenumber).toBe('13900139000')
  await page.getByText(newcomer?.detail.nickName ?? '', { exact: true }).waitFor()
})

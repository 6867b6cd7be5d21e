import { expect, it } from 'vitest'
import { member, seeToast, signIn, tap } from './member'

it('changes the bound phone with a code to the old number and one to the new', async () => {
  const { page, site } = member
  const boxes = page.getByLabel('请输入验证码').last()
  const lastCode = () => site.api.world.codes.at(-1)?.code ?? ''
  await signIn()
  await page.goto(`${site.address}#/pages/my/profile/index`)
  await tap('手机号码')
  await tap('更换')
  await page.getByText('已向您手机尾号8000发送验证码').waitFor()
  // Some browsers load the page anew when the member comes back from reading a code: no other one is sent then.
  const oldCode = lastCode()
  await page.reload()
  await boxes.fill(oldCode)
  await page.getByPlaceholder('请输入手机号码').fill('13900139000')
  await tap('下一步')
  await page.getByText('已向您手机尾号9000发送验证码').waitFor()
  const newCode = lastCode()
  await page.reload()
  await boxes.fill(newCode)
  await seeToast('操作成功')
  await page.waitForURL(/profile\/index/)
  await page.getByText('13900139000').waitFor()
  expect(site.api.world.codes).toHaveLength(2)
})

it('leaves nobody who comes after the member with a step that only the member has proved', async () => {
  const { page, context, site } = member
  const address = `${site.address}#/pages/my/profile/index`
  await signIn()
  await page.goto(address)
  await tap('邮箱')
  await tap('更换')
  await page.getByText(/发送验证码/).waitFor()
  await page
    .getByLabel('请输入验证码')
    .last()
    .fill(site.api.world.codes.at(-1)?.code ?? '')
  await page.getByPlaceholder('请输入邮箱').waitFor()

  // The browser drops the tab and loads it anew later.
  await page.goto('about:blank')
  member.page = await context.newPage()
  await member.page.goto(address)
  await tap('退出登录')
  await member.page.waitForURL(/login/)
  await page.goBack()
  await page.waitForURL(/login/)
})

it('closes the account with the code that was sent before the browser has loaded the page anew', async () => {
  const { page, site } = member
  const { world } = site.api
  await signIn()
  await page.goto(`${site.address}#/pages/common/unsubscribe/index`)
  await tap('下一步')
  await page.getByText('已向您手机尾号').waitFor()
  const code = world.codes.at(-1)?.code ?? ''
  await page.reload()
  await page.getByLabel('请输入验证码').last().fill(code)
  await tap('确认注销')
  await page.getByRole('dialog').getByText('确认注销').tap()
  await page.waitForURL(/login/)
  expect(world.members.map(({ userName }) => userName)).not.toContain('demo')
})

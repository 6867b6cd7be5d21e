import { expect, it } from 'vitest'
import { REFERRAL_CODE } from '../../dev-server/seed/members'
import { member, seeToast, signIn, tap } from './member'

it('refuses a wrong password, then signs in and keeps the member signed in', async () => {
  const { page } = member
  await page.waitForURL(/pages\/common\/login\/index/)
  await tap('账号密码')
  await page.getByPlaceholder('电子邮箱/手机号/账号').fill('demo')
  await page.getByPlaceholder('密码').fill('wrong1234')
  await page.keyboard.press('Enter')
  await tap('同意并继续')
  await seeToast('账号或密码错误')
  await page.getByPlaceholder('密码').fill('quvimora1')
  await tap('登录')
  await page.waitForURL(/pages\/home\/index/)
  await page.reload()
  await page.getByText('制作视频').waitFor()
  expect(page.url()).toContain('pages/home/index')
})

it('signs in where the browser forbids the site to store anything', async () => {
  const { page, context, site } = member
  await context.addInitScript(() => {
    const forbidden = {
      get() {
        throw new DOMException('Access is denied', 'SecurityError')
      },
    }
    Object.defineProperties(window, { localStorage: forbidden, sessionStorage: forbidden })
  })
  // Without the page that the first visit has opened.
  await page.goto('about:blank')
  await page.goto(site.address)
  await signIn()
  await seeToast('浏览器无法保存登录状态')
})

it('signs a newcomer up with a referral code, a code and a password', async () => {
  const { page, site } = member
  const boxes = page.getByLabel('请输入验证码').last()
  await page.getByPlaceholder('请输入手机号码').fill('13900139000')
  await tap('登录')
  await tap('同意并继续')
  await boxes.fill(REFERRAL_CODE)
  await page.getByText('已向您手机尾号9000发送验证码').waitFor()
  // Some browsers load the page anew when the member comes back from reading the code.
  const code = site.api.world.codes.at(-1)?.code ?? ''
  await page.reload()
  await boxes.fill(code)
  await page.getByPlaceholder('请输入8-16位的英文数字组合，区分大小写').fill('letters1')
  await page.keyboard.press('Enter')
  await page.waitForURL(/pages\/home\/index/)
  expect(site.api.world.members.at(-1)?.detail.phonenumber).toBe('13900139000')
})

it('goes on in every tab of the browser with whoever has signed in last, and leaves nothing of the member before', async () => {
  const { page, context, site } = member
  await signIn()
  await page.goto(`${site.address}#/pages/common/auth/index`)
  const name = page.getByPlaceholder('请输入姓名')
  await name.fill('林小满')
  await page.reload()
  await expect.poll(() => name.inputValue()).toBe('林小满')

  member.page = await context.newPage()
  await member.page.goto(`${site.address}#/pages/my/profile/index`)
  await tap('退出登录')
  await page.waitForURL(/login/)
  expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain('林小满')
  await signIn()
  await page.waitForURL(/home/)
  await member.page.reload()
  await tap('关闭教程')
})

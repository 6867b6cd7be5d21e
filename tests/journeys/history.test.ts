import { expect, it } from 'vitest'
import { member, tap } from './member'

const ACCOUNT = 'pages/common/login/index'
const HELP = 'pages/common/questons/index'
const FORGOT = 'pages/common/forgot/index'

it('follows the browser’s back and forward, reloads and typed addresses', async () => {
  const { page, site } = member
  const shows = (route: string) => page.waitForURL(`${site.address}#/${route}`)
  const openPages = () => page.locator('.page').count()

  await shows(ACCOUNT)
  await page.getByLabel('反馈与帮助').tap()
  await shows(HELP)
  await tap('通过手机号码找回密码')
  await shows(FORGOT)
  await page.reload()
  await shows(FORGOT)
  await expect.poll(openPages).toBe(3)

  await page.goBack()
  await shows(HELP)
  await page.getByText('通过手机号码找回密码').waitFor()
  await page.goForward()
  await shows(HELP)
  await page.goBack()
  await shows(ACCOUNT)

  // The pages above it, one of which asks for a number too, take a moment to leave.
  await expect.poll(openPages).toBe(1)
  await page.getByPlaceholder('请输入手机号').fill('13900139000')
  await tap('登录')
  const question = page.getByText('同意并继续')
  await question.waitFor()
  await page.goBack()
  await question.waitFor({ state: 'hidden' })
  await shows(ACCOUNT)

  await page.goto(`${site.address}#/${HELP}`)
  await page.getByText('通过手机号码找回密码').waitFor()
  await expect.poll(openPages).toBe(1)
  await page.goBack()
  await page.waitForURL('about:blank')
})

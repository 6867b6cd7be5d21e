import { expect, it } from 'vitest'
import { member, signIn, tap } from './member'

it('refuses a wrong password, then signs in and keeps the member signed in', async () => {
  const { page } = member
  await page.waitForURL(/pages\/common\/login\/index/)
  await tap('账号密码')
  await page.getByPlaceholder('电子邮箱/手机号/账号').fill('demo')
  await page.getByPlaceholder('密码').fill('wrong1234')
  await tap('登录')
  await tap('同意并继续')
  await page.getByText('账号或密码错误').waitFor()
  await signIn()
  await page.reload()
  await page.getByText('制作视频').waitFor()
  expect(page.url()).toContain('pages/home/index')
})

import type { BrowserContext, Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { member, newPhone, setVisible, signIn, tap } from './member'

/** Starts the app on an Android phone, which is the journey's page from then on. */
async function startApp(context: BrowserContext): Promise<Page> {
  member.page = await context.newPage()
  await member.page.goto(member.site.address)
  return member.page
}

async function newAndroidPhone(): Promise<BrowserContext> {
  const context = await newPhone({ userAgent: 'Android' })
  // What tells the phone shell from a browser; the phone's plugins bring stand-ins for a browser along.
  await context.addInitScript(() => {
    Object.assign(globalThis, { Capacitor: { isNativePlatform: () => true } })
  })
  return context
}

it('starts on an Android phone once the member has consented', async () => {
  const context = await newAndroidPhone()
  const phone = await startApp(context)
  await phone.getByRole('button', { name: '暂不同意' }).click()
  await phone.getByRole('button', { name: '退出应用' }).waitFor()
  expect(await phone.locator('.page').count()).toBe(0)
  await phone.getByRole('button', { name: '同意并继续' }).click()
  await phone.locator('.login').waitFor()

  await phone.reload()
  await phone.locator('.login').waitFor()
  await context.close()
})

it('goes on with what was open and typed where the phone has ended the app in the background', async () => {
  const context = await newAndroidPhone()
  const phone = await startApp(context)
  await phone.getByRole('button', { name: '同意并接受' }).click()
  await signIn()
  await tap('关闭教程')
  await tap('我的')
  await tap('钱包')
  await tap('申请提现')
  await tap('添加银行卡')
  await phone.getByPlaceholder('请输入开户行').fill('杭州西湖支行')
  await setVisible(false)
  await phone.close()

  const again = await startApp(context)
  await expect.poll(() => again.getByPlaceholder('请输入开户行').inputValue()).toBe('杭州西湖支行')
  await context.close()
})

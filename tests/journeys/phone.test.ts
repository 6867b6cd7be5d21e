import { expect, it } from 'vitest'
import { member } from './member'

it('starts on an Android phone once the member has consented', async () => {
  const context = await member.context.browser()!.newContext({ locale: 'zh-CN', userAgent: 'Android' })
  // What tells the phone shell from a browser; the phone's plugins bring stand-ins for a browser along.
  await context.addInitScript(() => {
    Object.assign(globalThis, { Capacitor: { isNativePlatform: () => true } })
  })
  const phone = await context.newPage()
  phone.setDefaultTimeout(10_000)
  await phone.goto(member.site.address)
  await phone.getByRole('button', { name: '暂不同意' }).click()
  await phone.getByRole('button', { name: '退出应用' }).waitFor()
  expect(await phone.locator('.page').count()).toBe(0)
  await phone.getByRole('button', { name: '同意并继续' }).click()
  await phone.locator('.login').waitFor()

  await phone.reload()
  await phone.locator('.login').waitFor()
  await context.close()
})

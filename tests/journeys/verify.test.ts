import { expect, it } from 'vitest'
import { member, seeToast, signIn, tap } from './member'

it('verifies a name and a portrait with the camera', async () => {
  const { page, context, site } = member
  const shutter = page.getByRole('button', { name: '拍摄', exact: true })
  await signIn()

  await page.goto(`${site.address}#/pages/common/auth/index`)
  const card = page.getByLabel('上传身份证正面，用于实名认证')
  await card.waitFor()
  await context.setOffline(true)
  await card.tap()
  await seeToast('网络连接失败，请检查后重试')
  await context.setOffline(false)
  await card.tap()
  await tap('拍摄')
  await shutter.last().tap()
  await page.waitForFunction(() => document.querySelector('input')?.value === '林小满')
  const faceCheck = context.waitForEvent('page')
  await tap('开始认证')
  await (await faceCheck).getByText('Pass').click()
  await page.getByText('认证成功').waitFor()

  await page.goto(`${site.address}#/pages/common/face/index`)
  // The camera takes a moment to open, in which a member taps again.
  await page.getByText('进入录制').dblclick()
  await shutter.tap()
  await page.getByText(/0:0[1-9]/).waitFor()
  await shutter.tap()
  await tap('下一步')
  await page.getByText('授权成功').waitFor()
  const video = site.api.world.members.find(({ userName }) => userName === 'demo')?.detail.verifyVideoUrl
  const stored = await site.api.fetch(new Request(video ?? ''))
  expect((await stored.blob()).size).toBeGreaterThan(10_000)
})

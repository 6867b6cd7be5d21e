import { expect, it } from 'vitest'
import { member, seeToast, shownText, signIn, tap } from './member'

it('speaks the chosen language on every open page, and on the next phone', async () => {
  const { page, site } = member
  const seesEnglish = () => expect.poll(shownText).toMatch(/Hot Videos[^]*Mine/)
  site.api.failNext('/app/banner/getBannerImgInfoVO', {
    data: [{ imgUrl: 'static/home/banner.png', jumpLink: '/pages/common/language/index' }],
  })
  await signIn()
  await tap('关闭教程')
  await page.locator('.banner button').tap()
  await tap('English')
  await tap('确定')
  await seeToast('Setting Successfully')
  await page.waitForURL(/pages\/home\/index/)
  await seesEnglish()

  await page.evaluate(() => localStorage.clear())
  await page.reload()
  await signIn()
  await seesEnglish()
})

import { expect, it } from 'vitest'
import { member, signIn, tap } from './member'

it('stitches own clips with a transition, has them dubbed and sees the video made', async () => {
  const { page, site } = member
  const { videos, materials, login } = site.api.world.members[0]!
  login.verifyStatus = 0
  await signIn()
  await tap('关闭教程')
  await tap('制作视频')
  await tap('视频拼接')
  for (const [index, { title }] of materials
    .filter(({ kind }) => kind === 'VIDEO')
    .slice(0, 2)
    .entries()) {
    await page.getByLabel(`添加镜头${index + 1}的视频`).tap()
    await page.getByLabel(title.zh, { exact: true }).tap()
    await page.getByLabel(`镜头${index + 1}的视频`, { exact: true }).waitFor()
  }
  await tap('转场名称')
  await page.getByRole('radio', { name: '叠化' }).tap()
  await page.getByRole('radio', { name: '叠化' }).waitFor({ state: 'detached' })
  await tap('下一步')

  await page.getByPlaceholder('请输入').fill('两盏灯，一个夜晚。')
  await tap('下一步')
  await tap('奥利维亚')
  await tap('下一步')
  const next = page.frameLocator('iframe').getByText('下一步')
  await next.waitFor()
  await page.goBack()
  await tap('奥利维亚')
  await tap('下一步')
  await next.tap()
  await page.getByText('使用', { exact: true }).first().tap()
  await page.getByText(/生成中 \d+ %/).waitFor()
  await page.waitForURL(/videoStitchingDetail/)
  videos[0]!.job!.begun = 0
  await page.getByText('重新生成').waitFor()
  for (const text of ['叠化', '两盏灯，一个夜晚。', '奥利维亚']) await page.getByText(text).waitFor()
  expect(videos[0]!.record.sceneList).toMatchObject([{ transitionId: 21 }, {}])
  await page.goBack()
  await page.waitForURL(/video\/index/)
})

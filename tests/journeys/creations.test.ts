import { expect, it } from 'vitest'
import { member, signIn, tap } from './member'

it('begins a creation, finds it again beside the earlier ones, and takes a finished video to the phone', async () => {
  const { page, site } = member
  site.api.world.members[0]!.login.verifyStatus = 0
  await signIn()
  await tap('关闭教程')
  await tap('制作视频')
  await tap('AI人物驱动')
  await page.waitForURL(/pages\/video\/AiDriven\/index\?id=/)
  await page.goBack()
  await tap('查看历史')

  const { id } = site.api.world.members[0]!.videos[0]!
  const creations = page.getByRole('article').filter({ visible: true })
  await creations.first().getByText(`创作 ${id}`).waitFor()

  const finished = creations.filter({ hasText: '床头蘑菇灯' })
  await finished.getByLabel('更多').tap()
  const file = page.waitForEvent('download')
  await tap('导出生成视频')
  expect((await file).suggestedFilename()).toMatch(/mushroom-lamp\.mp4$/)
  await page.getByText('已保存到相册').waitFor()
})

import { expect, it } from 'vitest'
import { LASTS } from '../../dev-server/jobs'
import { member, signIn, tap } from './member'

it('makes pictures from words, looks at one closely and takes it to the phone', async () => {
  const { page, site } = member
  const drawn = page.getByRole('button', { name: /^效果图\d$/ })
  await signIn()
  await tap('关闭教程')
  await tap('制作视频')
  await tap('文生图')
  await page.getByPlaceholder(/请输入视频生成的提示词/).fill('木桌上的精华液，晨光')
  await tap('开始生成')
  await page.getByText(/生成中\d+ %/).waitFor()
  const [picture] = site.api.world.members[0]!.pictures
  // They come one after the other.
  picture!.begun! -= LASTS / 2
  await expect.poll(() => drawn.count()).toBe(2)
  picture!.begun = 0
  await expect.poll(() => drawn.count()).toBe(4)

  await drawn.nth(1).tap()
  await page.getByText('2 / 4').waitFor()
  await page.goBack()
  const file = page.waitForEvent('download')
  await page.getByLabel('下载 效果图2').tap()
  expect((await file).suggestedFilename()).toMatch(/\.webp$/)
  await page.getByText('已保存到相册').waitFor()
})

it('draws what was described last, as soon as the member is back from describing it', async () => {
  const { page, site } = member
  const picture = site.api.world.members[0]!.pictures.at(-1)!
  Object.assign(picture.record, { generatorType: 2, status: 2, prompt: '木桌上的精华液' })
  const drawn: unknown[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/ai/img/submit')) drawn.push(request.postDataJSON())
  })
  await signIn()
  await page.goto(
    `${site.address}#/pages/video/textToImage/imageGeneration/index?id=${picture.id}&generatorType=2`,
  )
  await tap('重新编辑')
  await tap('确认')
  await page.getByPlaceholder(/请输入视频生成的提示词/).fill('窗边的精华液')
  await page.goBack()
  await tap('重新生成')
  await page.getByText(/生成中\d+ %/).waitFor()
  expect(drawn).toMatchObject([{ prompt: '窗边的精华液' }])
})

it('makes a failed task again, from another description, and keeps that over a reload', async () => {
  const { page, site } = member
  const picture = site.api.world.members[0]!.pictures[0]!
  await signIn()
  await page.goto(`${site.address}#/pages/video/textToImage/index?id=${picture.id}`)
  const description = page.getByPlaceholder(/请输入视频生成的提示词/)
  await description.fill('失败')
  await tap('开始生成')
  await page.getByText(/生成中\d+ %/).waitFor()
  picture.begun = 0
  await page.getByText('生成失败').waitFor()
  await tap('重新编辑')
  await description.fill('窗边的香水')
  await page.reload()
  await tap('开始生成')
  await page.getByText(/生成中\d+ %/).waitFor()
  picture.begun = 0
  await tap('返回')
  await page.getByText('生成效果图', { exact: true }).waitFor()
  await page.getByText('窗边的香水').waitFor()
})

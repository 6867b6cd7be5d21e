import { expect, it } from 'vitest'
import { member, middleOf, reloadBeforeAnswer, seeToast, signIn, slide, tap, tapGrey } from './member'

it('has a video redrawn with a picture of the own product, one picture made again, and goes on', async () => {
  const { page, site } = member
  const task = site.api.world.members[0]!.learningTasks.find(({ id }) => id === 687)!
  const sent: unknown[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/generator/shot')) sent.push(request.postDataJSON())
  })
  await signIn()
  await page.goto(`${site.address}#/pages/video/redrawingVideo/setRddrawingVideo/index?cutId=${task.id}`)
  await tap('链接')
  await page.getByPlaceholder(/粘贴视频链接/).fill('https://www.tiktok.com/@cosy/video/1')
  await tap('创意复刻')
  await page.getByRole('button', { name: '产品图片' }).tap()
  await tap('素材库')
  // The phone ends the app while the member looks for a picture.
  await page.getByRole('checkbox').first().waitFor()
  await page.reload()
  await page.getByRole('checkbox').first().tap()
  await tap('确定')
  const use = page.getByPlaceholder('描述图中的产品')
  await use.tap()
  await use.fill('粉色口红')
  await tapGrey('解析视频并重绘')
  await seeToast('请填写产品图片替换中的内容')
  await page.getByPlaceholder('描述原视频中对应的替换产品').fill('香薰蜡烛')
  await tap('解析视频并重绘')
  await page.getByText(/AI正在解析\d+%/).waitFor()
  task.parsing!.begun = 0

  await page.getByText('请查看创意复刻效果的新图').waitFor()
  expect(task.record).toMatchObject({
    sourceVideoLink: 'https://www.tiktok.com/@cosy/video/1',
    exampleProductImg: expect.stringMatching(/\w/),
    examplePrompt: '把参考图中的粉色口红替换图一中的香薰蜡烛',
  })
  const shots = task.record.matrixTaskShotList!
  const first = shots[0]!.waitConfirmPicList![0]!
  const before = first.replacePic
  await reloadBeforeAnswer('**/generator/shot', async () => {
    await tap('重新生成')
    await page.getByPlaceholder('描述你想要生成后的效果').fill('晨光')
    await tap('重新生成')
  })
  expect(first.replacePic).not.toBe(before)

  await page.getByRole('button', { name: '镜头2 数据1' }).tap()
  for (const name of ['镜头2 数据1', '镜头2 数据2', '镜头3 数据1', '镜头4 数据1']) {
    const [x, y] = await middleOf(page.getByRole('img', { name }))
    await slide([x + 60, y], [x - 60, y])
  }
  await seeToast('已经是最后一个镜头了')
  await tap('下一步')
  await page.waitForURL(/learningMatrix\/chooseImage/)
  expect([task.record.step, sent.length]).toEqual([4, 1])
})

import { expect, it } from 'vitest'
import { VideoStatus } from '../../src/types/video'
import { inner, member, middleOf, near, signIn, slide, speak, tap } from './member'

const demo = () => member.site.api.world.members[0]!
const draftOf = (videoType: number) =>
  demo().videos.find(({ record }) => record.videoType === videoType && record.status === VideoStatus.making)!

const openHistory = () => member.page.goto(`${member.site.address}#/pages/video/index`)
const unnamed = () => member.page.getByRole('article').getByText('未命名')
const shownText = () => member.page.locator('textarea').filter({ visible: true })
const stickers = () => inner().locator('[data-uid]')

/** Lays a sticker on the canvas and moves it with a finger. Answers with the place of its middle. */
async function placeSticker(name: string): Promise<unknown> {
  await stickers().first().waitFor()
  const before = await stickers().count()
  await inner().getByText(name).tap()
  await expect.poll(() => stickers().count()).toBe(before + 1)
  const [x, y] = await middleOf(stickers().last())
  await slide([x, y], [x + 20, y + 100])
  const place = near(x + 20, y + 100)
  await expect.poll(() => middleOf(stickers().last())).toEqual(place)
  return place
}

it('leads from a draft of the history, step by step, to its finished video', async () => {
  const { page } = member
  const { detail, login, wallet } = demo()
  const video = draftOf(1)
  login.verifyStatus = 0
  Object.assign(detail, { authImg: 'face.png', verifyVideoUrl: 'face.mp4' })
  await signIn()
  await openHistory()
  await unnamed().first().tap()
  await tap('莉莉')
  await tap('下一步')

  await tap('自定义')
  await page.getByLabel('添加').tap()
  await speak(() => page.getByText(/00:00:0[1-9]/).waitFor())
  await tap('下一步')
  await page.getByPlaceholder('请输入名字').fill('小满的声音')
  await tap('确定')

  await tap('AI创作')
  await page.getByPlaceholder(/请用自己的语言描述/).fill('介绍一款床头的蘑菇灯')
  await tap('立即生成')
  await tap('就这样')
  await page.getByText('AI文案').waitFor()
  await tap('译文')
  await expect.poll(() => shownText().inputValue()).toMatch(/^\[English\] 介绍一款床头的蘑菇灯/)
  await tap('完成')

  await placeSticker('大促')
  await inner().getByText('下一步').tap()
  await page.getByText('使用', { exact: true }).first().tap()
  await inner().getByText('开始生成').tap()
  await inner().getByPlaceholder('输入名字').fill('会呼吸的蘑菇灯')
  await inner().getByText('确定').tap()
  await tap('智慧豆支付')
  await expect.poll(() => wallet.digitalCoinBalance).toBe(4400)

  const creation = page.getByRole('article').filter({ hasText: '会呼吸的蘑菇灯' }).first()
  await creation.getByText('生成中').waitFor()
  // The server is done at once; the page asks when it is opened.
  video.job!.begun = 0
  await page.reload()
  await creation.getByText('已生成').waitFor()
  await creation.getByLabel('播放').tap()
  const isPlaying = () => page.locator('video').evaluate((player: HTMLVideoElement) => !player.paused)
  await expect.poll(isPlaying).toBe(true)
  expect(video.record).toMatchObject({
    peopleId: 301,
    timbreName: '小满的声音',
    textGenType: 2,
    bgMusicId: 801,
  })
})

it('shows all that was saved when the app was closed and a draft is opened again', async () => {
  const { page } = member
  const { id } = draftOf(0)
  demo().login.verifyStatus = 0
  await signIn()
  await openHistory()
  await unnamed().last().tap()
  const file = page.waitForEvent('filechooser')
  await tap('相册选取')
  await (await file).setFiles('dev-server/media/clips/earbuds.mp4')
  await tap('下一步')
  await tap('温暖旁白')
  await tap('奥利维亚')
  await tap('下一步')
  await page.getByPlaceholder('请输入您的文案').fill('跑多远，都听得清。')
  await tap('语言')
  await tap('西班牙语')
  await tap('确定')
  await expect.poll(() => shownText().inputValue()).toBe('[Spanish] 跑多远，都听得清。')
  await tap('下一步')
  const place = await placeSticker('五折')
  await inner().getByText('下一步').tap()
  await page.getByText('使用', { exact: true }).nth(1).tap()
  await page.waitForURL(/pages\/video\/all/)

  await page.goto('about:blank')
  await openHistory()
  await unnamed().last().tap()
  await page.waitForURL(new RegExp(`pages/video/edit/index\\?id=${id}`))
  await page.getByText('00:00:05').waitFor()
  await tap('下一步')
  await page.getByRole('radio', { name: '奥利维亚', checked: true }).waitFor()
  await tap('下一步')
  await page.getByRole('button', { name: '语言 西班牙语' }).waitFor()
  await expect.poll(() => shownText().inputValue()).toBe('跑多远，都听得清。')
  await tap('译文')
  await expect.poll(() => shownText().inputValue()).toBe('[Spanish] 跑多远，都听得清。')
  await tap('下一步')
  await stickers().last().waitFor()
  await expect.poll(() => middleOf(stickers().last())).toEqual(place)
  await inner().getByText('下一步').tap()
  await page.getByText('已使用').waitFor()
})

it('keeps the end of a long script in sight while it is written, and all of it when the page is loaded anew', async () => {
  const { page, site } = member
  const { id, record } = demo().videos[0]!
  record.realTextContent = '每天回到家的第一件事，是让自己慢下来。\n'.repeat(9)
  await signIn()
  await page.goto(`${site.address}#/pages/video/text/index?id=${id}`)
  await shownText().tap()
  // The keyboard of the phone opens.
  await page.setViewportSize({ width: 390, height: 500 })
  await page.keyboard.press('Control+End')
  await page.keyboard.type('今天下单')
  const end = async () => (await page.getByText(/^\d+ \/ 3000$/).boundingBox())!.y
  const foot = page.getByRole('button', { name: '下一步' })
  await expect.poll(async () => (await foot.boundingBox())!.y - (await end())).toBeGreaterThan(0)
  await page.reload()
  await expect.poll(() => shownText().inputValue()).toMatch(/今天下单$/)
})

import { expect, it } from 'vitest'
import { VideoSource, VideoStatus } from '../../src/types/video'
import { member, signIn, tap } from './member'

it('makes a video from pictures, has one scene drawn again, and dubs it to its result', async () => {
  const { page, site } = member
  const { videos } = site.api.world.members[0]!
  const scene = { useSoundEffect: 0, soundEffectDesc: '' }
  const record = {
    videoSource: VideoSource.imageToVideo,
    status: VideoStatus.making,
    sceneList: [1, 2].map((sceneIndex) => ({ sceneIndex, sceneInfo: '', ...scene })),
  }
  const video: (typeof videos)[number] = { id: 7, name: { zh: '杯子', en: '' }, product: 'tumbler', record }
  videos.unshift(video)
  /** The server is done at once; the page asks when it is opened. */
  const finish = async () => {
    video.job!.begun = 0
    await page.reload()
  }
  await signIn()
  await page.goto(`${site.address}#/pages/video/tuShengVideo/index?id=${video.id}`)

  await page
    .getByPlaceholder(/请输入视频生成的提示词/)
    .first()
    .fill('清晨的厨房')
  await page.getByLabel('添加参考图').tap()
  await tap('素材库')
  await page.getByRole('checkbox').first().tap()
  await tap('确定')
  await page.getByLabel('参考图 1', { exact: true }).waitFor()
  await page
    .getByPlaceholder(/请输入视频生成的提示词/)
    .last()
    .fill('女孩拿起杯子')
  await tap('下一步')
  await page
    .getByText(/生成中\.\.\.\d+%/)
    .first()
    .waitFor()
  await finish()

  await page.getByLabel('选择场景图1').first().tap()
  await tap('重新生成')
  await page.getByText(/生成中\.\.\.\d+%/).waitFor()
  await finish()
  await page.getByLabel('选择场景图1').first().tap()
  await page.getByLabel('选择场景图3').last().tap()
  await tap('开始生成')
  await page.getByText(/生成中 \d+ %/).waitFor()
  await finish()

  await tap('去配音')
  await page.getByPlaceholder('请输入').fill('早安，新的一天。')
  await tap('下一步')
  await tap('奥利维亚')
  await tap('下一步')
  await page.frameLocator('iframe').getByText('下一步').tap()
  await page.getByText('使用', { exact: true }).first().tap()
  await page.getByText(/生成中 \d+ %/).waitFor()
  await finish()
  await page.getByText('早安，新的一天。').waitFor()
  await page.getByLabel('播放').first().tap()
  const isPlaying = () => page.locator('video').evaluate((player: HTMLVideoElement) => !player.paused)
  await expect.poll(isPlaying).toBe(true)
  expect(video.record.sceneList).toMatchObject([
    { sceneInfo: '清晨的厨房', usePic: expect.stringMatching(/mushroom-lamp/) },
    { sceneInfo: '女孩拿起杯子', usePic: expect.stringMatching(/plant-pot/) },
  ])
})

import { expect, it } from 'vitest'
import { VideoStatus } from '../../src/types/video'
import { member, reachServer, seeToast, signIn, tap } from './member'

/** From the finished video to the list that follows its mixing. */
async function dub() {
  const { page } = member
  await tap('配音')
  await page.getByPlaceholder('请输入').fill('跑多远，都听得清。')
  await tap('下一步')
  await tap('奥利维亚')
  await tap('下一步')
  await page.frameLocator('iframe').getByText('下一步').tap()
  await page.getByText('使用', { exact: true }).first().tap()
  await page.waitForURL(/pages\/video\/index/)
}

it('has AI make a video, gives it lines, a voice and music, and finds it mixed', async () => {
  const { page, site } = member
  const { videos } = site.api.world.members[0]!
  const video = videos.find(({ name }) => name.zh === '晨跑耳机')!
  /** The server is done at once; the page asks when it is opened. */
  const finish = async () => {
    video.job!.begun = 0
    await page.reload()
  }
  await signIn()
  await page.goto(`${site.address}#/pages/video/generation/index?id=${video.id}`)
  await page.getByPlaceholder(/请输入视频生成的提示词/).fill('清晨的跑道，耳机特写')
  await tap('开始生成')
  await tap('确定')
  await page.getByText(/生成中 \d+ %/).waitFor()
  await finish()
  await dub()
  await finish()
  await expect.poll(() => video.record.status).toBe(VideoStatus.generated)
  expect(video.record).toMatchObject({ realTextContent: '跑多远，都听得清。', timbreId: 505, bgMusicId: 801 })
  expect(video.record.mixingUrl).toBeTruthy()
})

/** The server begins, but the phone hears neither that nor anything else until its network is back. */
async function beginUnheard() {
  const { page, context, site } = member
  const video = site.api.world.members[0]!.videos.find(({ name }) => name.zh === '晨跑耳机')!
  await signIn()
  await page.goto(`${site.address}#/pages/video/generation/index?id=${video.id}`)
  await page.getByPlaceholder(/请输入视频生成的提示词/).fill('清晨的跑道')
  await tap('开始生成')
  await page.route('**/digital/video/submit/generator', async (route) => {
    await reachServer(route)
    await context.setOffline(true)
    await route.abort()
  })
  /** The phone asks what became of it, and does not hear that either. */
  const askedInVain = page.waitForEvent(
    'requestfailed',
    (request) => request.method() === 'GET' && request.url().includes(String(video.id)),
  )
  await tap('确定')
  await seeToast('网络不佳，请重试！')
  await askedInVain
  expect(video.record.status).toBe(VideoStatus.generating)
  // The work has ended before the member tries again.
  video.job!.begun = 0
  await context.setOffline(false)
  return video
}

/** What the phone asks the server for at this path from now on. */
function requestsTo(path: string) {
  const requests: string[] = []
  member.page.on('request', (request) => {
    if (request.url().endsWith(path)) requests.push(request.postData()!)
  })
  return requests
}

it('has AI make a video once, though the phone hears nothing after the start', async () => {
  const starts = requestsTo('/digital/video/submit/generator')
  await beginUnheard()
  await tap('开始生成')
  await tap('确定')
  await member.page.getByText('配音', { exact: true }).waitFor()
  expect(starts).toHaveLength(1)
})

it('dubs a video, though the phone has never heard that AI began to make it', async () => {
  const { page, site } = member
  const video = await beginUnheard()
  await page.goto(`${site.address}#/pages/video/generation/detail?id=${video.id}`)
  const mixes = requestsTo('/digital/video/generator/mixing')
  await dub()
  expect(mixes).toHaveLength(1)
  expect(video.record.status).toBe(VideoStatus.generating)
  expect(video.job!.makes).toBe('sound')
})

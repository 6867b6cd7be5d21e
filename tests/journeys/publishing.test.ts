import { expect, it } from 'vitest'
import { member, reachServer, seeToast, signIn, tap } from './member'

const releases = () => member.site.api.world.members.find(({ userName }) => userName === 'demo')!.releases

/** Turns to the account on this platform and writes its description. */
async function describe(platform: string, text: string) {
  const shown = member.page.getByRole('main').filter({ visible: true })
  await shown.getByRole('tab', { name: platform }).tap()
  await shown.getByRole('tab', { name: platform, selected: true }).waitFor()
  await shown.locator(':not([inert]) > .texts').getByPlaceholder('请输入', { exact: true }).fill(text)
}

const ACCOUNTS = [
  ['tiktok', '主力号'],
  ['youtube', 'Cosy Corner TV'],
  ['instagram', 'cosy.corner.home'],
]

/** Chooses a video, the product that it sells, and an account on each platform. */
async function prepare(chosen = ACCOUNTS) {
  const { page, site } = member
  await page.goto(`${site.address}#/pages/send/index`)
  await tap('选择视频')
  await tap('两张图，两个场景')
  await tap('下一步')
  await page.getByRole('checkbox', { name: '真无线降噪耳机' }).tap()
  await tap('下一步')
  const accounts = page.getByRole('dialog', { name: '选择发布账号' })
  for (const [platform, account] of chosen) {
    await accounts.getByRole('tab', { name: platform }).tap()
    await accounts.getByRole('checkbox', { name: account }).tap()
  }
  await tap('确认')
}

async function publish() {
  await tap('下一步')
  await tap('一键设置')
  await tap('确认')
}

it('keeps what was written through a refusal and a reload, and sends it once', async () => {
  const { page, site } = member
  const had = releases().length
  await signIn()
  await prepare()
  await describe('tiktok', '限时特价 forbidden')
  await describe('youtube', '睡前的一盏灯')
  await page.getByRole('textbox', { name: '视频标题' }).fill('蘑菇灯')
  await tap('热门话题')
  await tap(/giftideas/)
  await tap('完成')
  await describe('instagram', '窗台上的小花园')
  await page.reload()
  await publish()
  await seeToast(/违禁词/)

  await describe('tiktok', '今晚早点睡')
  site.api.failNext('/member/video/publish', 'silence')
  await publish()
  await expect.poll(() => site.api.world.faults).toEqual([])
  await page.reload()
  await publish()
  await page.getByText(/视频可能已经发出/).waitFor()
  await tap('再次发布')
  await page.waitForURL(/pages\/send\/releaseInformation\/index/)
  expect(releases().length).toBe(had + 1)
  expect(releases()[0]?.publications.map(({ accountId, desc }) => [accountId, desc])).toEqual([
    [601, '今晚早点睡'],
    [606, '睡前的一盏灯#giftideas'],
    [608, '窗台上的小花园'],
  ])
})

it('publishes once when the answer comes late, though the member has opened the video anew', async () => {
  const { page } = member
  const had = releases().length
  await signIn()
  const onTikTok = ACCOUNTS.slice(0, 1)
  await prepare(onTikTok)
  await describe('tiktok', '今晚早点睡')
  let answer: (() => Promise<void>) | undefined
  await page.route('**/member/video/publish', async (route) => {
    answer = await reachServer(route)
  })
  await publish()
  await expect.poll(() => releases().length).toBe(had + 1)
  await page.goBack()
  await prepare(onTikTok)
  await publish()
  await answer?.()
  await page.waitForURL(/pages\/send\/releaseInformation\/index/)
  expect(releases().length).toBe(had + 1)
})

it('sells a product on three accounts, with a text by AI, a typed one and a topic', async () => {
  const { page } = member
  await signIn()
  await prepare()
  await tap('AI创作')
  await page.getByRole('dialog').getByRole('textbox').fill('写一段蘑菇灯的睡前文案')
  await tap('立即生成')
  await tap('完成')
  await describe('youtube', '睡前的一盏灯')
  await page.getByRole('textbox', { name: '视频标题' }).fill('蘑菇灯')
  await describe('instagram', '窗台')
  await tap('热门话题')
  await tap(/giftideas/)
  await tap('完成')
  await publish()
  await page.waitForURL(/pages\/send\/releaseInformation\/index/)
  expect(releases()[0]?.sells).toBe('earbuds')
  const [byAi, ...others] = releases()[0]!.publications
  expect(byAi?.desc?.length).toBeGreaterThan(20)
  expect(others.map(({ desc }) => desc)).toEqual(['睡前的一盏灯', '窗台#giftideas'])
  // The way back leads to the releases, where the new one tells what it sells.
  await page.getByText('账号信息').waitFor()
  await page.goBack()
  const release = page.locator('.creation', { hasText: '写一段蘑菇灯的睡前文案' })
  await release.getByRole('button', { name: '更多' }).tap()
  await tap('发布详情')
  await page.getByText('真无线降噪耳机', { exact: false }).filter({ visible: true }).waitFor()
})

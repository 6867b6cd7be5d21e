import { expect, it } from 'vitest'
import { member, seeToast, signIn, tap, tapGrey } from './member'

it('joins an activity with a work that then has its place, and claims a prize to an address', async () => {
  const { page, site } = member
  await signIn()
  await page.goto(`${site.address}#/pages/community/index`)
  await tap('夏日清凉季')
  await tap('立即参赛')
  await page.getByRole('checkbox', { name: '雨后花园的味道' }).tap()
  await tap('立即参赛')
  await page.getByText('您的参赛作品：1个, 共计销量11').waitFor()
  await tap(/人已参加/)
  await page.getByText('刷新榜单').waitFor()
  expect(await page.locator('.page:not(.covered) .own').innerText()).toMatch(/^187\s+我\s+参赛作品：1/)
  await page.goBack()
  await page.goBack()

  await tap('我')
  await tap('第 7 届带货月赛')
  await tap('中奖了！去领奖')
  await page.getByText('获赞榜单 - 头戴式无线耳机').last().waitFor()
  await tap('领取')
  await page.getByPlaceholder('请输入姓名').fill('周小川')
  await page.getByPlaceholder('请输入电话号码').fill('13711112222')
  await page.getByPlaceholder('特殊情况补充说明').fill('工作日送达')
  // Some browsers load the page anew when the winner comes back from looking up the address.
  await page.reload()
  await tapGrey('提交')
  await seeToast('请选择省，市，区，街道')
  await tap('中国')
  await page.getByText('西湖区').waitFor()
  await tap('确定')
  await page.getByPlaceholder('小区，写字楼，门牌号等').fill('文三路 90 号')
  await tap('提交')
  await page.getByText('发放中').waitFor()

  await tap('发放中')
  await page.getByText('中国,浙江省,杭州市,西湖区').waitFor()
  expect(await page.getByPlaceholder('请输入姓名').isEditable()).toBe(false)
})

it('shows what an enterprise has written about its activity, and lets none of it act', async () => {
  const { page, site } = member
  const activity = site.api.world.activities.find(({ isEnterprise }) => isEnterprise)!
  const text = `<h3>Read this</h3><img src="x" onerror="document.title = 'taken'"><script>document.title = 'taken'</script>
    <iframe src="https://a.test"></iframe><form><input name="password"></form><a href="javascript:document.title = 'taken'">Win</a>`
  activity.remark = activity.rule = { zh: text, en: text }
  await signIn()
  await page.goto(`${site.address}#/pages/community/detail/index?id=${activity.id}`)
  await tap('Win')
  await tap('活动规则')
  const written = page.getByRole('heading', { name: 'Read this' })
  await written.nth(1).waitFor()
  expect(await page.title()).not.toBe('taken')
  for (const half of await page.locator('.rich').all())
    expect(await half.innerHTML()).not.toMatch(/javascript:|onerror|<(script|iframe|form|input)/)
  // The browser's, about the handler that was read to be taken out.
  member.complaints.length = 0
})

it('opens the links of a written text outside the app, and lets its sounds end with the page', async () => {
  const { page, site } = member
  const [activity] = site.api.world.activities
  const { base } = site.api.world
  const text = `<img src="static/community/hot-zh-CN.png" alt="Map" width="200" height="100" usemap="#map">
    <map name="map"><area coords="0,0,200,100" href="${base}/media/cloud-phone.html"></map>
    <math href="${base}/media/cloud-phone.html"><mtext>50%</mtext></math>
    <audio src="${base}/media/music/city-walk.mp3" autoplay loop></audio>`
  activity!.remark = { zh: text, en: text }
  await signIn()
  await page.goto(`${site.address}#/pages/community/detail/index?id=${activity!.id}`)
  const [opened] = await Promise.all([page.waitForEvent('popup'), page.getByAltText('Map').tap()])
  await opened.waitForURL(/cloud-phone/)
  await opened.close()
  expect(await page.locator('math').count()).toBe(0)

  const isPlaying = () => page.locator('audio').evaluate((audio: HTMLAudioElement) => !audio.paused)
  expect(await isPlaying()).toBe(false)
  await page.locator('audio').evaluate((audio: HTMLAudioElement) => audio.play())
  expect(await isPlaying()).toBe(true)
  await tap(/人已参加/)
  await expect.poll(isPlaying).toBe(false)
})

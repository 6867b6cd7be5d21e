import type { Request, Route } from 'playwright-core'
import { expect, it } from 'vitest'
import { signIn as signInAt } from '../../dev-server/routes/session'
import { VideoStatus } from '../../src/types/video'
import { member, middleOf, seeToast, signIn, slide, swipeUp, tap } from './member'

/** The page of the website inside the app. */
const inner = () => member.page.frameLocator('iframe').first()

/** The video that fills the screen. */
const current = () => inner().locator('.current')

async function nextVideo() {
  await inner().locator('.current + .slide').waitFor({ state: 'attached' })
  await swipeUp()
  await current().evaluate((slide) => Promise.all(slide.getAnimations().map(({ finished }) => finished)))
}

async function open(route: string) {
  await member.page.goto(`${member.site.address}#/pages/${route}`)
}

it('plays the hot video that was tapped, then the next, and comes back', async () => {
  const { page } = member
  await signIn()
  await tap('关闭教程')
  // The second hot video, by its likes.
  await tap('142800')
  const playing = () =>
    inner()
      .locator('video')
      .evaluateAll((videos) =>
        videos.filter((video) => !(video as HTMLVideoElement).paused).map((video) => video.parentElement?.id),
      )
  await expect.poll(playing).toEqual(['video_8002'])
  await nextVideo()
  await expect.poll(playing).toEqual(['video_8003'])
  await page.touchscreen.tap(150, 400)
  await expect.poll(playing).toEqual([])
  await page.touchscreen.tap(150, 400)
  await expect.poll(playing).toEqual(['video_8003'])
  await inner().locator('.area').press('ArrowUp')
  await expect.poll(playing).toEqual(['video_8002'])
  await inner().getByLabel('返回').tap()
  await page.waitForURL(/pages\/home\/index/)
  await expect.poll(() => page.locator('iframe').count()).toBe(0)
})

it("closes what is open inside a page of the website with the phone's back key, then the page", async () => {
  const { page } = member
  await signIn()
  await tap('关闭教程')
  await tap('142800')
  await current().getByText('喝完咖啡杯沿一点都没沾').waitFor()
  await nextVideo()
  await nextVideo()
  await current().getByText('展开').tap()
  const whole = inner().getByText('四十块以内没有对手', { exact: false })
  // By the time it takes taps, the app around its page knows of it.
  await whole.tap({ trial: true })
  await page.goBack()
  await whole.waitFor({ state: 'hidden' })
  // For a moment the address of the page beneath stood in the bar.
  await page.waitForURL(/ExplosiveVideoList/)
  await page.goBack()
  await page.waitForURL(/pages\/home\/index/)
})

const isChange = (request: Request) => ['PUT', 'POST'].includes(request.method())

/** On a weak line a change leaves the phone late. */
async function beSlow(route: Route) {
  if (isChange(route.request())) await new Promise((resolve) => setTimeout(resolve, 1500))
  await route.continue()
}

it.each([
  [
    'a tap, with the way back right after it on a weak line,',
    async () => {
      await member.page.route('**/member/raise/updateMemberTask', beSlow)
      await inner().getByText('确定', { exact: true }).tap()
      await inner().getByLabel('返回').tap()
    },
  ],
  ["the phone's back key", () => member.page.goBack()],
])('warms one of two accounts up in the cloud phone until %s ends the day', async (_, end) => {
  const { page } = member
  await signIn()
  await page.clock.install()
  await open('home/AccountRehearse/index')
  // The cloud phone takes the place of this soon.
  const isSeen = () => inner().getByText('正在为您开启演练').waitFor()
  await page.route('**/raise/saveMemberTask', (route) => isSeen().then(() => route.continue()), { times: 1 })
  await tap('刷活跃')
  const phone = inner().frameLocator('iframe')
  await phone.getByText('TikTok').waitFor()
  await inner().getByText('复制', { exact: true }).first().tap()
  await seeToast('复制成功')
  await phone.getByText('TikTok').tap()
  await expect.poll(() => phone.getByPlaceholder('Search').inputValue()).not.toBe('')
  // It cannot put another page in the app's place.
  await phone.locator('body').evaluate(() => void window.open('/', '_top'))
  await page.clock.fastForward(60_000)
  await inner().getByText('今日刷活跃已完成').waitFor()
  await end()
  await page.waitForURL(/AccountRehearse/)
  await page.getByText('刷搜索').first().waitFor()
  await expect.poll(() => page.getByText('刷活跃').count()).toBe(1)
})

it('leads from a drill that was left back to the accounts, past the products that were picked for it', async () => {
  const { page, site } = member
  site.api.world.members[0]!.warmUps[0]!.nickName = 'a.very.long.name.'.repeat(5)
  await signIn()
  await tap('关闭教程')
  // A banner that may not be the one in view.
  await page.getByLabel('待演练发布账号').dispatchEvent('click')
  const start = page.getByText('刷搜索').first()
  // The page slides in from there.
  await expect.poll(async () => (await start.boundingBox())?.x).toBeLessThan(390)
  await tap('刷搜索')
  await page.getByRole('checkbox').first().tap()
  await tap('确认添加')
  await tap('下一步')
  await inner().getByText('登录TikTok').first().waitFor()
  await inner().getByLabel('返回').tap()
  await page.waitForURL(/AccountRehearse/)
  await page.goBack()
  await page.waitForURL(/pages\/home\/index/)
})

it('takes along what was done on a canvas right before the way back, unless the member insists', async () => {
  const { page, site } = member
  const [demo] = site.api.world.members
  const { id, record } = demo!.videos[0]!
  record.status = VideoStatus.making
  const layers = () => (demo!.layers.get(`1/${id}`) ?? []).length
  /** The frame of the page on top. */
  const canvas = page.frameLocator('.page:not(.covered, [class*=leave]) iframe')
  const sticker = canvas.locator('[data-uid]').last()
  /** The page beneath may still be placing its figure, which the way to this one waits for. */
  const onLine = (line: (route: Route) => unknown) =>
    page.route(/(sticker|video)\/info/, (route) =>
      route.request().frame().url().includes('video/material/show') ? line(route) : route.continue(),
    )
  const neverSent = (route: Route) => isChange(route.request()) || route.continue()
  const goBackInVain = async () => {
    await page.goBack()
    await page.waitForURL(/video\/material/)
    await canvas.getByRole('status').waitFor()
  }
  const seeLeft = () => canvas.getByText('开始生成').waitFor()
  /** On a slow line the canvas still waits for its video then. */
  const add = async () => {
    await canvas.getByText('添加素材').tap()
    await canvas.getByText('大促').tap()
  }
  await signIn()
  await open(`video/all/index?id=${id}`)
  await sticker.waitFor()
  const before = layers()

  let goOn = () => {}
  const held = new Promise<void>((resolve) => (goOn = resolve))
  await onLine((route) => held.then(() => route.continue()))
  await add()
  await goBackInVain()
  goOn()
  await seeLeft()
  expect(layers()).toBe(before + 1)
  await expect.poll(() => canvas.locator('[data-uid]').count()).toBe(2)

  await page.unrouteAll({ behavior: 'wait' })
  await onLine(neverSent)
  await add()
  await goBackInVain()
  await page.goBack()
  await seeLeft()
  expect(layers()).toBe(before + 1)

  await canvas.getByText('添加素材').tap()
  await canvas.getByText('大促').waitFor()
  // Waits until the page stands still.
  await sticker.tap({ trial: true })
  const [x, y] = await middleOf(sticker)
  await slide([x, y], [x + 40, y + 60])
  await goBackInVain()
  await page.goBack()
  await seeLeft()
})

it('tells in the app why a canvas has closed whose video was paid for on another phone', async () => {
  const { page, site } = member
  const { id, record } = site.api.world.members[0]!.videos.find((video) => video.record.status === 0)!
  await signIn()
  await open(`video/material/index?id=${id}`)
  await inner().getByText('大促').waitFor()
  record.status = 1
  await inner().getByText('大促').tap()
  await page.waitForURL(/video\/index/)
  await seeToast('已付款，无需再次支付')
})

it.each([
  ['is still saving', beSlow],
  ['could not save at first', (route: Route) => route.abort()],
])('takes over in a page of the website what the app %s', async (_, line) => {
  const { page, site } = member
  const { id, record } = site.api.world.members[0]!.learningTasks.find((task) => task.id === 681)!
  await signIn()
  await open(`video/learningMatrix/material/index?id=${id}&businessType=3&pageUrl=chooseImage`)
  await inner().getByText('选择形象').tap()
  await tap('马库斯')
  await page.route('**/matrix/task/customer/update', line, { times: 1 })
  await page.goBack()
  // No finger is faster than the page that slides away.
  await expect.poll(() => page.locator('.page').count()).toBe(1)
  await inner().getByText('下一步').tap()
  await page.waitForURL(/learningMatrix\/lists/)
  expect(record.peoplePicUrl).toContain('marcus')
})

it('tries again when the website cannot be reached', async () => {
  const { page, site } = member
  await signIn()
  await page.route(site.address, (route) => route.abort())
  await open('home/ExplosiveVideoList/index')
  const secondFailure = page.waitForEvent('requestfailed', (request) => request.isNavigationRequest())
  await tap('重试')
  await secondFailure
  // By itself the browser tries again too.
  await page.getByText('重试', { exact: true }).waitFor()
  await page.unroute(site.address)
  await tap('重试')
  await inner().getByText('爆卖视频').waitFor()
})

it('signs in again in the app when the session is lost inside', async () => {
  const { page, site } = member
  await signIn()
  site.api.failNext('/member/video/saleList', { code: 401 })
  await open('home/ExplosiveVideoList/index')
  await page.waitForURL(/pages\/common\/login\/index/)
  await page.getByText('账号密码').waitFor()
})

it('has in the phone app, whose storage is another, the session and the language that the app gives it', async () => {
  const { page, site } = member
  const [demo] = site.api.world.members
  const { token } = signInAt(site.api.world, demo!)
  const address = `${site.address}#/pages/video/material/show?id=${demo!.videos[0]!.id}`
  await member.context.grantPermissions(['local-network-access'])
  await page.route('https://localhost/', (route) => route.fulfill({ contentType: 'text/html', body: '' }))
  await page.goto('https://localhost/')
  await page.evaluate(
    ([address, token]) => {
      const welcome = { kind: 'welcome', safeTop: 0, safeBottom: 0, shown: true, token, language: 'en' }
      onmessage = ({ source }) => source?.postMessage(welcome, { targetOrigin: '*' })
      const frame = document.createElement('iframe')
      frame.src = address!
      document.body.replaceChildren(frame)
    },
    [address, token],
  )
  await inner().getByText('Material Add').waitFor()
  await inner().getByText('箭头').waitFor()
})

it('takes no orders from strangers, neither around the website nor inside the app', async () => {
  const { page, site } = member
  await signIn()
  await open('home/ExplosiveVideoList/index')
  await inner().locator('video').first().waitFor()
  await page.evaluate(() => postMessage({ kind: 'relaunch', route: 'pages/my/index' }, '*'))
  const session = await page.evaluate(() => localStorage.getItem('VRQWPETK'))
  expect(page.url()).toContain('ExplosiveVideoList')

  // Another site, here that of the API server, frames the website with a session of its own choice.
  await page.goto(`${site.api.world.base}/media/cloud-phone.html`)
  await page.evaluate((website) => {
    onmessage = ({ source }) => source?.postMessage({ kind: 'welcome', shown: true }, { targetOrigin: '*' })
    const frame = document.createElement('iframe')
    frame.src = `${website}#/pages/home/ExplosiveVideoList/show?getTk=theirs`
    document.body.replaceChildren(frame)
  }, site.address)
  await inner().getByRole('link', { name: 'Quvimora' }).waitFor()
  await page.waitForTimeout(1000)
  expect(await inner().locator('body').innerText()).toBe('Quvimora')
  await page.goto(site.address)
  expect(await page.evaluate(() => localStorage.getItem('VRQWPETK'))).toBe(session)
})

it('runs no script that an address brings along', async () => {
  const { page, complaints } = member
  await page.evaluate(() => (location.href = 'javascript:document.title = "taken over"'))
  await expect.poll(() => complaints.splice(0).length).toBe(1)
  expect(await page.title()).toBe('Quvimora')
})

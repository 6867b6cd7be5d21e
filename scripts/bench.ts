import type { BrowserContext, Locator } from 'playwright-core'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { signIn } from '../dev-server/routes/session'
import { DAY, timeText } from '../dev-server/seed/text'
import type { World } from '../dev-server/world'
import { ENGLISH } from '../src/types/creation'
import { launchBrowser, launchProfile } from './browser'
import { FAR_API, serveFarAway } from './farAway'
import { buildSite, serveSite } from './site'

declare global {
  interface Window {
    /** When the awaited content stood on the screen. */
    shown: Promise<number>
  }
}

/** A mid-range phone, 4 times slower than this computer. */
const PHONE = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true, locale: 'zh-CN' }
const SLOWDOWN = 4

console.log(`\n${'What members feel'.padEnd(48)} ${'measured'.padStart(9)} ${'at most'.padStart(9)}`)
await measureFirstScreens()

const { folder, remove } = buildSite()
const site = await serveSite(folder)
const browser = await launchBrowser(site.browserArgs)
const demo = demoMember(site.api.world)
const { page, tools } = await takePhone(await browser.newContext(PHONE), demo.token)
await page.goto(site.address)
await measureOpening('hot products', page.getByRole('button', { name: '更多' }).nth(1), '.list')
await measureOpening('messages', page.getByRole('button', { name: '消息列表' }), '.messages')
await measureScrolling('hot products', 'pages/home/HotCommodityList/index', '.list')
await measureGrowing('products', 'pages/home/HotCommodityList/index', '.products > *')
await measureScrolling('hot videos', 'pages/home/ExplosiveVideoList/show', '.feed')
demo.member.materials = Array.from({ length: 400 }, (_, i) => ({
  ...demo.member.materials[i % demo.member.materials.length]!,
  id: i,
  time: timeText(new Date(Date.now() - (i * DAY) / 8)),
}))
await measureScrolling('material library', 'pages/my/materialLibrary/index', '.library')
const canvas = `pages/video/material/show?id=${demo.member.videos[0]?.id}`
await measureMoving('Moved by fingers: a layer', canvas, '[data-uid]', dragLayer)
await measureTyping('Typed for 60 accounts', await openPublishing())
const { id: cutId, shots } = fillMatrixTask()
const shotsPage = `pages/video/matrix/setCamera/index?cutId=${cutId}`
const textsPage = `pages/video/matrix/setText/index?cutId=${cutId}&shotId=${shots[0]!.id}`
await measureScrolling('ten shots', shotsPage, '.van-field')
await measureTyping('Typed in one of ten shots', page.getByPlaceholder('请输入').nth(1))
await measureScrolling('texts of 60 accounts', textsPage, '.van-field')
await measureTyping('Typed among texts of 60 accounts', page.getByPlaceholder('请输入...').nth(1))
await browser.close()
site.close()
remove()

function show(what: string, measured: number, most: number, unit: string): void {
  const [left, right] = [measured, most].map((figure) => `${Math.round(figure)} ${unit}`.padStart(9))
  console.log(what.padEnd(48), left, right, measured > most ? ' missed' : '')
}

/** Whatever else this computer does only adds to a figure: the least of several tries is the app's own. */
async function least(tries: number, measure: () => Promise<number>): Promise<number> {
  const figures: number[] = []
  while (figures.length < tries) figures.push(await measure())
  return Math.min(...figures)
}

function demoMember(world: World) {
  const [member] = world.members
  if (!member) throw new Error('The development server has no member')
  // Who has the gift pack is not offered it over the pages.
  member.detail.buySalePack = '0'
  return { member, token: signIn(world, member).token }
}

async function takePhone(context: BrowserContext, session?: string) {
  if (session) {
    await context.addInitScript((value) => localStorage.setItem('VRQWPETK', JSON.stringify(value)), session)
  }
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  await tools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
  return { page, tools }
}

/** When a start shows what it is for, at the end of a slow line. The build itself watches over what it loads. */
async function measureFirstScreens() {
  const { folder, remove } = buildSite(FAR_API)
  const site = await serveFarAway(folder)
  const known = mkdtempSync(join(tmpdir(), 'quvimora-'))
  const { token } = demoMember(site.api.world)

  async function visit(profile: string, content: string, session?: string) {
    const options = { ...PHONE, args: site.browserArgs, ignoreHTTPSErrors: true }
    const { page, tools } = await takePhone(await launchProfile(profile, options), session)
    await tools.send('Network.clearBrowserCache')
    await page.addInitScript(awaitFrame, content)
    await page.goto(site.address, { waitUntil: 'commit' })
    const time = await page.evaluate(() => window.shown)
    await page.context().close()
    return time
  }

  show('First visit: sign-in page shown after', await least(6, () => visit('', '.login')), 2000, 'ms')

  // Who has a session has been here before. After an update all files are new, but the app knows the platforms.
  const visitHome = () => visit(known, '.videos .counts', token)
  await visitHome()
  show("After an update: hot videos' figures shown after", await least(8, visitHome), 2500, 'ms')
  site.close()
  remove()
  rmSync(known, { recursive: true })
}

/** Runs in the page, which tells the time itself: looking from outside would hold up a slow phone. */
function awaitFrame(content: string) {
  window.shown = new Promise((resolve) =>
    new MutationObserver((_, observer) => {
      if (!document.querySelector(content)) return
      observer.disconnect()
      requestAnimationFrame(() => setTimeout(() => resolve(performance.now())))
    }).observe(document, { childList: true, subtree: true }),
  )
}

/** From the tap to the first frame that shows the page, when its files are there. */
async function measureOpening(name: string, button: Locator, content: string) {
  const time = await least(6, async () => {
    const shown = page.evaluate(frameAfterTap, content)
    await button.tap()
    const time = await shown
    await page.goBack()
    await page.locator(content).waitFor({ state: 'detached' })
    return time
  })
  show(`Opened again: ${name} shown after`, time, 100, 'ms')
}

function frameAfterTap(content: string) {
  return new Promise<number>((resolve) => {
    addEventListener(
      'pointerup',
      ({ timeStamp }) =>
        new MutationObserver((_, observer) => {
          if (!document.querySelector(content)) return
          observer.disconnect()
          requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - timeStamp)))
        }).observe(document, { childList: true, subtree: true }),
      { once: true },
    )
  })
}

/** How long the screen stands still when the next page of a long list comes. */
async function measureGrowing(name: string, route: string, row: string) {
  await page.goto(`${site.address}#/${route}`)
  await page.locator(row).first().waitFor()
  const grow = (count: number) =>
    page
      .locator(row)
      .first()
      .evaluate((first, count) => {
        for (let i = 0; i < count; i++) first.after(first.cloneNode(true))
        const start = performance.now()
        first.getBoundingClientRect()
        return performance.now() - start
      }, count)
  await grow(1000)
  show(`Long list: ten more of 1,000 ${name} after`, await least(6, () => grow(10)), 35, 'ms')
}

/** Frames that come too late while a finger flings through several pages of a list. */
async function measureScrolling(name: string, route: string, content: string) {
  await measureMoving(`Scrolled: ${name}`, route, content, async () => {
    for (let i = 0; i < 6; i++) await fling()
  })
}

async function measureMoving(what: string, route: string, content: string, move: () => Promise<void>) {
  const frames = await least(3, async () => {
    await page.goto('about:blank')
    await page.goto(`${site.address}#/${route}`)
    await page.locator(content).first().waitFor()
    await page.waitForTimeout(1000)
    const lateFrames = () => page.evaluate(() => performance.getEntriesByType('long-animation-frame').length)
    const before = await lateFrames()
    await move()
    return (await lateFrames()) - before
  })
  show(`${what}, frames over 50 ms`, frames, 0, '')
}

/** Sixty accounts that share a text. */
async function openPublishing() {
  const { member } = demo
  const account = member.accounts.find(({ nickName }) => nickName === 'cosy.corner.home')!
  member.accounts = Array.from({ length: 60 }, (_, i) => ({ ...account, id: 7000 + i }))
  const platforms = member.accounts.map(({ id }) => id).join()
  const address = `#/pages/send/post/index?vId=${member.videos[0]?.id}&platforms=${platforms}`
  // No link opens the page; the browser tab goes on with it, as after a reload.
  await page.evaluate((pages) => history.replaceState({ ...history.state, pages }, ''), [address])
  await page.reload()
  await page.getByText('单独编辑').first().tap()
  return page.getByPlaceholder('请输入').first()
}

/** As much as a task can have: ten shots with five videos each, and long texts for all accounts. */
function fillMatrixTask() {
  const task = demo.member.mixCutTasks.find(({ shots }) => shots.length)!
  const [shot] = task.shots
  const mixCutText = '朋友来家里，第一眼就问我这是在哪儿买的。'.repeat(15)
  task.accounts = demo.member.accounts.map(({ id }, i) => ({
    id: 9000 + i,
    shortVideoAccountId: id,
    languageId: ENGLISH,
  }))
  task.shots = Array.from({ length: 10 }, (_, i) => ({
    ...{ id: 8000 + i, shotTime: 5, shotText: mixCutText },
    mixCutShotStuffList: Array.from({ length: 5 }, () => shot!.mixCutShotStuffList![0]!),
    mixCutShotTextList: task.accounts.map(({ id }) => ({ id: id * 10 + i, mixCutAccountId: id, mixCutText })),
  }))
  return task
}

async function measureTyping(what: string, field: Locator) {
  const time = await least(12, async () => {
    const shown = page.evaluate(frameAfterKey)
    await field.press('a')
    return shown
  })
  show(`${what}: a letter shown after`, time, 50, 'ms')
}

function frameAfterKey() {
  return new Promise<number>((resolve) => {
    addEventListener(
      'keydown',
      ({ timeStamp }) =>
        requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - timeStamp))),
      { once: true },
    )
  })
}

/** First by one finger, then between two that go round each other. */
async function dragLayer() {
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: [x: number, y: number][]) =>
    tools.send('Input.dispatchTouchEvent', { type, touchPoints: points.map(([x, y], id) => ({ x, y, id })) })
  await touch('touchStart', [195, 400])
  for (let i = 1; i <= 60; i++) await touch('touchMove', [195 + 60 * Math.sin(i / 5), 400 + 2 * i])
  await touch('touchStart', [195, 400], [195, 500])
  for (let i = 1; i <= 60; i++) {
    const [x, y] = [(60 + i) * Math.sin(i / 10), (60 + i) * Math.cos(i / 10)]
    await touch('touchMove', [195 - x, 400 - y], [195 + x, 400 + y])
  }
  await touch('touchEnd')
  await page.locator('.held').waitFor()
}

async function fling() {
  await tools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 195, y: 750 }] })
  for (let y = 700; y >= 250; y -= 50) {
    await tools.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: 195, y }] })
  }
  await tools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await page.waitForTimeout(500)
}

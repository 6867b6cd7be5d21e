import type { Locator } from 'playwright-core'
import { gzipSync } from 'node:zlib'
import { signIn } from '../dev-server/routes/session'
import { launchBrowser } from './browser'
import { serveBuiltSite } from './site'

/** A mid-range phone, 4 times slower than this computer, and a slow network that answers 150 ms later. */
const PHONE = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true, locale: 'zh-CN' }
const SLOWDOWN = 4
const NETWORK = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 94_000 }
const CODE = /\.(js|css|html)$|\/$/

const site = await serveBuiltSite()
const browser = await launchBrowser()
const [demo] = site.api.world.members
if (!demo) throw new Error('The development server has no member')
// Who has the gift pack is not offered it over the pages.
demo.detail.buySalePack = '0'
const { token } = signIn(site.api.world, demo)

console.log(`\n${'What members feel'.padEnd(48)} ${'measured'.padStart(9)} ${'at most'.padStart(9)}`)
await measureFirstScreen('sign-in page', 'pages/common/login/index', '.login')
await measureFirstScreen('home tab', 'pages/home/index', '.home', token)

const { page, tools } = await takePhone(token)
await page.goto(site.address)
await measureOpening('hot products', page.getByText('更多').nth(1), '.list')
await measureOpening('messages', page.getByRole('button', { name: '消息列表' }), '.messages')
await measureScrolling('hot products', 'pages/home/HotCommodityList/index', '.list')
await measureScrolling('hot videos', 'pages/home/ExplosiveVideoList/show', '.feed')
await browser.close()
site.close()

function show(what: string, measured: number, most: number, unit: string): void {
  const [left, right] = [measured, most].map((figure) => `${Math.round(figure)} ${unit}`.padStart(9))
  console.log(what.padEnd(48), left, right, measured > most ? ' missed' : '')
}

async function takePhone(session?: string) {
  const context = await browser.newContext(PHONE)
  if (session) {
    await context.addInitScript((value) => localStorage.setItem('VRQWPETK', JSON.stringify(value)), session)
  }
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  await tools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
  return { page, tools }
}

/** When the page's own content can be seen, and what had to be loaded for it. */
async function measureFirstScreen(name: string, route: string, content: string, session?: string) {
  const { page, tools } = await takePhone(session)
  await tools.send('Network.enable')
  await tools.send('Network.emulateNetworkConditions', NETWORK)
  const sizes: Promise<number>[] = []
  page.on('response', (response) => {
    if (CODE.test(new URL(response.url()).pathname)) {
      sizes.push(response.body().then((body) => gzipSync(body).length))
    }
  })
  const start = Date.now()
  await page.goto(`${site.address}#/${route}`, { waitUntil: 'commit' })
  await page.locator(content).waitFor()
  show(`First visit: ${name} shown after`, Date.now() - start, 2000, 'ms')
  const size = (await Promise.all(sizes)).reduce((sum, bytes) => sum + bytes, 0)
  show(`First visit: compressed code of the ${name}`, size / 1000, 250, 'kB')
  await page.context().close()
}

/** From the tap to the first frame that shows the page, when its files are there. */
async function measureOpening(name: string, button: Locator, content: string) {
  const times: number[] = []
  for (let visit = 0; visit < 6; visit++) {
    const shown = page.evaluate(frameAfterTap, content)
    await button.tap()
    times.push(await shown)
    await page.goBack()
    await page.locator(content).waitFor({ state: 'detached' })
  }
  // The first visit had to load the files.
  const [, , median = NaN] = times.slice(1).sort((a, b) => a - b)
  show(`Opened again: ${name} shown after`, median, 100, 'ms')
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

/** Frames that come too late while a finger flings through several pages of a list. */
async function measureScrolling(name: string, route: string, content: string) {
  await page.goto(`${site.address}#/${route}`)
  await page.locator(content).waitFor()
  await page.waitForTimeout(1000)
  const lateFrames = () => page.evaluate(() => performance.getEntriesByType('long-animation-frame').length)
  const before = await lateFrames()
  for (let i = 0; i < 8; i++) await fling()
  show(`Scrolled: ${name}, frames over 50 ms`, (await lateFrames()) - before, 0, '')
}

async function fling() {
  await tools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 195, y: 750 }] })
  for (let y = 700; y >= 250; y -= 50) {
    await tools.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: 195, y }] })
  }
  await tools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await page.waitForTimeout(500)
}

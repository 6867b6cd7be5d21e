import { gzipSync } from 'node:zlib'
import { signIn } from '../dev-server/routes/session'
import { launchBrowser } from './browser'
import { serveBuiltSite } from './site'

/** A mid-range phone on a slow network, 150 ms away. */
const PHONE = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true, locale: 'zh-CN' }
const SLOWDOWN = 4
const NETWORK = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 94_000 }
const CODE = /\.(js|css|html)$|\/$/

const site = await serveBuiltSite()
const browser = await launchBrowser()
const [demo] = site.api.world.members
if (!demo) throw new Error('The development server has no member')

console.log('First visit, empty cache           shown after   script, style and texts (compressed)')
await measure('sign-in page', 'pages/common/login/index', '.login')
await measure('home tab', 'pages/home/index', '.home', signIn(site.api.world, demo).token)
await browser.close()
site.close()

/** Tells when the page's own content can be seen, and what had to be loaded for it. */
async function measure(name: string, route: string, content: string, token?: string): Promise<void> {
  const context = await browser.newContext(PHONE)
  if (token) {
    await context.addInitScript((value) => localStorage.setItem('VRQWPETK', JSON.stringify(value)), token)
  }
  const page = await context.newPage()
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
  await session.send('Network.enable')
  await session.send('Network.emulateNetworkConditions', NETWORK)
  const sizes: Promise<number>[] = []
  page.on('response', (response) => {
    if (CODE.test(new URL(response.url()).pathname)) {
      sizes.push(response.body().then((body) => gzipSync(body).length))
    }
  })
  const start = Date.now()
  await page.goto(`${site.address}#/${route}`, { waitUntil: 'commit' })
  await page.locator(content).waitFor()
  const time = Date.now() - start
  const size = (await Promise.all(sizes)).reduce((sum, bytes) => sum + bytes, 0)
  console.log(`${name.padEnd(34)} ${`${time} ms`.padEnd(13)} ${Math.round(size / 1000)} kB`)
  await context.close()
}

// Measures the first screen, opening pages, scrolling and typing on a slow phone, as multiples of what an empty page takes
// meanwhile: that holds on a busy computer too. It also tells whether the memory of a phone grows that films a live. A
// connection to a server far away takes OpenSSL.
import type { Locator } from 'playwright-core'
import { copyFileSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { boundDevices } from '../dev-server/devices/state'
import { tellLivePhones } from '../dev-server/livePhones'
import { signIn } from '../dev-server/routes/session'
import { liveThemes } from '../dev-server/seed/liveThemes'
import { DAY, timeText } from '../dev-server/seed/text'
import type { World } from '../dev-server/world'
import { STORAGE } from '../src/config/storage'
import { ENGLISH } from '../src/types/creation'
import { VideoStatus } from '../src/types/video'
import { CAMERA, launchBrowser, launchProfile } from './browser'
import { FAR_API, serveFarAway } from './farAway'
import { PHONE, takePhone } from './phone'
import { buildSite, serveSite } from './site'

declare global {
  interface Window {
    /** When the awaited content stood on the screen. */
    shown: Promise<number>
  }
}

const TRIES = 5
const tableRow = (what: string, columns: string[]) =>
  what.padEnd(52) + columns.map((text) => text.padStart(12)).join('')
console.log(`\n${tableRow('What members feel', ['measured', 'empty page', 'times', 'at most'])}`)
await measureStarts()

const { folder, remove } = buildSite()
const site = await serveSite(folder)
const browser = await launchBrowser([...site.browserArgs, ...CAMERA])
const { member, token } = demoMember(site.api.world)
const blank = await takePhone(await browser.newContext(PHONE))
const phone = await takePhone(await browser.newContext(PHONE), token)
const { page } = phone

await page.goto(site.address)
await measureOpening('hot products', page.getByRole('button', { name: '更多' }).nth(1), '.products > *')
await measureOpening('messages', page.getByRole('button', { name: '消息列表' }), '.messages article')

await measureScrolling('hot products', 'pages/home/HotCommodityList/index', '.products > *')
await measureGrowing()
await keepCopies(4000)
await measureScrolling(
  'hot products, 4,000 copies kept',
  'pages/home/HotCommodityList/index',
  '.products > *',
)
await measureScrolling('hot videos', 'pages/home/ExplosiveVideoList/show', '.feed')
await measureScrolling('2,000 messages', 'pages/message/index', '.messages article', 2000)
member.materials = Array.from({ length: 400 }, (_, i) => ({
  ...member.materials[i % member.materials.length]!,
  id: i,
  time: timeText(new Date(Date.now() - (i * DAY) / 8)),
}))
await measureScrolling('material library', 'pages/my/materialLibrary/index', '.column-page .body')
await measureDragging()
await measureRoom()
await measureTyping('Typed for 60 accounts', await openPublishing())
const { id: cutId, shots } = fillMatrixTask()
await measureChoosing(`pages/video/matrix/accounts/index?cutId=${cutId}`)
await measureScrolling('ten shots', `pages/video/matrix/setCamera/index?cutId=${cutId}`, '.van-field')
await measureTyping('Typed in one of ten shots', page.getByPlaceholder('请输入').nth(1))
const textsPage = `pages/video/matrix/setText/index?cutId=${cutId}&shotId=${shots[0]!.id}`
await measureScrolling('texts of 60 accounts', textsPage, '.van-field')
await measureTyping('Typed among texts of 60 accounts', page.getByPlaceholder('请输入...').nth(1))
console.log(`\n${tableRow('What a phone keeps', ['after', 'before', 'times', 'at most'])}`)
await measureFilming()
await browser.close()
site.close()
remove()

/**
 * Takes turns with an empty page, which all that this computer does besides slows down as much. What lies in the middle of
 * the tries counts.
 */
async function compare(
  what: string,
  most: number,
  measure: () => Promise<number>,
  measureEmpty = drawLines,
): Promise<void> {
  const [figures, empty]: [number[], number[]] = [[], []]
  for (let i = 0; i < TRIES; i++) {
    empty.push(await measureEmpty())
    figures.push(await measure())
  }
  const [figure, unit] = [middle(figures), middle(empty)]
  const times = figure / unit
  const columns = [`${figure.toFixed()} ms`, `${unit.toFixed()} ms`, times.toFixed(1), most.toFixed(1)]
  console.log(tableRow(what, columns), times > most ? ' missed' : '')
}

function middle(figures: number[]): number {
  return figures.sort((a, b) => a - b)[figures.length >> 1]!
}

/** How long the screen stands still at most while something moves. */
function compareStops(what: string, act: () => Promise<void>): Promise<void> {
  return compare(`${what}, longest stop`, 1.5, () => phone.longestStop(act))
}

/** What an empty page works to show 1,000 lines: about as long as a frame may take before members see that it is late. */
function drawLines(): Promise<number> {
  return blank.work(() =>
    blank.page.evaluate(() => {
      document.body.replaceChildren(
        ...Array.from({ length: 1000 }, (_, i) =>
          Object.assign(document.createElement('p'), { textContent: `Line ${i}` }),
        ),
      )
      document.body.getBoundingClientRect()
    }),
  )
}

function demoMember(world: World) {
  const [member] = world.members
  if (!member) throw new Error('The development server has no member')
  // Who has the gift pack is not offered it over the pages.
  member.detail.buySalePack = '0'
  return { member, token: signIn(world, member).token }
}

/** When a start shows what it is for, at the end of a slow line. The build itself watches over what it loads. */
async function measureStarts() {
  const { folder, remove } = buildSite(FAR_API)
  copyFileSync('node_modules/vue/dist/vue.runtime.global.prod.js', join(folder, 'vue.js'))
  writeFileSync(
    join(folder, 'empty.html'),
    `<!doctype html><body><script src="vue.js"></script>
     <script>Vue.createApp({ render: () => Vue.h('p', { class: 'empty' }, 'Empty') }).mount('body')</script>`,
  )
  const site = await serveFarAway(folder)
  const known = mkdtempSync(join(tmpdir(), 'quvimora-'))
  const { token } = demoMember(site.api.world)

  async function visit(profile: string, file: string, content: string, session?: string) {
    const options = { ...PHONE, args: site.browserArgs, ignoreHTTPSErrors: true }
    const { page, tools } = await takePhone(await launchProfile(profile, options), session)
    await tools.send('Network.clearBrowserCache')
    await page.addInitScript(awaitFrame, content)
    await page.goto(site.address + file, { waitUntil: 'commit' })
    const time = await page.evaluate(() => window.shown)
    await page.context().close()
    return time
  }
  const visitEmpty = () => visit('', 'empty.html', '.empty')

  await compare('First visit: sign-in page shown', 2.5, () => visit('', '', '.login'), visitEmpty)

  // Who has a session has been here before. After an update all files are new, but the app knows the platforms.
  const visitHome = () => visit(known, '', '.videos .counts', token)
  await visitHome()
  await compare("After an update: hot videos' figures shown", 3, visitHome, visitEmpty)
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

/** From the tap to the first rows, when the page's files are there. */
async function measureOpening(name: string, button: Locator, row: string) {
  await compare(`Opened again: ${name}`, 4, async () => {
    const time = await phone.work(async () => {
      await page.evaluate(awaitFrame, row)
      await phone.tap(button)
      await page.evaluate(() => window.shown)
    })
    await page.goBack()
    await page.locator(row).first().waitFor({ state: 'detached' })
    return time
  })
}

/** Opens a page as a reload does, since no link leads to some. */
async function open(address: string, { page } = phone) {
  await page.evaluate((pages) => history.replaceState({ ...history.state, pages }, ''), [`#/${address}`])
  await page.reload()
}

/** Makes a list longer, at its end. */
function lengthen(row: string, count: number): Promise<void> {
  return page.evaluate(
    ({ row, count }) => {
      const rows = [...document.querySelectorAll(row)]
      for (let i = 0; i < count; i++) rows.at(-1)!.after(rows[i % rows.length]!.cloneNode(true))
    },
    { row, count },
  )
}

/** The next page of a long list comes. */
async function measureGrowing() {
  const row = '.products > *'
  await lengthen(row, 1000)
  await compareStops('Ten more of 1,000 products', async () => {
    await lengthen(row, 10)
    await page.waitForTimeout(200)
  })
}

/** What the website has kept after some weeks, but none of the pictures that come next: they are copied meanwhile. */
function keepCopies(count: number): Promise<void> {
  return page.evaluate(async (count) => {
    await caches.delete('image')
    const images = await caches.open('image')
    const headers = { 'content-type': 'image/webp', 'content-length': '50000' }
    for (let i = 0; i < count; i++)
      await images.put(`/${i}-picture.webp`, new Response('picture', { headers }))
  }, count)
}

/** A finger flings through several pages of a list, which can be made longer before. */
async function measureScrolling(name: string, address: string, row: string, more = 0) {
  await open(address)
  await page.locator(row).first().waitFor()
  await lengthen(row, more)
  await compareStops(`Scrolled: ${name}`, async () => {
    for (let i = 0; i < 6; i++) await phone.fling()
  })
}

/** A layer is moved, first by one finger, then between two that go round each other. */
async function measureDragging() {
  const { id, record } = member.videos[0]!
  const { status } = record
  // One that is paid for takes no moves.
  record.status = VideoStatus.making
  await open(`pages/video/material/show?id=${id}`)
  await page.locator('[data-uid]').waitFor()
  await compareStops('Moved by fingers: a layer', () => dragAround(195, 400))
  await page.locator('.held').waitFor()
  record.status = status
}

/** The same with a picture of a live room, until the PC has heard of it. */
async function measureRoom() {
  const { pc } = site.api.world.devices
  await page.evaluate(([key, device]) => localStorage.setItem(key, JSON.stringify(device)), [
    STORAGE.liveBindDevice,
    boundDevices(site.api.world.devices).pc,
  ] as const)
  await open(`pages/control/show?sn=${member.liveSessions[1]?.liveSessionNo}`)
  const picture = page.locator('.pad img')
  await picture.scrollIntoViewIfNeeded()
  const { x, y } = (await picture.boundingBox())!
  const before = JSON.stringify(pc.layers)
  await compareStops('Moved by fingers: a live picture', async () => {
    await dragAround(x + 50, y + 50)
    await page.waitForTimeout(700)
  })
  if (JSON.stringify(pc.layers) === before) throw new Error('The PC has not heard of the moves')
}

async function dragAround(x: number, y: number) {
  const { touch } = phone
  await touch('touchStart', [x, y])
  for (let i = 1; i <= 60; i++) await touch('touchMove', [x + 60 * Math.sin(i / 5), y + 2 * i])
  await touch('touchStart', [x, y], [x, y + 100])
  for (let i = 1; i <= 60; i++) {
    const [aside, along] = [(60 + i) * Math.sin(i / 10), (60 + i) * Math.cos(i / 10)]
    await touch('touchMove', [x - aside, y - along], [x + aside, y + along])
  }
  await touch('touchEnd')
}

/** Sixty accounts that share a text. */
async function openPublishing() {
  const account = member.accounts.find(({ nickName }) => nickName === 'cosy.corner.home')!
  member.accounts = Array.from({ length: 60 }, (_, i) => ({ ...account, id: 7000 + i }))
  const platforms = member.accounts.map(({ id }) => id).join()
  await open(`pages/send/post/index?vId=${member.videos[0]?.id}&platforms=${platforms}`)
  await page.getByText('单独编辑').first().tap()
  return page.getByPlaceholder('请输入').first()
}

/** As much as a task can have: ten shots with five videos each, and long texts for all accounts. */
function fillMatrixTask() {
  const task = member.mixCutTasks.find(({ shots }) => shots.length)!
  const [shot] = task.shots
  const mixCutText = '朋友来家里，第一眼就问我这是在哪儿买的。'.repeat(15)
  task.accounts = member.accounts.map(({ id }, i) => ({
    id: 9000 + i,
    shortVideoAccountId: id,
    languageId: ENGLISH,
  }))
  task.shots = Array.from({ length: 10 }, (_, i) => ({
    id: 8000 + i,
    shotTime: 5,
    shotText: mixCutText,
    mixCutShotStuffList: Array.from({ length: 5 }, () => shot!.mixCutShotStuffList![0]!),
    mixCutShotTextList: task.accounts.map(({ id }) => ({ id: id * 10 + i, mixCutAccountId: id, mixCutText })),
  }))
  return task
}

/** One tap chooses all accounts of a platform, or gives them up. */
async function measureChoosing(address: string) {
  await open(address)
  const box = page.getByRole('checkbox').first()
  await box.waitFor()
  await compareStops('60 accounts chosen at once', async () => {
    await phone.tap(box)
    await page.waitForTimeout(200)
  })
}

async function measureTyping(what: string, field: Locator) {
  await field.tap()
  await compare(`${what}: a letter`, 1.5, () => phone.work(() => page.keyboard.press('a')))
}

/** Ten minutes, which pass in a few seconds, of a phone that films a live while fingers move its layers on another. */
async function measureFilming() {
  const shelf = await takePhone(await browser.newContext(PHONE), token)
  const { world } = site.api
  await shelf.page.clock.install()
  await shelf.page.goto(site.address)
  await open('pages/live/play', shelf)
  await shelf.page.getByText('立即直播').tap()
  await shelf.page.getByText('正在直播').waitFor()

  const media = (path: string) => `${world.base}/media/${path}`
  async function film(minutes: number) {
    for (let i = 0; i < minutes * 12; i++) {
      const url = media('music/arcade.mp3')
      for (let j = 0; j < 10; j++) {
        const { stickers } = liveThemes[(i + j) % liveThemes.length]!
        tellLivePhones(world, { editorLayers: stickers.map((one) => ({ ...one, url: media(one.url!) })) })
      }
      tellLivePhones(world, { currBgMusicObj: { name: 'Arcade', url, isPlay: true } })
      // Once a minute the connection breaks off.
      if (i % 12 === 0) for (const peer of world.livePhones) peer.close()
      const told = shelf.page.waitForResponse(/syncNetworkStatus/)
      await shelf.page.clock.runFor(5000)
      await told
    }
  }

  // By then the browser has compiled what it will.
  await film(3)
  const before = await shelf.kept()
  await film(10)
  const after = await shelf.kept()
  compareKept('Ten minutes of filming: memory', after.megabytes, before.megabytes, ' MB')
  compareKept('Ten minutes of filming: elements', after.elements, before.elements)
}

function compareKept(what: string, after: number, before: number, unit = '') {
  // The browser itself notes a little of all that it does.
  const most = 1.08
  const times = after / before
  const figures = [after, before].map((figure) => figure.toFixed(unit ? 2 : 0) + unit)
  console.log(tableRow(what, [...figures, times.toFixed(2), most.toFixed(2)]), times > most ? ' missed' : '')
}

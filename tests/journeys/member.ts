import type { Browser, BrowserContext, BrowserContextOptions, Locator, Page, Route } from 'playwright-core'
import { afterAll, afterEach, beforeAll, beforeEach, expect, inject, vi } from 'vitest'
import { CAMERA, launchBrowser } from '../../scripts/browser'
import { serveSite } from '../../scripts/site'

/** A member with a phone: every test gets a new phone, and a server that knows of nothing yet. */
export const member = {} as {
  page: Page
  context: BrowserContext
  site: Awaited<ReturnType<typeof serveSite>>
  /** What the page complained about; a journey ends without complaints. */
  complaints: string[]
  /** Every address that was opened or asked, and every line of the console. */
  traces: string[]
  /** What toasts have said, and results that lead on by themselves. */
  toasts: string[]
}

let browser: Browser

beforeAll(async () => {
  // Time stands still for the server: what AI works on is done when a journey says so, however slow the computer is.
  vi.useFakeTimers({ toFake: ['Date'] })
  member.site = await serveSite(inject('siteFolder'))
  browser = await launchBrowser([...member.site.browserArgs, ...CAMERA])
})

afterAll(async () => {
  await browser?.close()
  member.site?.close()
})

/** A phone that nobody has used yet; whoever takes another one than the member's own closes it. */
export async function newPhone(more?: BrowserContextOptions): Promise<BrowserContext> {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    permissions: ['camera', 'microphone'],
    ...more,
  })
  context.setDefaultTimeout(60_000)
  await context.addInitScript(noteToasts)
  context.on('console', (message) => message.type() === 'info' && member.toasts.push(message.text()))
  return context
}

/** Runs in the page, which says nothing else as information. */
function noteToasts() {
  let last = ''
  new MutationObserver(() => {
    const passing = [...document.querySelectorAll('.toast, .result [role=status]')]
    const text = passing.map(({ textContent }) => textContent).join(' ')
    if (text && text !== last) console.info(text)
    last = text
  }).observe(document, { childList: true, subtree: true, characterData: true })
}

beforeEach(async () => {
  member.site.startAnew()
  member.toasts = []
  member.context = await newPhone()
  member.page = await member.context.newPage()
  member.complaints = []
  member.page.on('pageerror', (error) => member.complaints.push(error.message))
  member.page.on('console', (message) => {
    if (message.text().includes('Content Security Policy')) member.complaints.push(message.text())
  })
  member.traces = []
  member.page.on('framenavigated', (frame) => member.traces.push(frame.url()))
  member.page.on('request', (request) => member.traces.push(request.url()))
  member.page.on('console', (message) => member.traces.push(message.text()))
  await member.page.goto(member.site.address)
})

afterEach(async ({ task }) => {
  if (task.result?.state === 'fail')
    console.log(`Page: ${member.page.url()}\nToasts:${member.toasts.join(' |')}\n${await shownText()}`)
  // What a journey that has failed still answers in the server's place ends with it.
  if (!member.page.isClosed()) await member.page.unrouteAll({ behavior: 'ignoreErrors' })
  await member.context.close()
  if (member.complaints.length) throw new Error(member.complaints.join('\n'))
})

/** The server does what it is asked for, and the phone has not heard of it yet. Gives what answers it. */
export async function reachServer(route: Route): Promise<() => Promise<void>> {
  const asked = route.request()
  const headers = await asked.allHeaders()
  const request = new Request(asked.url(), { method: 'POST', headers, body: asked.postData() })
  const reply = await member.site.api.fetch(request)
  const body = await reply.text()
  return () => route.fulfill({ status: reply.status, headers: Object.fromEntries(reply.headers), body })
}

/** The member does not wait for the answer to what `ask` sends there, but loads the page anew. */
export async function reloadBeforeAnswer(path: string, ask: () => Promise<void>): Promise<void> {
  const { page } = member
  const reached = new Promise<void>((resolve) => {
    void page.route(path, (route) => reachServer(route).then(() => resolve()), { times: 1 })
  })
  await ask()
  await reached
  await page.reload()
}

/** What the member can read on the screen. */
export function shownText(): Promise<string> {
  return member.page.locator('body').innerText()
}

/** All that others could find later: on the phone, in logs, and in addresses. */
export async function leftBehind(): Promise<string> {
  const stored = await member.page.evaluate(() => JSON.stringify([localStorage, sessionStorage]))
  return [stored, ...member.traces, ...member.site.log].join('\n')
}

/** Another tab or app covers the page, or has gone. Browsers without a screen never tell their pages. */
export function setVisible(visible: boolean): Promise<void> {
  return member.page.evaluate(
    (state) => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    },
    visible ? 'visible' : 'hidden',
  )
}

/** What shows this text; of several the last one, which lies on top. */
const shown = (text: string | RegExp) =>
  member.page
    .getByText(text, { exact: typeof text === 'string' })
    .filter({ visible: true })
    .last()

/**
 * Waits until a toast has said this, or the result of a payment, and does not mind when it is gone already. A result leaves by
 * itself after five seconds, so a journey taps nothing there.
 */
export const seeToast = (text: string | RegExp) => expect.poll(() => member.toasts.join('\n')).toMatch(text)

/** Taps what shows this text. A button is waited for while it is grey. */
export async function tap(text: string | RegExp): Promise<void> {
  await shown(text).evaluate(endHold)
  await shown(text).tap()
}

/** Runs in the page: the moment is over in which what has just opened takes no tap. */
function endHold() {
  for (const hold of document.querySelector('.tap-shield')?.getAnimations() ?? []) hold.finish()
}

/** Taps a button that says what is missing. */
export async function tapGrey(text: string): Promise<void> {
  const button = shown(text).and(member.page.locator('[aria-disabled=true] *'))
  // Waits until it takes taps, as for any other button, but not until it is no longer grey.
  await button.hover({ trial: true })
  await button.tap({ force: true })
}

/** A quick finger, which does not wait for what its first tap opens, nor for a slow computer. */
export async function tapTwice(button: Locator): Promise<void> {
  await button.tap({ trial: true })
  const place = await middleOf(button)
  await Promise.all([0, 1].map(() => member.page.touchscreen.tap(...place)))
}

/** Goes through the privacy sheet of a publication, whose first accounts are those on TikTok: it asks who may see videos. */
export async function settlePrivacy({ onTikTok }: { onTikTok: number }): Promise<void> {
  const sheet = member.page.getByRole('dialog', { name: '请设置隐私信息' })
  for (let place = 0; place < onTikTok; place++) {
    await sheet.getByRole('tab', { name: 'tiktok' }).nth(place).tap()
    await sheet.getByText('谁能看这个视频').nth(place).tap()
    await tap('确定')
  }
  await tap('确定')
}

export async function signIn(): Promise<void> {
  await tap('账号密码')
  await member.page.getByPlaceholder('电子邮箱/手机号/账号').fill('demo')
  await member.page.getByPlaceholder('密码').fill('quvimora1')
  await tap('登录')
  await tap('同意并继续')
  await member.page.waitForURL(/pages\/home\/index/)
}

/** From the home page to all products that sell well. The other lists of that page may come before theirs. */
export const openBestSellers = () =>
  member.page.locator('header', { hasText: '火爆榜单' }).last().getByText('更多').tap()

/** The phone has ended the app, and the member goes on with a matrix task another day. */
export async function reopenTask(name: string): Promise<void> {
  const { page, site } = member
  await page.goto('about:blank')
  await page.goto(`${site.address}#/pages/video/index?type=2`)
  await page.getByText(name).first().tap()
}

/** The step of a video that stands on top, where that is a page of the website inside the app. */
export const inner = () => member.page.frameLocator('.page:not(.covered) iframe')

/** Where the middle of an element is once it stands still, also in a frame that moves with its page. */
export async function middleOf(element: Locator): Promise<[number, number]> {
  for (let before = [NaN, NaN]; ;) {
    const { x, y, width, height } = (await element.boundingBox())!
    if (x === before[0] && y === before[1]) return [x + width / 2, y + height / 2]
    before = [x, y]
    await new Promise((resolve) => setTimeout(resolve, 50))
  }
}

/** What `middleOf` answers within a pixel of this place. */
export const near = (x: number, y: number): unknown => [expect.closeTo(x, 0), expect.closeTo(y, 0)]

async function finger() {
  const cdp = await member.context.newCDPSession(member.page)
  return (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    cdp.send('Input.dispatchTouchEvent', { type, touchPoints })
}

/** Records a voice for as long as `meanwhile` takes. */
export async function speak(meanwhile: () => Promise<unknown>): Promise<void> {
  const button = member.page.getByText('按住说话').locator('xpath=preceding-sibling::button')
  // Waits until the page stands still.
  await button.tap({ trial: true })
  const [x, y] = await middleOf(button)
  const touch = await finger()
  await touch('touchStart', { x, y })
  await meanwhile()
  await touch('touchEnd')
}

export const swipeUp = () => slide([150, 600], [150, 300])

/** A finger touches the screen, rests there as long as `press` takes, and slides to another place. */
export async function slide(
  from: [number, number],
  to: [number, number],
  press?: () => Promise<unknown>,
): Promise<void> {
  const touch = await finger()
  const between = (part: number) => ({
    x: from[0] + (to[0] - from[0]) * part,
    y: from[1] + (to[1] - from[1]) * part,
  })
  await touch('touchStart', between(0))
  await press?.()
  for (let step = 1; step <= 8; step++) await touch('touchMove', between(step / 8))
  await touch('touchEnd')
}

import { expect, it } from 'vitest'
import { member, openBestSellers, seeToast, shownText, signIn, tap } from './member'

/** What Chrome 88 or an iPhone with iOS 15 lacks, the oldest that the build is for, of all that a page may call. */
function becomeOlder() {
  const lacking: [owner: object, names: string[]][] = [
    [globalThis, ['structuredClone', 'requestIdleCallback', 'reportError', 'scheduler', 'Iterator']],
    [Array, ['fromAsync']],
    [Array.prototype, ['at', 'findLast', 'findLastIndex', 'toSorted', 'toReversed', 'toSpliced', 'with']],
    [String.prototype, ['at', 'isWellFormed', 'toWellFormed']],
    [Object, ['hasOwn', 'groupBy']],
    [Map, ['groupBy']],
    [Set.prototype, ['union', 'intersection', 'difference', 'isSubsetOf', 'isSupersetOf', 'isDisjointFrom']],
    [Promise, ['try', 'withResolvers']],
    [URL, ['canParse', 'parse']],
    [AbortSignal, ['timeout', 'any', 'abort']],
    [AbortSignal.prototype, ['reason', 'throwIfAborted']],
    [Crypto.prototype, ['randomUUID']],
    [Navigator.prototype, ['userActivation', 'locks', 'storage', 'permissions', 'connection', 'wakeLock']],
    [Element.prototype, ['checkVisibility', 'setHTML']],
    [HTMLElement.prototype, ['showPopover', 'hidePopover', 'togglePopover']],
    [Blob.prototype, ['bytes']],
    [Response, ['json']],
  ]
  for (const [owner, names] of lacking) for (const name of names) Reflect.deleteProperty(owner, name)

  const { addEventListener } = EventTarget.prototype
  EventTarget.prototype.addEventListener = function (type, listener, options) {
    const known = typeof options === 'object' ? { ...options, signal: undefined } : options
    addEventListener.call(this, type, listener, known)
  }
}

/** What their styles lack of the sites, as far as a page could depend on it. */
async function forgetStyles() {
  await member.page.route('**/*.css', async (route) => {
    const response = await route.fetch()
    const body = (await response.text()).replace(/allow-discrete|(?<=@)container/g, 'unknown')
    await route.fulfill({ response, body })
  })
}

/** Types as keyboards do that underline a word until it is complete. */
async function compose(word: string) {
  const keyboard = await member.context.newCDPSession(member.page)
  for (let end = 1; end <= word.length; end++)
    await keyboard.send('Input.imeSetComposition', {
      text: word.slice(0, end),
      selectionStart: end,
      selectionEnd: end,
    })
}

it('serves members whose phone was not updated for years', async () => {
  const { page, context, site } = member
  await context.addInitScript(becomeOlder)
  await page.reload()
  expect(await page.evaluate(() => 'timeout' in AbortSignal)).toBe(false)
  await signIn()
  await tap('关闭教程')
  await tap('Tiktok')
  await tap('142800')
  await openBestSellers()
  await page.getByRole('article').nth(9).waitFor()

  await page.goto(`${site.address}#/pages/common/auth/index`)
  await page.getByLabel('上传身份证正面，用于实名认证').tap()
  const chooser = page.waitForEvent('filechooser')
  await tap('从相册选择')
  await (await chooser).setFiles('public/static/common/auth-idcard.png')
  await page.waitForFunction(() => document.querySelector('input')?.value === '林小满')

  await page.goto(`${site.address}#/pages/my/charge/index`)
  await page.getByPlaceholder('最低可以充值1元').fill('50')
  await tap('立即购买')
  await tap(/赏金支付/)
  await tap('确认支付')
  await seeToast('您已经获得5000智慧豆')

  await page.goto(`${site.address}#/pages/video/matrix/topic/index?cutId=702`)
  const field = page.getByRole('textbox')
  await field.pressSequentially('回家 #')
  await compose('cozy')
  await tap('# cozyvibes')
  await compose('灯')
  await page.reload()
  await field.getByText('#cozyvibes 灯', { exact: true }).waitFor()
  await tap('完成')
  const task = site.api.world.members[0]!.mixCutTasks.find(({ id }) => id === 702)!
  await expect.poll(() => task.accounts.at(-1)?.hotTopic).toBe('回家 #cozyvibes 灯')
})

it('moves a page over the one before, and has room on small cards, where styles lack what is newer', async () => {
  const { page, site } = member
  await forgetStyles()
  await page.reload()
  await signIn()
  await tap('关闭教程')
  await page.evaluate(() =>
    document.addEventListener('transitionrun', ({ target, propertyName }) => {
      if ((target as Element).matches('.covered')) document.title = propertyName
    }),
  )
  await openBestSellers()
  await page.getByRole('article').nth(9).waitFor()
  await expect.poll(() => page.title()).toBe('visibility')

  await page.goto(`${site.address}#/pages/my/aiMarketing/index`)
  await tap('去投放')
  await tap('睡前仪式感：小兔子拍拍灯')
  await tap('下一步')
  const small = page.locator('.chosen:not(.video)')
  // Waits until the page stands still.
  await small.locator('.play').tap({ trial: true })
  const play = await small.locator('.play').boundingBox()
  const counts = await small.locator('.counts').boundingBox()
  const margin = 6
  expect(play!.x + play!.width - margin).toBeLessThan(counts!.x)
})

it('says on an even older phone what to update', async () => {
  const { page, context, site } = member
  // No browser at hand is that old, so the page asks for what none knows.
  await page.route(site.address, async (route) => {
    const response = await route.fetch()
    const body = (await response.text()).replace(/aspect-ratio: ?1/, 'unknown:1')
    await route.fulfill({ response, body })
  })
  await context.addInitScript(() => (CSS.supports = () => false))
  await page.reload({ waitUntil: 'networkidle' })
  expect(await shownText()).toContain('Android System WebView')
})

/*
 * Opens the app through addresses whose query carries someone else's values, then compares the
 * page, the address and the server's own state with what a signed-in member should find. The
 * helper linkTo builds these addresses, and site.api.world lets a test read what the server holds
 * without asking the app. The last test goes the other way and looks for the member's own card
 * number and amount in what the app left behind.
 */
import { expect, it } from 'vitest'
import { member, signIn, tap, tapGrey } from './member'

const CARD = {
  accountNumber: '6217001580009999999',
  bankName: '中国银行',
  bankAddress: 'x',
  accountHolder: 'x',
}

/** What strangers would have a member confirm, or do by merely opening it. */
const STRANGERS_LINKS = [
  ['common/login/index', {}],
  ['common/login/msg', { n: '13900139000' }],
  ['common/login/authMsg', { u: 'theirs', t: 1, ca: 2 }],
  ['common/login/authEmail', { u: 'theirs', uId: 'theirs', nN: 'x', e: 'x@mail.example', ca: 2 }],
  ['common/pay/index', { ot: 1, oNo: 'theirs', p: '0.01', b: 1 }],
  ['video/pay/index', { id: 301 }],
  ['community/award/accept-award', { aId: 31, mId: 1, aWay: 2 }],
  ['my/applyWithdrawal/index', { id: 62, bName: '招商银行', aName: '6225880212346789' }],
  ['my/wallet/bank/new', { t: 'e', form: JSON.stringify({ ...CARD, receiveDefault: 1 }) }],
  ['my/profile/editNickName', { n: 'x' }],
  ['my/third/auth/tiktok/index', { platform: 'tiktok', token: 'theirs' }],
  ['control/components/tips', { sn: '1001No2' }],
  ['live/add', { t: 1 }],
  ['product/talentShow/videoPlay', { detail: JSON.stringify({ tabTitle: 'x' }) }],
  ['send/post/index', { vId: 300, platforms: '601', topic: 'x' }],
] as const

/**
 * Both the name and the value of each pair are encoded, so a nested object has to be turned into
 * JSON by the caller, or it would arrive as "[object Object]". For example, the query { t: 1 } for
 * live/add ends the address in #/pages/live/add?t=1.
 */
function linkTo(route: string, query: object): string {
  const pairs = Object.entries(query).map((pair) => pair.map(encodeURIComponent).join('='))
  return `${member.site.address}#/pages/${route}?${pairs.join('&')}`
}

it("leads home from a stranger's link, in a new tab and in one that is open, and changes nothing", async () => {
  const { page, context, site } = member
  // The server's objects change in place, so a snapshot has to be text: a kept reference would
  // equal itself whatever happened. It is first taken after signIn, so that nothing signing in
  // does counts as a change.
  const stored = () => JSON.stringify(site.api.world.members)
  const home = `${site.address}#/pages/home/index`
  await signIn()
  const before = stored()
  for (const [route, query] of STRANGERS_LINKS) {
    // With the app already open here, the next goto changes only the part after the #, so the
    // running app has to deal with the link without a fresh load. The new tab below covers the
    // fresh load.
    await page.goto(`${site.address}#/pages/my/wallet/index`)
    await page.getByText('申请提现').waitFor()
    await page.goto(linkTo(route, query))
    await page.waitForURL(home)

    const tab = await context.newPage()
    await tab.goto(linkTo(route, query))
    // The address is read just once below, without retrying, so the home page must have been drawn
    // by then.
    await tab.getByText('制作视频').waitFor()
    expect(tab.url()).toBe(home)
    await tab.close()
  }
  expect(stored()).toBe(before)
  expect(site.api.world.codes).toEqual([])

  // The amount in this link must reach neither the form for a new card nor, once a card is chosen,
  // the field for the withdrawal.
  await page.goto(linkTo('my/wallet/bank/index', { type: 2, amount: '7.31' }))
  await tap('添加银行卡')
  expect(await page.getByPlaceholder('请输入银行账号').inputValue()).toBe('')
  await page.goBack()
  await tap(/\*\*\*\*/)
  await tap('赏金')
  expect(await page.getByPlaceholder('请输入提现金额').inputValue()).toBe('')

  await page.goto(linkTo('my/aiMarketing/add/video', { id: 8800 }))
  await tapGrey('下一步')
})

it("shows no stranger's words as the app's own", async () => {
  const { page } = member
  const videoData = [{ videoPublishId: 1, title: 'Their words' }]
  const detail = JSON.stringify({ tabTitle: 'Their title', videoData })
  await signIn()
  for (const route of ['index', 'show']) {
    // Leaving for a blank page first makes the next goto load the whole app instead of only
    // changing the hash.
    await page.goto('about:blank')
    await page.goto(linkTo(`home/ExplosiveVideoList/${route}`, { detail }))
    const feed = route === 'index' ? page.frameLocator('iframe') : page
    // A count does not wait, and would be zero on an empty page too. Once a video is there, the
    // feed has been drawn and the absence of the words means something.
    await feed.locator('video').first().waitFor()
    expect(await page.getByText('Their').count()).toBe(0)
    expect(await feed.getByText('Their').count()).toBe(0)
  }
})

it('has a linked authorization begin with its first step, whatever account and role the link names', async () => {
  const { page } = member
  await signIn()
  await page.goto('about:blank')
  const role = JSON.stringify({ isMaster: '0', masterId: 999, siteCode: 'US' })
  await page.goto(linkTo('my/third/auth/Youtube/index', { id: 606, step: 3, role, token: 'theirs' }))
  await page.getByText('复制链接，去授权').waitFor()
  await page.reload()
  await page.getByText('复制链接，去授权').waitFor()
  // The pattern ends right after index, so an address that still carries the id, step, role or
  // token fails.
  expect(page.url()).toMatch(/Youtube\/index$/)
})

it('leaves nothing in its addresses of what a member confirms, which outlives a reload', async () => {
  const { page, site } = member
  await signIn()
  await page.goto(`${site.address}#/pages/my/wallet/bank/index`)
  await tap('编辑')
  const number = page.getByPlaceholder('请输入银行账号')
  const shown = (await number.inputValue()).replace(/\s/g, '')
  expect(page.url()).toBe(`${site.address}#/pages/my/wallet/bank/new`)
  await page.reload()
  // After the reload the field may be filled late, hence the poll. Blanks are removed on both
  // sides so that grouping of the digits does not matter.
  await expect.poll(async () => (await number.inputValue()).replace(/\s/g, '')).toBe(shown)
  await page.goBack()
  await tap(/\*\*\*\*/)
  await page.getByText(shown).waitFor()
  expect(page.url()).toBe(`${site.address}#/pages/my/applyWithdrawal/index`)

  const amount = page.getByPlaceholder('请输入提现金额')
  await tap('赏金')
  await amount.fill('7.31')
  await tap('到账银行卡')
  await tap(/\*\*\*\*/)
  expect(await amount.inputValue()).toBe('7.31')
  // Both values were on the screen above, so they had every chance to leak. The entries are joined
  // into one string, and a hit in one of them is enough to fail.
  for (const secret of [shown, '7.31']) expect(member.traces.join()).not.toContain(secret)
})

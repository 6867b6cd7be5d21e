/*
 * Exercises the page of one account: its role, the renewal of its cloud phone, its sign-in, and
 * taking it or giving it back. Most tests change `demo()` or queue a special answer, act on the
 * page, and then compare the page with what the server holds. `failNext` replaces an answer,
 * `holdNext` delays it until the returned function is called, and `loseAnswer` keeps it from
 * arriving. The account in the query counts throughout, since the server may leave out its id.
 */
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { back, open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { beSignedIn, bodiesAt, openPage, page, pick, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, holdNext, loseAnswer, server } from '@tests/server'

const DETAIL = 'pages/my/third/detail/index'
const LIST = 'pages/my/third/index'
const account = (id: number) => demo().accounts.find((one) => one.id === id)

beforeEach(beSignedIn)

it('gives an account a role, and keeps what was chosen when the server refuses it', async () => {
  await openPage(DETAIL, { id: 605 })
  await tap('设置账号分类')
  await see('默认语言')
  await tap('确认')
  // A role of its own needs a language, while a child account, chosen next, needs a master
  // instead.
  expect(toastText()).toBe('请选择默认语言')
  await tap('账号分类')
  await tap('子账号')
  await tap('确定')
  await tap('跟随主账号')
  await tap('gadget_jar')
  await tap('确定')
  server.failNext(API.my.third.setMaster, { code: 500 })
  await tap('确认')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(account(605)?.isMaster).toBe('3')
  // The dialog stays open with its choice after the failure, so a second 确认 is enough.
  await see('gadget_jar')
  await tap('确认')
  await see('主账号昵称：')
  expect(account(605)).toMatchObject({ isMaster: '0', masterId: 603, siteCode: 'UK' })
  await waitFor(() => expect(page().queryByText('设置分类')).toBeNull())
})

// Each row gives the account's own site, its master's and the expected one. An own TH wins over
// the master's UK, and with both empty the result stays empty.
it.each([
  ['TH', 'UK', 'TH'],
  ['', '', ''],
])(
  'an account in "%s" can follow a master in "%s", and does business in "%s"',
  async (own, ofMaster, siteCode) => {
    Object.assign(account(605)!, { siteCode: own, isMaster: '0', masterId: 603 })
    account(603)!.siteCode = ofMaster
    const roles = bodiesAt(API.my.third.setMaster)
    // For the page, for the dialog and before the save: the server need not name the account.
    const data = { ...account(605), id: undefined }
    // One answer for each of the three loads; with fewer, a later load would bring the id and hide
    // that it must come from the query.
    for (let loads = 0; loads < 3; loads++) server.failNext(`${API.my.third.detail}605`, { data })
    await openPage(DETAIL, { id: 605 })
    await tap('子账号')
    await see('跟随主账号')
    await tap('确认')
    await waitFor(() => expect(roles).toEqual([expect.objectContaining({ id: 605, masterId: '603' })]))
    expect(account(605)?.siteCode).toBe(siteCode)
  },
)

it('confirms the role as it was saved, not as it was before a slow save', async () => {
  const openRole = async () => {
    open(DETAIL, { id: 601 })
    await tap('主账号')
  }
  await openPage(LIST)
  await openRole()
  await pick('默认语言', '法语')
  // Held on its way in, so the server still has 英语 when the page is opened for the second time.
  const answer = holdNext(API.my.third.setMaster, 'request')
  await tap('确认')
  userBack()
  userBack()
  await openRole()
  await see('英语')
  answer()
  await waitFor(() => expect(account(601)!.lastLanguage).toBe(157))
  // This dialog was opened with the old language. Confirming it untouched must not write 英语 over
  // the 法语 that was saved meanwhile, hence 157 again below.
  await tap('确认')
  await waitFor(() => expect(page().queryByText('确认')).toBeNull())
  expect(account(601)!.lastLanguage).toBe(157)
})

it('renews the cloud phone of a selling account for the time that is chosen', async () => {
  // The server need not name the account.
  server.failNext(`${API.my.third.detail}602`, { data: { ...account(602), id: undefined } })
  await openPage(DETAIL, { id: 602 })
  await tap('云主机服务即将到期，立即续费')
  await see('￥180.00')
  const buy = () => userEvent.click(page().getByAltText('立即购买'))
  await buy()
  // Nothing is chosen beforehand, so buying at once orders nothing.
  expect(toastText()).toBe('请选择')
  expect(server.world.orders).toEqual([])
  await tap('季度')
  await buy()
  await waitFor(() => expect(routes()).toEqual([DETAIL, 'pages/common/pay/index']))
  // 季度 is the second option, so `renewType` is 2, and its price is the 180 that was shown.
  expect(server.world.orders).toMatchObject([
    { request: { orderType: 14, renewType: 2, shortVideoAccountId: 602 }, price: { shouldPrice: 180 } },
  ])
  back()
  await waitFor(() => expect(page().queryByText('￥180.00')).toBeNull())
  await tap('云主机服务即将到期，立即续费')
  await see('季度')
  // A choice made for an earlier offer must not carry over into the next one.
  expect(page().queryByRole('radio', { checked: true })).toBeNull()
})

it('takes more beans for a cloud phone than were shown only from a member who has seen it', async () => {
  demo().wallet.digitalCoinBalance = 100_000
  // The offer is shown at the prices for 1 and bought after the change to 2, for which
  // `renewalOptions` reads the other set of prices. The wallet holds enough, so only the
  // comparison with the shown price keeps the beans from being taken.
  account(602)!.saleType = 1
  await openPage(DETAIL, { id: 602 })
  await tap('云主机服务即将到期，立即续费')
  await tap('季度')
  account(602)!.saleType = 2
  await userEvent.click(page().getByAltText('立即购买'))
  await see('价格有变化，请确认')
  await see('余额 100000 豆')
  expect(demo().wallet.digitalCoinBalance).toBe(100_000)
})

it('sells no time for a cloud phone that was renewed on another phone', async () => {
  await openPage(DETAIL, { id: 602 })
  await tap('云主机服务即将到期，立即续费')
  await tap('季度')
  // Changed after the offer was shown, so the page has to notice before it orders that the phone
  // has a new end.
  account(602)!.cloudPhoneExpireTime = '2027-04-06'
  await userEvent.click(page().getByAltText('立即购买'))
  await waitFor(() => expect(toastText()).toBe('已付款，无需再次支付'))
  expect(server.world.orders).toEqual([])
})

it('orders nothing for whoever closes the offer while the server still thinks', async () => {
  await openPage(DETAIL, { id: 602 })
  await tap('云主机服务即将到期，立即续费')
  await tap('月度')
  // Both clicks happen without waiting, so the offer is closed while the order is still being
  // prepared.
  page().getByAltText('立即购买').click()
  page().getByRole('button', { name: '关闭' }).click()
  await waitFor(() => expect(page().queryByText('月度')).toBeNull())
  // The check for orders means something only after the pending work has ended.
  await waitFor(() => expect(notices.loading).toBeUndefined())
  expect(server.world.orders).toEqual([])
  expect(routes()).toEqual([DETAIL])
})

it('hands out the sign-in of an account by copying only', async () => {
  // `setup` puts a clipboard of the testing library in place, which the last line reads.
  const user = userEvent.setup()
  await openPage(DETAIL, { id: 601 })
  await tap('账密')
  await see('cosycorner@mail.example')
  expect(page().getAllByText('****************')).toHaveLength(2)
  expect(page().queryByText(/Pass1|Mail1/)).toBeNull()
  await user.click(page().getByText('登录密码'))
  await waitFor(async () => expect(await navigator.clipboard.readText()).toBe('cosycorner-Pass1'))
})

it('asks whoever was given an account to take it first', async () => {
  // With this `type` the account is only offered: its role cannot be set until 确认领用.
  await openPage(DETAIL, { id: 606, type: 1 })
  await see('* 你申请领用了以下账号')
  expect(page().queryByText('主账号')).toBeNull()
  await tap('确认领用')
  await see('* 你申请授权了以下账号')
  await see('主账号')
})

async function revoke() {
  await userEvent.click(page().getByRole('button', { name: '更多' }))
  await tap('解除授权')
  await tap('确定')
}

it('leaves the page of an account that was given back without an answer', async () => {
  await openPage(LIST)
  open(DETAIL, { id: 601 })
  await see('cosy.corner')
  // The server does give the account back here; only its answer is missing. Staying on the page
  // would show an account that the member no longer has.
  loseAnswer(API.my.third.cancelAuth + 601)
  await revoke()
  await waitFor(() => expect(routes()).toEqual([LIST]))
})

it('gives an account back, and leaves its page once the server has agreed', async () => {
  await openPage(LIST)
  open(DETAIL, { id: 601 })
  await see('cosy.corner')
  server.failNext(API.my.third.cancelAuth + 601, { code: 500 })
  await revoke()
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  // A plain refusal differs from a lost answer: the account is still there, and so is its page.
  expect(routes()).toEqual([LIST, DETAIL])
  await revoke()
  await waitFor(() => expect(routes()).toEqual([LIST]))
  expect(account(601)).toBeUndefined()
})

it('is listed no more to whoever gives an account back and does not wait', async () => {
  await openPage(LIST)
  await see('主力号')
  open(DETAIL, { id: 601 })
  await see('* 你申请授权了以下账号')
  const release = holdNext(API.my.third.cancelAuth + 601, 'request')
  await revoke()
  // Going back before the request is under way would test an ordinary return.
  await waitFor(() => expect(notices.loading).toBeDefined())
  back()
  await see('账号管理')
  release()
  // The list was already on show when the server agreed, so it has to drop the account without
  // being opened again.
  await waitFor(() => expect(page().queryByText('主力号')).toBeNull())
})

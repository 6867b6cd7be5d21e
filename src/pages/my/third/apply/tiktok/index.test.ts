/*
 * Runs the page that orders accounts against the test server, from the form for one line of
 * accounts to the payment page. Before each test the page is opened with a platform in its query,
 * which brings up the form at once, so the tests pick a language without adding a line first.
 * Prices follow from one account at 19.9 yuan or 1990 beans. Failures are queued on the server
 * just before the step that is to meet them.
 */
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { notices } from '@/platform/notice'
import { stack } from '@/platform/pages'
import { removeStorageValue } from '@/platform/storage'
import { walletOf } from '@dev-server/ledger'
import { userBack } from '@/platform/pages/start'
import { beSignedIn, fill, openPage, page, pick, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

beforeEach(async () => {
  beSignedIn()
  await openPage('pages/my/third/apply/tiktok/index', { platform: 'tiktok' })
})

it('sells exactly the accounts of its list', async () => {
  await pick('默认语言', '英语')
  await tap('确认')
  await see('x 1 个')
  await tap('+ 去添加')
  await tap('Youtube')
  await pick('账号分类', '子账号')
  await pick('跟随主账号', 'Cosy Corner TV')
  await fill('请输入数量', '3')
  await tap('确认')
  await see('￥79.60')
  // The first line, the single Tiktok account, goes: 4 × 19.9 = 79.60 becomes 3 × 19.9 = 59.70,
  // and the order below may hold only the Youtube line.
  page().getAllByRole('button', { name: '删除' })[0]!.click()
  await see('￥59.70')
  await tap('下一步')
  await waitFor(() => expect(stack()).toHaveLength(2))
  expect(stack().at(-1)?.query).toMatchObject({ ot: '12', p: '59.7', b: '5970', shown: '5970' })
  expect(server.world.orders.map(({ request }) => request)).toEqual([
    {
      orderType: 12,
      buyAccountDtoList: [
        expect.objectContaining({
          platform: 'youtube',
          isMaster: '0',
          masterId: '606',
          siteCode: 'US',
          num: 3,
        }),
      ],
    },
  ])
})

it.each([
  ['empty after its payment', /点击返回/, 0],
  ['as it was where the payment was given up, with the price of now', '放弃', 1],
])('comes back %s', async (_, way, count) => {
  await pick('默认语言', '英语')
  await tap('确认')
  await see('x 1 个')
  // Beans are taken at once when there are enough.
  walletOf(demo()).digitalCoinBalance = count ? 0 : 100_000
  await tap('下一步')
  if (count) {
    await see('确认支付')
    userBack()
    // Queued only after the step back, so that the price is asked anew on the return and does not
    // come from the first order.
    server.failNext('/digital/order/price', {
      data: { aiOrder: { accountPrice: 25, accountMasterBuyNum: 1 } },
    })
  }
  await tap(way)
  await waitFor(() => expect(stack()).toHaveLength(1))
  // `count` is both the case and the expected number of lines: 0 after a payment, 1 after giving
  // up.
  expect(page().queryAllByText('x 1 个')).toHaveLength(count)
  // For one, and in all.
  await waitFor(() => expect(page().queryAllByText('￥25.00')).toHaveLength(2 * count))
})

it('keeps the chosen accounts when the session is lost, also without a price', async () => {
  await pick('默认语言', '英语')
  await tap('确认')
  await see('x 1 个')
  await openPage('pages/common/login/index')
  beSignedIn()
  server.failNext('/digital/order/price', { code: 500 })
  await openPage('pages/my/third/apply/tiktok/index', { platform: 'tiktok' })
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await see('x 1 个')
  // The form stays closed here although the query names a platform, because there are already
  // accounts in the list.
  expect(page().queryByText('默认语言')).toBeNull()
  // Nobody pays what was not shown.
  await tap('下一步')
  await see('费用清单')
  expect(stack()).toHaveLength(1)
})

it('takes over no accounts without a price, and keeps what was typed', async () => {
  await pick('默认语言', '英语')
  await fill('请输入数量', '2')
  server.failNext('/digital/order/price', { code: 500 })
  await tap('确认')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(page().getByPlaceholderText<HTMLInputElement>('请输入数量').value).toBe('2')
  await tap('下一步')
  expect(toastText()).toBe('请添加')
  await tap('确认')
  await see('￥39.80')
})

it('adds nothing for whoever closes the form while the server still thinks', async () => {
  await pick('默认语言', '英语')
  // Plain clicks, with no waiting between them, so that the form closes before the price can
  // arrive.
  page().getByText('确认').click()
  page().getByRole('button', { name: '关闭' }).click()
  await waitFor(() => expect(page().queryByText('默认语言')).toBeNull())
  // Only when the loading notice is gone has the late answer been dealt with; checked earlier, the
  // empty list would prove nothing.
  await waitFor(() => expect(notices.loading).toBeUndefined())
  await tap('下一步')
  expect(toastText()).toBe('请添加')
})

it('asks again for platforms that did not come', async () => {
  page().getByRole('button', { name: '关闭' }).click()
  await waitFor(() => expect(page().queryByText('默认语言')).toBeNull())
  // With the stored platforms gone, the form has to ask the server, which then fails once.
  removeStorageValue(STORAGE.platforms)
  server.failNext(API.send.platformList, { code: 500 })
  await tap('+ 去添加')
  await tap('重试')
  await tap('Youtube')
})

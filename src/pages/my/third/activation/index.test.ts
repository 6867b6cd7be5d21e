/*
 * Follows a member from the choice of a service through its price and the category to the order
 * and its payment. The accounts come in the query as a comma-separated list. Two tests change an
 * account on the server at different moments, to show that its state is asked again before an
 * order and before a payment.
 */
import { beforeEach, expect, it } from 'vitest'
import { open, stack } from '@/platform/pages'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const ACTIVATION = 'pages/my/third/activation/index'
const LIST = 'pages/my/third/index'
const PRICE = '/digital/order/price'
const nextButton = () => page().getByText('下一步').closest('button')!

/**
 * The order matters: each level is opened only after the one above it is chosen, giving 1, 11 and
 * 111.
 */
async function chooseCategory() {
  for (const name of ['家居生活', '二级类目', '灯具', '三级类目', '夜灯', '确定']) await tap(name)
}

beforeEach(beSignedIn)

it('orders the service whose price is shown', async () => {
  await openPage(ACTIVATION, { ids: '603,605', platform: 'tiktok', isTiktok: '1' })
  await tap(/演练托管/)
  await see('￥198.00')
  // The price of the second service fails to load. The first one's ￥198.00 must vanish and the
  // button lock, or the member could order at a price that belongs to another service.
  server.failNext(PRICE, { status: 503 })
  await tap(/^高级托管/)
  await see('重试')
  expect(page().queryByText('￥198.00')).toBeNull()
  expect(nextButton().disabled).toBe(true)
  await tap('重试')
  await see('￥398.00')
  await tap('下一步')
  await chooseCategory()
  await waitFor(() =>
    expect(stack().at(-1)?.query).toMatchObject({ ot: '15', p: '398', b: '39800', shown: '39800' }),
  )
  expect(server.world.orders.map(({ request }) => request)).toEqual([
    {
      orderType: 15,
      buildAccountDto: {
        shortVideoAccountId: ['603', '605'],
        serviceType: '2',
        saleType: 2,
        categoryOneId: 1,
        categoryTwoId: 11,
        categoryThreeId: 111,
      },
    },
  ])
})

it('sells nothing for accounts that were activated on another phone', async () => {
  // Opened first so that there is a list to return to when the activation ends without a sale.
  await openPage(LIST)
  open(ACTIVATION, { ids: '603,604', platform: 'tiktok', isTiktok: '1' })
  await tap(/演练托管/)
  await see('￥198.00')
  demo().accounts.find(({ id }) => id === 604)!.accountStatus = 5
  await tap('下一步')
  await chooseCategory()
  await waitFor(() => expect(routes()).toEqual([LIST]))
  expect(toastText()).toBe('已付款，无需再次支付')
  expect(server.world.orders).toEqual([])
})

it('takes no money for accounts that were activated on another phone while it waits for their payment', async () => {
  await openPage(LIST)
  open(ACTIVATION, { ids: '603,604', platform: 'tiktok', isTiktok: '1' })
  await tap(/演练托管/)
  await tap('下一步')
  await chooseCategory()
  await tap(/微信支付/)
  demo().accounts.find(({ id }) => id === 604)!.accountStatus = 5
  await tap('确认支付')
  await waitFor(() => expect(routes()).toEqual([LIST]))
  expect(toastText()).toBe('已付款，无需再次支付')
  // The order exists but has no way of payment, so nothing was charged.
  expect(server.world.orders.map(({ payType }) => payType)).toEqual([undefined])
})

it('prices the service of an official account at once', async () => {
  await openPage(ACTIVATION, { ids: '604', platform: 'tiktok', isTiktok: '0', accountTypeClass: '1' })
  // Such an account has one service with one option, so nothing needs to be tapped before going
  // on.
  await see('官方号激活')
  expect(nextButton().disabled).toBe(false)
})

import { beforeEach, expect, it } from 'vitest'
import { back, open } from '@/platform/pages'
import { beSignedIn, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { server } from '@tests/server'

const AMOUNT = '最低可以充值1元'
const OPTIONS = '/digital/charge/config/balance'
const RATE = '/digital/charge/config/balance/rate'

beforeEach(beSignedIn)

it.each(['0', '-5', '1.5'])('refuses the amount %s', async (amount) => {
  await openPage('pages/my/charge/index')
  await fill(AMOUNT, amount)
  await tap('立即购买')
  expect(toastText()).toBe('仅支持输入大于0的正整数')
  expect(page().getByPlaceholderText<HTMLInputElement>(AMOUNT).value).toBe('')
  expect(server.world.orders).toEqual([])
})

it('orders the beans that an amount buys, in place of a chosen option, once for a double tap', async () => {
  await openPage('pages/my/charge/index')
  await tap('600豆')
  await fill(AMOUNT, '50')
  page().getByText('立即购买').click()
  page().getByText('立即购买').click()
  await waitFor(() => expect(routes()).toHaveLength(2))
  expect(server.world.orders).toHaveLength(1)
  expect(server.world.orders.at(-1)?.request).toMatchObject({
    chargeId: '',
    customPrice: '50',
    balanceCount: 5000,
  })
})

it('orders nothing for a member who leaves while the price is asked for', async () => {
  await openPage('pages/common/questons/index')
  open('pages/my/charge/index')
  await tap('600豆')
  page().getByText('立即购买').click()
  back()
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(server.world.orders).toEqual([])
})

it('orders no amount without a rate, and asks for the rate again', async () => {
  server.failNext(RATE, { status: 503 })
  await openPage('pages/my/charge/index')
  await see('重试')
  await fill(AMOUNT, '50')
  server.failNext(RATE, { data: null })
  await tap('立即购买')
  await waitFor(() => expect(toastText()).toBe('加载失败，点击重试'))
  await tap('立即购买')
  await waitFor(() => expect(toastText()).toBe('价格有变化，请确认'))
  expect(server.world.orders).toEqual([])
  await tap('立即购买')
  await waitFor(() => expect(server.world.orders.at(-1)?.request).toMatchObject({ balanceCount: 5000 }))
})

it.each([
  ['an amount', RATE, { second: 80 }, () => fill(AMOUNT, '50')],
  ['an option', OPTIONS, [{ id: 1, balanceCount: 400, buyPrice: 6 }], () => tap('600豆')],
])('shows first how many beans %s buys by now', async (_, path, data, choose) => {
  await openPage('pages/my/charge/index')
  await choose()
  server.failNext(path, { data })
  await tap('立即购买')
  await waitFor(() => expect(toastText()).toBe('价格有变化，请确认'))
  expect(page().getByText(/^400(0|豆)$/)).toBeTruthy()
  expect(server.world.orders).toEqual([])
})

it('shows no balance that did not come, and asks for it again', async () => {
  server.failNext('/wallet/balance', { code: 500 })
  await openPage('pages/my/charge/index')
  await page().findByText('--')
  await tap('重试')
  await page().findByText('5000')
})

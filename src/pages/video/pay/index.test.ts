import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open, stack } from '@/platform/pages'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '../../../../tests/app'
import { demo, server } from '../../../../tests/server'

const OPENER = 'pages/common/policy/index'
const HERE = 'pages/video/pay/index'

const video = () => demo().videos[0]!

async function openSettlement() {
  await openPage(OPENER)
  open(HERE, { id: video().id })
  await see('付费服务')
}

beforeEach(() => {
  beSignedIn()
  // A figure whose purchase has ended.
  video().record = { videoType: 1, status: 0, step: 7, peopleMaking: 1, peopleId: 306 }
})

it('shows what the video costs, service by service', async () => {
  await openSettlement()
  await see('1590 智慧豆或¥15.9')
  await tap('数字形象 · 普丽娅')
  await see('990 智慧豆或¥9.9')
  await see('1990 智慧豆或¥19.9')
})

it.each([
  [1590, '智慧豆支付'],
  [1589, '去支付'],
])('leads a member with %i beans on by "%s"', async (digitalCoinBalance, text) => {
  demo().wallet.digitalCoinBalance = digitalCoinBalance
  await openSettlement()
  server.failNext(API.common.saveOrder, { code: 500 })
  await tap(text)
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  const button = page().getByText(text)
  button.click()
  button.click()
  await waitFor(() => expect(routes()).toEqual([OPENER, HERE, 'pages/common/pay/index']))
  expect(server.world.orders).toHaveLength(1)
  const { orderNo: oNo } = server.world.orders[0]!
  expect(stack().at(-1)?.query).toEqual({ ot: '3', oNo, p: '15.9', b: '1590', isBPay: 'Y' })
})

it('offers no payment before price and balance are known, and asks for them again', async () => {
  for (const path of [API.common.calcPrice, API.my.wallet.balance, API.my.wallet.balance])
    server.failNext(path, { code: 500 })
  await openPage(HERE, { id: video().id })
  await tap('重试')
  await see('1590 智慧豆或¥15.9')
  expect(page().queryByText(/支付$/)).toBeNull()
  await tap('重试')
  await see('智慧豆支付')
})

it('is left for the history, and only after a question', async () => {
  await openSettlement()
  back()
  await tap('留下')
  await waitFor(() => expect(page().queryByText('留下')).toBeNull())
  expect(routes()).toEqual([OPENER, HERE])
  back()
  await tap('退出')
  await waitFor(() => expect(routes()).toEqual([OPENER, 'pages/video/index']))
})

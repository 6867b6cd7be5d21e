import { within } from '@testing-library/dom'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { back } from '@/platform/pages'
import { WalletTab } from '@/types/wallet'
import { beSignedIn, openPage, page, pick, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const WALLET = 'pages/my/wallet/index'
const { balance, details, settledDetail } = API.my.wallet

beforeEach(beSignedIn)

it('shows no balance that did not come, and keeps what it has when a later one is refused', async () => {
  server.failNext(balance, { code: 500 })
  await openPage(WALLET)
  await waitFor(() => expect(page().getByText('待发放赏金').nextElementSibling?.textContent).toBe('--'))
  await tap('重试')
  await see('￥200')

  await tap('充值数字豆')
  await waitFor(() => expect(routes()).toHaveLength(2))
  await see('5000')
  for (const path of [balance, details]) server.failNext(path, { code: 500 })
  back()
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await see('￥200')
})

it('fills an account only with its own rows, however late those of another come', async () => {
  const { fetch } = server
  let release = () => {}
  const held = new Promise<void>((resolve) => (release = resolve))
  vi.spyOn(server, 'fetch').mockImplementation(async (request) => {
    const reply = await fetch(request)
    if (new URL(request.url).searchParams.get('type') === String(WalletTab.available)) await held
    return reply
  })
  demo().ledger.push(
    { account: 'availableAmount', amount: 7, at: Date.now(), text: { zh: '佣金补发', en: '' } },
    { account: 'rewardPendingAmount', amount: 8, at: Date.now(), text: { zh: '新年赏金', en: '' } },
  )
  await openPage(WALLET)
  await tap('赏金明细')
  await see('新年赏金')
  release()
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(page().queryByText('佣金补发')).toBeNull()
  await tap('可用明细')
  await see('佣金补发')
  expect(page().queryByText('新年赏金')).toBeNull()
})

it('tells what is new in an account when its tab is tapped again', async () => {
  const earn = (zh: string) =>
    demo().ledger.push({ account: 'availableAmount', amount: 7, at: Date.now(), text: { zh, en: '' } })
  earn('佣金补发')
  await openPage(WALLET)
  await see('佣金补发')
  earn('刚到的佣金')
  await tap('可用明细')
  await see('刚到的佣金')
})

it('keeps the chosen month for the next account, and its wheels where they stood', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2025-03-15T12:00') })
  const { fetch } = server
  const asked: string[] = []
  vi.spyOn(server, 'fetch').mockImplementation((request) => {
    const { pathname, search } = new URL(request.url)
    if (pathname === details) asked.push(search)
    return fetch(request)
  })
  await openPage(WALLET)
  // The third month of that year's wheel, as before.
  await pick('2025-03', '2024年')
  await tap('数字豆明细')
  await tap('2024-06')
  await tap('取消')
  await pick('2024-06', '2025年')
  await see('2025-03')
  expect(asked).toEqual([
    '?type=2&month=2025-03',
    '?type=2&month=2024-06',
    '?type=3&month=2024-06',
    '?type=3&month=2025-03',
  ])
})

it('adds up what the sellers owe anew each time, and never takes a refusal for nothing', async () => {
  const rows = { data: [{ dealerName: '暖光', dealerMoney: 0.1 }, { dealerMoney: 0.2 }] }
  for (const as of [{ code: 500 }, rows, rows]) server.failNext(settledDetail, as)
  await openPage(WALLET)
  const pending = await waitFor(() => within(page().getByText('在途资金').parentElement!).getByText(/￥/))
  pending.click()
  await see('重试')
  expect(page().queryByText(/¥/)).toBeNull()
  await tap('重试')
  await see('¥0.30')
  await tap('关闭')
  await waitFor(() => expect(page().queryByText('¥0.30')).toBeNull())
  pending.click()
  await see('¥0.30')
})

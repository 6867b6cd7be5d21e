import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { back, open } from '@/platform/pages'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, loseAnswer, server } from '@tests/server'
import { payableOrders } from '@dev-server/ledger'

const CARD = { id: 61 }
const WITHDRAWAL = 'pages/my/applyWithdrawal/index'
const ORDERS = '请输入订单数'
const { applyInfo, withdrawCommission } = API.my.wallet

const payouts = () => demo().ledger.filter(({ at }) => at > Date.now() - 60_000)
const amountField = () => waitFor(() => page().getByPlaceholderText<HTMLInputElement>('请输入提现金额'))

beforeEach(beSignedIn)

describe('commission', () => {
  it('adds up the first orders offered, as many as are chosen', async () => {
    const orderList = [2, 5, 8.5].map((orderProfit) => ({ orderProfit }))
    server.failNext(applyInfo, { data: { orderList, applyWithDrawPreMoney: 15.5 } })
    await openPage(WITHDRAWAL, CARD)
    await see('¥0')
    for (const [typed, count, amount] of [
      ['2', '2', '¥7.00'],
      ['9', '3', '¥15.50'],
      ['x', '0', '¥0.00'],
    ] as const) {
      await fill(ORDERS, typed)
      expect(page().getByPlaceholderText<HTMLInputElement>(ORDERS).value).toBe(count)
      await see(amount)
    }
    await userEvent.click(page().getByLabelText('-1'))
    await tap('提现')
    expect(toastText()).toBe('请选择订单')
    await tap('全部提现')
    await userEvent.click(page().getByLabelText('+1'))
    await see('¥15.50')
  })

  it('is asked for once, however often the button and the keyboard say so, and leads back to the wallet', async () => {
    const bodies = bodiesAt(withdrawCommission)
    const withdrawalAmount = demo().wallet.availableAmount.toFixed(2)
    await openPage('pages/my/wallet/index')
    open('pages/my/wallet/bank/index')
    open(WITHDRAWAL, CARD)
    await see(/招商银行.*6225880212346789/)
    await tap('全部提现')
    const button = page().getByRole('button', { name: '提现' })
    for (let i = 0; i < 3; i++) button.click()
    await see('提现成功')
    expect(bodies).toEqual([expect.objectContaining({ withdrawalAmount, bankAccountId: '61' })])
    await tap(/点击返回/)
    await waitFor(() => expect(routes()).toEqual(['pages/my/wallet/index']))
    await see('￥0')
  })

  it('goes to no card that the member has not seen', async () => {
    const bodies = bodiesAt(withdrawCommission)
    await openPage(WITHDRAWAL, CARD)
    await see(/招商银行/)
    await tap('全部提现')
    const [card] = demo().cards
    Object.assign(card!, { accountNumber: '6217000010001234567', bankName: '中国建设银行' })
    await tap('提现')
    await see(/中国建设银行.*6217000010001234567/)
    expect(toastText()).toBe('到账银行卡有变化，请确认')
    demo().cards = []
    await tap('提现')
    await see('--')
    await tap('提现')
    await waitFor(() => expect(toastText()).toBe('请选择到账银行卡'))
    expect(bodies).toEqual([])
  })

  it('begins from what is left when the answer was lost', async () => {
    await openPage(WITHDRAWAL, CARD)
    const offered = payableOrders(demo()).length
    await see(new RegExp(`含${offered}笔订单`))
    await fill(ORDERS, '5{Enter}')
    loseAnswer(withdrawCommission)
    await tap('提现')
    await see(new RegExp(`含${offered - 5}笔订单`))
    await see(/可能已经提交/)
    expect(page().getByPlaceholderText<HTMLInputElement>(ORDERS).value).toBe('')
    await tap('提现')
    expect(toastText()).toBe('请选择订单')
    expect(payouts()).toHaveLength(1)
    open(WITHDRAWAL, CARD)
    await see(/可能已经提交/)
  })
})

describe('bounty', () => {
  it.each([
    ['', '请输入提现金额'],
    ['0', '请输入大于0的金额'],
    ['200.01', '提现金额不可超出当前可提现余额'],
  ])('is not paid out for the amount "%s"', async (amount, toast) => {
    await openPage(WITHDRAWAL, CARD)
    await tap('赏金')
    if (amount) await userEvent.type(await amountField(), amount)
    await amountField()
    await tap('提现')
    expect(toastText()).toBe(toast)
  })

  it('goes to another card with the amount that was typed', async () => {
    const bodies = bodiesAt(API.my.applyWithdrawal)
    await openPage(WITHDRAWAL, CARD)
    await tap('赏金')
    await userEvent.type(await amountField(), '150')
    await tap('到账银行卡')
    await tap(/4321$/)
    await see(/中国工商银行/)
    expect((await amountField()).value).toBe('150')
    await tap('提现')
    await see('提现成功')
    expect(bodies).toEqual([{ withdrawalAmount: '150', bankAccountId: '62', type: 2 }])
  })

  it('offers what is left after a refusal, and keeps the amount that was typed', async () => {
    await openPage(WITHDRAWAL, CARD)
    await tap('赏金')
    await see('¥200.00')
    // Meanwhile another phone has had most of it paid out.
    demo().wallet.rewardPendingAmount = 50
    await userEvent.type(await amountField(), '150{Enter}')
    await see('¥50.00')
    expect((await amountField()).value).toBe('150')
  })

  it('offers a page that is opened meanwhile only what a running payout leaves', async () => {
    const { fetch } = server
    let release = () => {}
    const held = new Promise<void>((resolve) => (release = resolve))
    vi.spyOn(server, 'fetch').mockImplementation(async (request) => {
      if (new URL(request.url).pathname === API.my.applyWithdrawal) await held
      return fetch(request)
    })
    await openPage('pages/my/wallet/bank/index')
    open(WITHDRAWAL, CARD)
    await tap('赏金')
    await userEvent.type(await amountField(), '150{Enter}')
    back()
    open(WITHDRAWAL, CARD)
    await tap('赏金')
    release()
    await see('¥50.00')
    expect(payouts()).toMatchObject([{ account: 'rewardPendingAmount', amount: -150 }])
  })
})

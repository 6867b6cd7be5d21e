import { beforeEach, describe, expect, it, vi } from 'vitest'
import { setLanguage } from '@/app/store'
import { doSaveOrder } from '@/common/js/util'
import { API } from '@/config/api'
import { OrderType, PayType } from '@/types/order'
import { beSignedIn, signInAs, toastText } from '@tests/app'
import { demo, holdNext, loseAnswer, server, setOffline } from '@tests/server'
import { createPayment, type Payment } from './payment'

const { wechat, alipay, paypal, beans, reward } = PayType

/** Opens the payment of a new order for a made video: 6 yuan, or 600 beans. */
async function openPayment(query: Record<string, string> = {}) {
  await doSaveOrder({ orderType: OrderType.video, shortVideoId: 1 })
  return openAgain(query)
}

/** Opens the payment of the last order anew, as after the page was left or the phone has ended the app. */
async function openAgain(query: Record<string, string> = {}, settings?: { isReopened: boolean }) {
  const payment = createPayment({ ot: '3', oNo: order().orderNo, p: '6', b: '600', ...query }, settings)
  await payment.load()
  return payment
}

async function pay(payment: Payment, type: PayType) {
  payment.choose(type)
  await payment.confirm()
}

/** The server takes the next payment with beans, and its answer is lost. */
const losePayment = () => loseAnswer(API.common.pay(order().orderNo, beans))

/** The next question about a payment is refused: the server tells neither of that one nor of its order. */
function refuseToTell(type: PayType, fault: Parameters<typeof server.failNext>[1] = { code: 500 }) {
  for (const one of new Set([type, wechat])) server.failNext(`${CHECK}${order().orderNo}/${one}`, fault)
}

const order = () => server.world.orders.at(-1)!
const wallet = () => demo().wallet
/** How often the server was asked at paths that begin so. */
const asked = (path: string) =>
  vi.mocked(fetch).mock.calls.filter(([url]) => String(url).includes(path)).length
const PAY = '/digital/order/pay/QV'
const CHECK = '/digital/order/query/pay/'

/** Time passes, and what it brings about ends. */
async function wait(ms: number) {
  await vi.advanceTimersByTimeAsync(ms)
  await new Promise((resolve) => setImmediate(resolve))
  await new Promise((resolve) => setImmediate(resolve))
}

beforeEach(() => {
  setLanguage('zh-CN')
  beSignedIn()
  vi.spyOn(globalThis, 'fetch')
  vi.spyOn(window, 'open').mockReturnValue({} as Window)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})

describe('a payment from the own balance', () => {
  it('is final with the answer of the server, and taken once for a double tap', async () => {
    const payment = await openPayment()
    payment.choose(beans)
    await Promise.all([payment.confirm(), payment.confirm()])
    expect(payment).toMatchObject({ hasPayStatus: true, isSuccess: true })
    expect(asked(PAY)).toBe(1)
    expect(wallet().digitalCoinBalance).toBe(4400)
  })

  it('has failed when the server refuses it and knows of no other, and is not made again then', async () => {
    const payment = await openPayment()
    wallet().rewardPendingAmount = 1
    payment.choose(reward)
    server.failNext(`${CHECK}${order().orderNo}/${reward}`, { status: 503 })
    await payment.confirm()
    expect(payment.hasPayStatus).toBe(false)
    await payment.confirm()
    expect(payment).toMatchObject({ hasPayStatus: true, isSuccess: false })
    await payment.confirm()
    expect(asked(PAY)).toBe(2)
  })

  it.each([
    ['has failed', false, { hasPayStatus: true, isSuccess: false }],
    ['may have been made before, if an answer was lost', true, { hasPayStatus: false, isUnclear: true }],
  ])('that is refused by a server which tells nothing more %s', async (_, isSecond, expected) => {
    const payment = await openPayment()
    if (isSecond) {
      losePayment()
      await pay(payment, beans)
      refuseToTell(beans)
      await payment.check()
      payment.startAnew()
    }
    server.failNext(`/digital/order/pay/${order().orderNo}/${beans}`, { code: 500 })
    refuseToTell(beans)
    await pay(payment, beans)
    expect(payment).toMatchObject(expected)
  })

  it('shows by itself that it was made when the answer was lost', async () => {
    const payment = await openPayment()
    losePayment()
    await pay(payment, beans)
    await wait(2000)
    await vi.waitFor(() => expect(payment.isSuccess).toBe(true))
  })

  const gatewayPage = () => new Response('<h1>504 Gateway Time-out</h1>', { status: 504 })
  const refusal = () => Response.json({ code: 401, success: false })
  const failure = () => {
    throw new TypeError('Failed to fetch')
  }

  it.each([
    ['was lost after the server had acted', true, failure],
    ['was lost on its way to the server', false, failure],
    ['took longer than the gateway waits', true, gatewayPage],
    ['found the session lost', false, refusal],
  ])('moves once when the request %s', async (_, hasArrived, answer) => {
    const payment = await openPayment()
    payment.choose(beans)
    vi.mocked(fetch).mockImplementationOnce(async (input, init) => {
      if (hasArrived) await server.fetch(new Request(input, init))
      return answer()
    })
    await payment.confirm()
    expect(payment.hasPayStatus).toBe(false)

    // Without an answer about the first attempt there is no second.
    setOffline(true)
    await payment.confirm()
    setOffline(false)
    expect(asked(PAY)).toBe(1)
    payment.close()

    const again = await openAgain()
    again.choose(beans)
    await again.confirm()
    expect(again).toMatchObject({ hasPayStatus: true, isSuccess: true })
    expect(asked(PAY)).toBe(hasArrived ? 1 : 2)
    expect(wallet().digitalCoinBalance).toBe(4400)
  })

  it.each([
    ['', () => {}],
    [
      ', and the server tells that by the order alone',
      () => server.failNext(`${CHECK}${order().orderNo}/${beans}`, { code: 500 }),
    ],
    [
      ', and the server takes it for unpaid when asked about beans',
      () => server.failNext(`${CHECK}${order().orderNo}/${beans}`, { data: { payStatus: 0 } }),
    ],
  ])('is not shown as refused when the order was paid elsewhere%s', async (_, prepare) => {
    const payment = await openPayment()
    order().state = 'paid'
    prepare()
    payment.choose(beans)
    await payment.confirm()
    expect(payment).toMatchObject({ hasPayStatus: true, isSuccess: true })
    expect(wallet().digitalCoinBalance).toBe(5000)
  })

  it('moves no second time where the server takes it for unpaid, and does not tell of the order', async () => {
    const payment = await openPayment()
    const { orderNo } = order()
    loseAnswer(API.common.pay(orderNo, beans))
    payment.choose(beans)
    await payment.confirm()
    server.failNext(`${CHECK}${orderNo}/${beans}`, { data: { payStatus: 0 } })
    server.failNext(`${CHECK}${orderNo}/${wechat}`, { code: 429 })
    await payment.confirm()
    expect([asked(PAY), payment.isUnclear]).toEqual([1, true])
  })

  it('is not made once its order was given up while the app asked whether its pack is still on sale', async () => {
    const payment = await openPayment({ ot: `${OrderType.giftPack}` })
    payment.choose(beans)
    const release = holdNext(API.my.detail)
    const paying = payment.confirm()
    server.failNext(API.common.cancelPay(order().orderNo), { code: 500 })
    expect(await payment.giveUp()).toBe(false)
    release()
    await paying
    expect(asked(PAY)).toBe(0)
    await payment.confirm()
    expect(payment.isSuccess).toBe(true)
  })

  it('leaves other orders as they are', async () => {
    const first = await openPayment()
    const second = await openPayment()
    second.choose(beans)
    await second.confirm()
    first.lookAfter()
    await wait(5000)
    expect([first.hasPayStatus, second.isSuccess]).toEqual([false, true])
    expect(server.world.orders.map(({ state }) => state)).toEqual(['open', 'paid'])
  })

  it.each([
    ['preferred by the seller', { isBPay: 'Y', shown: '600' }],
    ['preferred for the kind of order', { ot: '12', shown: '600' }],
  ])('is made at once with beans that are %s, unless the page has closed', async (_, query) => {
    const closed = await openPayment(query)
    closed.close()
    await wait(1000)
    expect(asked(PAY)).toBe(0)
    const payment = await openPayment(query)
    await wait(100)
    await vi.waitFor(() => expect(payment.isSuccess).toBe(true))
  })

  it.each([
    ['than were shown', { ot: '12', shown: '599' }],
    ['and none were shown', { isBPay: 'Y' }],
  ])('waits for the member where more beans are due %s', async (_, query) => {
    const payment = await openPayment(query)
    await wait(1000)
    expect(asked(PAY)).toBe(0)
    expect(payment).toMatchObject({ isDearer: true, showsChoice: true, payType: beans })
    await payment.confirm()
    expect(payment.isSuccess).toBe(true)
  })
})

describe('a payment in another app', () => {
  it.each([
    [wechat, 'paid', true],
    [alipay, 'failed', false],
  ] as const)('by pay type %i is %s as the server tells later', async (type, state, isSuccess) => {
    const payment = await openPayment()
    payment.choose(type)
    await payment.confirm()
    expect(window.open).toBeCalledWith(expect.stringContaining(`/dev/pay?orderNo=${order().orderNo}`))
    order().state = state
    expect(asked(CHECK)).toBe(0)
    await wait(2000)
    await vi.waitFor(() => expect(payment).toMatchObject({ hasPayStatus: true, isSuccess }))
  })

  it.each([
    ['is still open', 0, { hasPayStatus: false, isUnclear: false }],
    ['has failed', 2, { hasPayStatus: true, isSuccess: false }],
  ])('that %s is known for it, though the server calls that no success', async (_, payStatus, expected) => {
    const payment = await openPayment()
    await pay(payment, wechat)
    const answer = { code: 0, success: false, data: { payStatus } }
    vi.mocked(fetch).mockImplementationOnce(async () => Response.json(answer))
    await payment.check()
    expect(payment).toMatchObject(expected)
  })

  it('that stays open is checked once more each time the member comes back', async () => {
    const payment = await openPayment()
    payment.lookAfter()
    await wait(5000)
    expect(asked(CHECK)).toBe(0)
    payment.choose(wechat)
    await payment.confirm()
    payment.lookAfter()
    await wait(5000)
    expect(asked(CHECK)).toBe(1)
    expect(payment.hasPayStatus).toBe(false)

    setOffline(true)
    payment.lookAfter()
    await wait(2000)
    setOffline(false)
    order().state = 'paid'
    payment.lookAfter()
    await wait(2000)
    await vi.waitFor(() => expect(payment.isSuccess).toBe(true))
    expect(asked(CHECK)).toBe(3)
  })

  it('keeps the member from paying again in another way, also after the phone has ended the app', async () => {
    const payment = await openPayment()
    payment.choose(wechat)
    await payment.confirm()
    payment.close()
    order().state = 'paid'
    const again = await openAgain()
    again.choose(beans)
    await again.confirm()
    expect(again).toMatchObject({ hasPayStatus: true, isSuccess: true })
    expect(asked(PAY)).toBe(1)
  })

  it('is shown as paid when the other app had reported a failure, or the server at first', async () => {
    vi.mocked(window.open).mockImplementation(() => {
      throw new Error('cancelled')
    })
    const payment = await openPayment()
    payment.choose(alipay)
    await payment.confirm()
    await wait(5000)
    expect(asked(CHECK)).toBe(0)
    for (const state of ['failed', 'paid'] as const) {
      order().state = state
      payment.lookAfter()
      await wait(2000)
      await vi.waitFor(() =>
        expect(payment).toMatchObject({ hasPayStatus: true, isSuccess: state === 'paid' }),
      )
    }
  })

  it('stays paid when an older answer arrives late', async () => {
    const payment = await openPayment()
    payment.choose(wechat)
    await payment.confirm()
    order().state = 'failed'
    let arrive = () => {}
    vi.mocked(fetch).mockImplementationOnce(async (input, init) => {
      const reply = await server.fetch(new Request(input, init))
      await new Promise<void>((resolve) => (arrive = resolve))
      return reply
    })
    await wait(2000)
    order().state = 'paid'
    await payment.confirm()
    arrive()
    await wait(0)
    expect(payment.isSuccess).toBe(true)
  })

  it('is not begun once the member has left', async () => {
    const payment = await openPayment()
    payment.choose(wechat)
    vi.mocked(fetch).mockImplementationOnce((input, init) => {
      payment.close()
      return server.fetch(new Request(input, init))
    })
    await payment.confirm()
    expect(asked(PAY)).toBe(1)
    expect(window.open).not.toBeCalled()
  })

  it('gives way to another when the app is missing', async () => {
    vi.mocked(window.open).mockImplementation(() => {
      throw { code: -8 }
    })
    const payment = await openPayment()
    payment.choose(wechat)
    await payment.confirm()
    await vi.waitFor(() => expect(toastText()).toBe('当前所选支付方式未安装客户端，请先安装相关客户端'))
    payment.choose(beans)
    await payment.confirm()
    expect(payment.isSuccess).toBe(true)
  })

  it('can be begun anew after it failed', async () => {
    const payment = await openPayment()
    payment.choose(wechat)
    await payment.confirm()
    order().state = 'failed'
    await wait(2000)
    await vi.waitFor(() => expect(payment.hasPayStatus).toBe(true))
    payment.close()
    const again = await openAgain()
    again.lookAfter()
    await wait(2000)
    expect(again.hasPayStatus).toBe(false)
    again.choose(beans)
    await again.confirm()
    expect(again.isSuccess).toBe(true)
  })

  it('is not begun for an order that the server refuses, nor without a provider', async () => {
    const payment = await openPayment()
    payment.choose(paypal)
    await payment.confirm()
    expect(toastText()).toBe('当前所选支付方式不支持，请选择其他支付方式')
    order().state = 'cancelled'
    payment.choose(wechat)
    await payment.confirm()
    expect(toastText()).toBe('订单已取消')
    expect(window.open).not.toBeCalled()
    expect(payment.hasPayStatus).toBe(false)
  })
})

it.each([
  ['in another app', wechat, 0],
  ['elsewhere', undefined, 1],
])('is not given up once it was paid %s', async (_, payType, cancellations) => {
  const payment = await openPayment()
  if (payType) {
    payment.choose(payType)
    await payment.confirm()
  }
  order().state = 'paid'
  expect(await payment.giveUp()).toBe(false)
  expect(payment).toMatchObject({ hasPayStatus: true, isSuccess: true })
  expect(asked('/digital/order/cancel/')).toBe(cancellations)
})

describe('an order that is opened again', () => {
  const preferred = { isBPay: 'Y', shown: '600' }

  it.each([
    ['was paid with beans', beans, () => {}],
    ['was paid from the reward balance', reward, () => {}],
    ['was paid, of which no answer came', beans, losePayment],
    ['was paid in another app', wechat, () => {}],
    ['was paid on another phone', undefined, () => {}],
  ])('and %s shows that, and pays nothing', async (_, type, prepare) => {
    const payment = await openPayment()
    if (type) {
      prepare()
      await pay(payment, type)
    }
    payment.close()
    order().state = 'paid'
    const payments = asked(PAY)
    for (const isReopened of type ? [true, false] : [true]) {
      const again = await openAgain(preferred, { isReopened })
      await wait(5000)
      await pay(again, reward)
      expect(again).toMatchObject({ hasPayStatus: true, isSuccess: true })
    }
    expect(asked(PAY)).toBe(payments)
  })

  it.each([
    ['by the browser, before anything was paid', undefined, true],
    ['after a payment had begun', wechat, false],
  ])('%s pays nothing by itself', async (_, type, isReopened) => {
    const payment = await openPayment()
    if (type) await pay(payment, type)
    payment.close()
    const payments = asked(PAY)
    const again = await openAgain(preferred, { isReopened })
    await wait(5000)
    expect(asked(PAY)).toBe(payments)
    expect(again).toMatchObject({ payType: beans, showsChoice: true, hasPayStatus: false })
    await again.confirm()
    expect(again.isSuccess).toBe(true)
  })

  it('in a second tab follows the first', async () => {
    const first = await openPayment()
    const [second, third] = [await openAgain(), await openAgain()]
    await pay(first, beans)
    await pay(second, reward)
    third.lookAfter()
    expect([second.isSuccess, third.isSuccess]).toEqual([true, true])
    expect(asked(PAY)).toBe(1)
  })
})

describe('what became of a payment', () => {
  it.each([
    ['a refusal', { code: 500 }],
    ['too many questions', { code: 429 }],
    ['no answer', { status: 503 }],
  ])('is not told by %s: nothing is paid until it is', async (_, fault) => {
    for (const type of [wechat, beans]) {
      const payment = await openPayment()
      if (type === beans) losePayment()
      await pay(payment, type)
      const payments = asked(PAY)
      for (let taps = 0; taps < 3; taps += 1) {
        refuseToTell(type, fault)
        await pay(payment, reward)
        expect(payment).toMatchObject({ isUnclear: true, hasPayStatus: false })
      }
      expect(asked(PAY)).toBe(payments)
      order().state = 'paid'
      await payment.check()
      expect(payment).toMatchObject({ hasPayStatus: true, isSuccess: true })
    }
  })

  it.each([
    [wechat, { payStatus: '1' }, { isSuccess: true }],
    [wechat, { payStatus: '2' }, { hasPayStatus: true, isSuccess: false }],
    [wechat, { payStatus: '0' }, { hasPayStatus: false, isUnclear: false }],
    [wechat, null, { hasPayStatus: false, isUnclear: false }],
    // Some servers know nothing of what they took from a balance.
    [beans, null, { hasPayStatus: false, isUnclear: true, mayStartAnew: true }],
  ])('by pay type %i is read from %j', async (type, data, expected) => {
    const payment = await openPayment()
    if (type === beans) setOffline(true)
    await pay(payment, type)
    setOffline(false)
    server.failNext(`${CHECK}${order().orderNo}/${type}`, { data })
    await payment.check()
    expect(payment).toMatchObject(expected)
  })

  it.each([
    [beans, true],
    [reward, true],
    [wechat, false],
  ])('is for the member to decide where no server tells it: pay type %i, %s', async (type, mayStartAnew) => {
    const payment = await openPayment()
    if (type !== wechat) setOffline(true)
    await pay(payment, type)
    setOffline(false)
    server.failNext(`${CHECK}${order().orderNo}/${type}`, { code: 500 })
    await payment.check()
    expect(payment.mayStartAnew).toBe(mayStartAnew)
    if (!mayStartAnew) return
    payment.startAnew()
    await pay(payment, beans)
    expect(payment.isSuccess).toBe(true)
  })
})

it('is the business of one member', async () => {
  const payment = await openPayment()
  const other = await openAgain()
  await pay(payment, beans)
  signInAs('emma')
  await pay(other, reward)
  expect(toastText()).toBe('登录账号已变化，请重新打开订单')
  expect(asked(PAY)).toBe(1)
  expect((await openAgain({}, { isReopened: true })).hasPayStatus).toBe(false)
  beSignedIn()
  expect((await openAgain()).isSuccess).toBe(true)
})

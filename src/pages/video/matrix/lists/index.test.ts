import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { currentMember } from '@/common/js/attempts'
import { keepPayment } from '@/common/js/payment/attempts'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { STORAGE } from '@/config/storage'
import { userBack } from '@/platform/pages/start'
import { sleep } from '@/platform/sleep'
import { setStorageValue } from '@/platform/storage'
import { MatrixTaskStatus, MixType } from '@/types/matrix'
import { OrderType, PayType } from '@/types/order'
import { walletOf } from '@dev-server/ledger'
import { amounts, placeOrder } from '@dev-server/orders'
import { findMember } from '@dev-server/world'
import { paymentOf } from '../../parts/history/tasks'
import { openPage, page, pathsAsked, routes, see, signInAs, tap, toastText, waitFor } from '@tests/app'
import { holdNext, loseAnswer, server, setOffline, writeNumbersAsTexts } from '@tests/server'

const REVIEW = 'pages/video/matrix/lists/index'
const SHOTS = 'pages/video/matrix/setCamera/index'
const LAMP = 697
const HISTORY = ['pages/video/index']

const member = () => findMember(server.world, 'emma')!
const lamp = () => member().mixCutTasks.find(({ id }) => id === LAMP)
const beans = () => walletOf(member()).digitalCoinBalance

beforeEach(() => signInAs('emma'))

it('names the beans before it takes them, unless the member wants no more questions', async () => {
  const answer = holdNext(API.my.wallet.balance)
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  await tap('确认')
  answer()
  await see(/^本次制作需要消费\d+智慧豆$/)
  await tap('以后每次确认，不再提示')
  await waitFor(() => expect(routes()).toEqual(HISTORY))
  expect(lamp()!.record.status).toBe(MatrixTaskStatus.generating)
  expect(member().detail.orderCoinTips).toBe(1)
})

it('takes the beans once though the answer is lost', async () => {
  setStorageValue(STORAGE.orderCoinTips, 1)
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  const had = beans()
  const { fetch } = server
  server.fetch = (request) => {
    const { pathname } = new URL(request.url)
    if (/order\/pay\/[^/]+\/4$/.test(pathname)) loseAnswer(pathname)
    return fetch(request)
  }
  await tap('确认')
  // The payment page finds out what became of it.
  await waitFor(() => expect(routes().at(-1)).toBe('pages/common/pay/index'))
  await see(/支付成功/)
  expect(lamp()!.record.status).toBe(MatrixTaskStatus.generating)
  expect(had - beans()).toBe(server.world.orders.at(-1)?.price.shouldBalancePrice)
})

it.each([
  ['不保留', undefined],
  ['保留', MatrixTaskStatus.unpaid],
])('asks about the task before it is left: %s', async (answer, status) => {
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  userBack()
  await tap(answer)
  await waitFor(() => expect(routes()).toEqual(HISTORY))
  expect(lamp()?.record.status).toBe(status)
})

it.each(['取消', '保留', '不保留'])(
  'takes no beans once the member has said %s while the order was saved',
  async (answer) => {
    const deleted = holdNext(API.video.matrix.deleteMatrix(LAMP), 'request')
    if (answer !== '取消') setStorageValue(STORAGE.orderCoinTips, 1)
    await openPage(REVIEW, { cutId: LAMP })
    await see('参与账号')
    const had = beans()
    const release = holdNext(API.common.saveOrder)
    await tap('确认')
    if (answer === '取消') await tap('本次确认')
    else userBack()
    await userEvent.click(await see(answer))
    release()
    await sleep(300)
    expect([server.world.orders.length, beans()]).toEqual([1, had])
    deleted()
  },
)

it('tells who is asked whether to leave that nothing is paid, and takes the beans of who stays and tries again', async () => {
  setStorageValue(STORAGE.orderCoinTips, 1)
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  const had = beans()
  const release = holdNext(API.common.saveOrder)
  await tap('确认')
  userBack()
  await see('保留')
  const priced = holdNext(API.common.calcPrice)
  release()
  await waitFor(() => expect(toastText()).toBe('操作未完成，如需继续请重试'))
  userBack()
  expect(beans()).toBe(had)
  setTimeout(priced, 300)
  await tap('确认')
  await waitFor(() => expect(routes()).toEqual(HISTORY))
  expect(server.world.orders).toHaveLength(1)
})

it('drops no task that its member keeps after all, while the app waits', async () => {
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  const release = holdNext(API.video.matrix.detail(LAMP))
  userBack()
  await tap('不保留')
  await waitFor(() => expect(page().queryByText('保留')).toBeNull())
  userBack()
  await userEvent.click(await see('保留'))
  release()
  await sleep(300)
  expect([routes(), lamp()?.record.status]).toEqual([HISTORY, MatrixTaskStatus.unpaid])
})

it('tells who gives the task up while it is paid that it stays', async () => {
  setStorageValue(STORAGE.orderCoinTips, 1)
  const { orderNo } = placeOrder(server.world, member(), { orderType: OrderType.mixCut, mixCutId: LAMP })
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  const paths = pathsAsked()
  const paying = API.common.pay(orderNo, PayType.beans)
  const paid = holdNext(paying)
  const checking = API.common.checkPay(orderNo, PayType.beans)
  await tap('确认')
  await waitFor(() => expect(paths).toContain(paying))
  const checked = holdNext(checking)
  userBack()
  await tap('不保留')
  await waitFor(() => expect(paths).toContain(checking))
  paid()
  await waitFor(() => expect(routes()).toEqual(HISTORY))
  checked()
  await sleep(300)
  expect([toastText(), lamp()?.record.status]).toEqual(['已付款，无需再次支付', MatrixTaskStatus.generating])
})

it('orders nothing before the price has been seen', async () => {
  server.failNext('/digital/order/price', { code: 500 })
  await openPage(REVIEW, { cutId: LAMP })
  await tap('重试')
  await see('参与账号')
  expect(page().queryByText(/本次制作需要消费/)).toBeNull()
})

it('pays the same order when the payment was refused the first time', async () => {
  setStorageValue(STORAGE.orderCoinTips, 1)
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  const { fetch } = server
  server.fetch = (request) => {
    const { pathname } = new URL(request.url)
    if (/order\/pay\/[^/]+\/4$/.test(pathname)) {
      server.fetch = fetch
      server.failNext(pathname, { code: 500 })
    }
    return fetch(request)
  }
  await tap('确认')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  const orders = server.world.orders.length
  await tap('确认')
  await waitFor(() => expect(routes()).toEqual(HISTORY))
  expect(server.world.orders).toHaveLength(orders)
  expect(lamp()!.record.status).toBe(MatrixTaskStatus.generating)
})

it('orders anew for a member who has given up the first payment', async () => {
  walletOf(member()).digitalCoinBalance = 0
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  const states = () => server.world.orders.map(({ state }) => state)
  await tap('确认')
  await see('确认支付')
  userBack()
  await tap('放弃')
  await see('参与账号')
  expect(states()).toEqual(['cancelled'])
  await tap('确认')
  await see('确认支付')
  expect(states()).toEqual(['cancelled', 'open'])
})

it('takes no more beans than the member has agreed to, though the task has grown elsewhere', async () => {
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  await tap('确认')
  const shown = (await see(/^本次制作需要消费\d+智慧豆$/)).textContent
  lamp()!.shots.push({ id: 1, shotTime: 60 })
  const had = beans()
  await tap('本次确认')
  await waitFor(() => expect(page().getByText(/^本次制作需要消费\d+智慧豆$/).textContent).not.toBe(shown))
  expect(toastText()).toBe('价格有变化，请确认')
  expect(beans()).toBe(had)
  await tap('本次确认')
  await waitFor(() => expect(routes()).toEqual(HISTORY))
  expect(had - beans()).toBe(server.world.orders.at(-1)?.price.shouldBalancePrice)
})

it('takes the beans that it has named, though the order has the same price as a text', async () => {
  setStorageValue(STORAGE.orderCoinTips, 1)
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  writeNumbersAsTexts()
  await tap('确认')
  await waitFor(() => expect(routes()).toEqual(HISTORY))
})

it('leads on to other ways to pay where the beans do not suffice, also by numbers that come as texts', async () => {
  server.failNext(API.my.wallet.balance, { data: { digitalCoinBalance: '90' } })
  server.failNext(API.common.calcPrice, { data: { aiOrder: { shouldBalancePrice: '100' } } })
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  await tap('确认')
  await see('确认支付')
})

it('takes the beans that were shown, though some answers have numbers as texts and texts as numbers', async () => {
  setStorageValue(STORAGE.orderCoinTips, 1)
  const { shouldBalancePrice } = amounts(member(), { orderType: OrderType.mixCut, mixCutId: LAMP })
  const aiOrder = { shouldBalancePrice: String(shouldBalancePrice) }
  server.failNext(API.common.calcPrice, { data: { aiOrder } })
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  server.failNext(API.video.matrix.detail(LAMP), { data: { status: 0 } })
  await tap('确认')
  await waitFor(() => expect(routes()).toEqual(HISTORY))
  expect(toastText()).toBe('')
  expect(lamp()!.record.status).toBe(MatrixTaskStatus.generating)
})

it('keeps a task whose payment may still go through, also after a reload', async () => {
  const order = placeOrder(server.world, member(), { orderType: OrderType.mixCut, mixCutId: LAMP })
  keepPayment(order.orderNo, PayType.beans, currentMember())
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  userBack()
  await tap('不保留')
  await waitFor(() => expect(toastText()).not.toBe(''))
  expect([routes(), lamp()?.record.status]).toEqual([[REVIEW], MatrixTaskStatus.unpaid])
})

it.each(['paid', 'lost'])(
  'keeps a task that another phone has just ordered and paid, though its record does not say so yet: the answer is %s',
  async (answer) => {
    await openPage(REVIEW, { cutId: LAMP })
    await see('参与账号')
    const order = placeOrder(server.world, member(), { orderType: OrderType.mixCut, mixCutId: LAMP })
    order.state = 'paid'
    server.failNext(API.common.calcPrice, { data: { exitsOrder: true, orderNo: order.orderNo } })
    if (answer === 'lost') loseAnswer(API.common.checkPay(order.orderNo, PayType.wechat))
    userBack()
    await tap('不保留')
    await waitFor(() => expect(toastText()).not.toBe(''))
    expect(lamp()).toBeDefined()
  },
)

it('orders nothing more for a task that was paid on another phone, or before a reload', async () => {
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  const { orderNo } = placeOrder(server.world, member(), { orderType: OrderType.mixCut, mixCutId: LAMP })
  await SERVICE.POSTREQUEST(API.common.pay(orderNo, PayType.beans), {})
  const orders = server.world.orders.length
  await tap('确认')
  await tap('本次确认')
  await waitFor(() => expect(routes()).toEqual(HISTORY))
  expect(toastText()).toBe('已付款，无需再次支付')
  expect(server.world.orders).toHaveLength(orders)
})

it.each([
  ['nobody has answered that', () => loseAnswer(API.video.matrix.deleteMatrix(LAMP))],
  ['another phone has done so', () => member().mixCutTasks.splice(0)],
])('is left with a task that was given up, though %s', async (_, prepare) => {
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  prepare()
  userBack()
  await tap('不保留')
  await waitFor(() => expect(routes()).toEqual(HISTORY))
  expect(lamp()).toBeUndefined()
})

it('orders the shots as the member has written them, also where an earlier visit could not save them', async () => {
  const text = '这段文案还没有到达服务器。'
  await openPage(SHOTS, { cutId: LAMP })
  await see('镜头1')
  setOffline(true)
  const [field] = page().getAllByPlaceholderText('请输入...')
  await userEvent.clear(field!)
  await userEvent.type(field!, text)
  await openPage('pages/common/questons/index')
  setOffline(false)

  setStorageValue(STORAGE.orderCoinTips, 1)
  placeOrder(server.world, member(), { orderType: OrderType.mixCut, mixCutId: LAMP })
  // The history leads there, not to the payment of the order that stands.
  expect(await paymentOf({ id: LAMP, mixType: MixType.mixCut, status: MatrixTaskStatus.unpaid })).toEqual({
    open: REVIEW,
    query: { cutId: LAMP },
  })
  await openPage(REVIEW, { cutId: LAMP })
  await see('参与账号')
  server.failNext(API.video.matrix.updateShot, { code: 500 })
  await tap('确认')
  // There the member can change what the server refuses.
  await waitFor(() => expect(routes().at(-1)).toBe(SHOTS))
  expect(lamp()!.record.status).toBe(MatrixTaskStatus.unpaid)
  userBack()
  await tap('确认')
  await waitFor(() => expect(lamp()!.record.status).toBe(MatrixTaskStatus.generating))
  expect(lamp()!.shots[0]!.shotText).toBe(text)
})

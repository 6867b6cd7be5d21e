import { beforeEach, expect, it } from 'vitest'
import { nextTick } from 'vue'
import { doSaveOrder } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getMemberSale } from '@/config/session'
import { OrderType, PayType } from '@/types/order'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server, writeNumbersAsTexts } from '@tests/server'

const isOffered = () => !page().getByText('确认购买').closest('button')?.disabled

beforeEach(beSignedIn)

it('sells the gift pack once, however slow the server tells whether it is sold', async () => {
  writeNumbersAsTexts()
  server.failNext(API.my.detail, 'silence')
  await openPage('pages/common/gift/index')
  await page().findByText('免费时长60分钟')
  expect(isOffered()).toBe(true)
  await tap('确认购买')
  await tap(/赏金支付/)
  await tap('确认支付')
  const leave = await see(/点击返回/)
  leave.click()
  await nextTick()
  expect([routes(), isOffered()]).toEqual([['pages/common/gift/index'], false])
  await waitFor(() => expect(getMemberSale()).toMatchObject({ buySalePack: '0' }))
  expect(isOffered()).toBe(false)
  expect(server.world.orders).toHaveLength(1)
})

it('names the beans that a pack takes once they are chosen', async () => {
  demo().wallet.digitalCoinBalance = 100_000
  await openPage('pages/common/gift/index')
  await tap('确认购买')
  const beans = await see(/智慧豆支付/)
  expect(page().queryByText('19900')).toBeNull()
  beans.click()
  await see('19900')
})

it('takes no money for a second pack that was ordered in another tab', async () => {
  await openPage('pages/common/gift/index')
  await tap('确认购买')
  await tap(/赏金支付/)
  const [first] = server.world.orders
  const pack = { orderType: OrderType.giftPack, memberSalesPackId: 1 }
  const second = (await doSaveOrder(pack))!.data!.orderNo!
  await SERVICE.POSTREQUEST(API.common.pay(second, PayType.reward), {})
  await tap('确认支付')
  await waitFor(() => expect(routes()).toEqual(['pages/common/gift/index']))
  expect([toastText(), isOffered(), first!.state]).toEqual(['已付款，无需再次支付', false, 'open'])
})

it('asks again before it sells when the server has not told whether it may', async () => {
  demo().detail.buySalePack = '0'
  server.failNext(API.my.detail, { code: 500 })
  await openPage('pages/common/gift/index')
  await waitFor(() => expect(isOffered()).toBe(true))
  await tap('确认购买')
  await waitFor(() => expect(isOffered()).toBe(false))
  expect(server.world.orders).toHaveLength(0)
})

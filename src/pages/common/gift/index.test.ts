import { beforeEach, expect, it } from 'vitest'
import { nextTick } from 'vue'
import { API } from '@/config/api'
import { getMemberSale } from '@/config/session'
import { beSignedIn, openPage, page, routes, see, tap, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const isOffered = () => !page().getByText('确认购买').closest('button')?.disabled

beforeEach(beSignedIn)

it('sells the gift pack once, however slow the server tells whether it is sold', async () => {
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

it('asks again before it sells when the server has not told whether it may', async () => {
  demo().detail.buySalePack = '0'
  server.failNext(API.my.detail, { code: 500 })
  await openPage('pages/common/gift/index')
  await waitFor(() => expect(isOffered()).toBe(true))
  await tap('确认购买')
  await waitFor(() => expect(isOffered()).toBe(false))
  expect(server.world.orders).toHaveLength(0)
})

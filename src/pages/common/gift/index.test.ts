import { beforeEach, expect, it } from 'vitest'
import { nextTick } from 'vue'
import { getMemberSale } from '@/config/session'
import { beSignedIn, openPage, page, routes, see, tap, waitFor } from '../../../../tests/app'
import { server } from '../../../../tests/server'

const isOffered = () => !page().getByText('确认购买').closest('button')?.disabled

beforeEach(beSignedIn)

it('sells the gift pack once, however slow the server tells that it is sold', async () => {
  await openPage('pages/common/gift/index')
  await page().findByText('免费时长60分钟')
  await waitFor(() => expect(isOffered()).toBe(true))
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

import { beforeEach, expect, it } from 'vitest'
import { beSignedIn, openPage, page, routes, tap, waitFor } from '../../../../tests/app'
import { server } from '../../../../tests/server'

beforeEach(beSignedIn)

it('sells the gift pack once', async () => {
  await openPage('pages/common/gift/index')
  await page().findByText('免费时长60分钟')
  await tap('确认购买')
  await tap(/赏金支付/)
  await tap('确认支付')
  await tap(/点击返回/)
  expect(routes()).toEqual(['pages/common/gift/index'])
  await waitFor(() => expect(page().getByText('确认购买').closest('button')?.disabled).toBe(true))
  expect(server.world.orders).toHaveLength(1)
})

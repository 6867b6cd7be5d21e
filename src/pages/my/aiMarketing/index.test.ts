import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { back, stack } from '@/platform/pages'
import type { AiMarketingCampaign } from '@/types/aiMarketing'
import { beSignedIn, openPage, page, see, tap, waitFor } from '@tests/app'
import { server } from '@tests/server'
import { placeDemoOrders } from '@dev-server/orders'

const LIST = 'pages/my/aiMarketing/index'

beforeEach(beSignedIn)

const campaign = (more: Partial<AiMarketingCampaign>): AiMarketingCampaign => ({
  id: 1,
  campaignId: 71,
  orderNo: 'QV1',
  status: 2,
  bagCountry: 'A,B,C,D',
  ...more,
})

it('shows the campaigns of one target at a time, and where each leads', async () => {
  placeDemoOrders(server.world)
  await openPage(LIST)
  await see('曼谷四十度的夏天，包里必须有的一件小东西，折起来比手机还小')
  expect(page().getAllByRole('article')).toHaveLength(4)
  // Whether an order still holds after the day that was wished for is the server's to say.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 30 * 24 * 3_600_000 })
  await tap('立即支付')
  const query = { ot: '18', p: '199', b: '19900', oNo: expect.stringMatching(/^QV/) as unknown }
  expect(stack().at(-1)).toEqual({ route: 'pages/common/pay/index', query })
  back()
  await tap('销量增长')
  await see('床头蘑菇灯 30 秒讲解')
  expect(page().queryByText('立即支付')).toBeNull()
  await userEvent.click(page().getAllByText('推广详情')[0]!)
  await see('推广方案')
  back()
  server.failNext(API.my.aiMarketing.list, { data: null })
  await tap('销量增长')
  await waitFor(() => expect(server.world.faults).toEqual([]))
  await see('床头蘑菇灯 30 秒讲解')
})

it('shows no campaign of the other target while those of the chosen one are on their way', async () => {
  placeDemoOrders(server.world)
  await openPage(LIST)
  await see('立即支付')
  server.failNext(API.my.aiMarketing.list, 'silence')
  await tap('销量增长')
  expect(page().queryAllByRole('article')).toEqual([])
})

it.each([
  ['A,B,C,D', 'A,B,C', true],
  ['A,B,C', 'A,B,C', true],
  ['A,B', 'A,B', false],
])('names the first countries of %s and opens them all', async (bagCountry, shown, hasMore) => {
  server.failNext(API.my.aiMarketing.list, { data: [campaign({ bagCountry })] })
  await openPage(LIST)
  expect((await see(/^国家：/)).textContent?.trim()).toBe(`国家： ${shown}`)
  const more = page().queryByRole('button', { name: '国家' })
  expect(!!more).toBe(hasMore)
  if (!more) return
  await userEvent.click(more)
  for (const name of bagCountry.split(',')) await see(name)
})

it('counts likes in full and the rest in ten thousands, and lets an unknown state lead to the details', async () => {
  const counts = { likeCount: 12345, commentCount: 12345, playCount: 0 }
  server.failNext(API.my.aiMarketing.list, { data: [campaign({ status: 9 as 3, ...counts })] })
  await openPage(LIST)
  await see('12345')
  await see('1.2345w')
  await tap('推广详情')
  await waitFor(() => expect(stack().at(-1)).toMatchObject({ query: { id: '71' } }))
})

it('offers to begin where there are none, and another try where none came', async () => {
  server.failNext(API.my.aiMarketing.list, { code: 500 })
  await openPage(LIST)
  await tap('重试')
  await tap('去投放')
  expect(stack().at(-1)?.route).toBe('pages/my/aiMarketing/add/video')
})

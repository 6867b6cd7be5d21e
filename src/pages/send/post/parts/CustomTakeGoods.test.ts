import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { server } from '@tests/server'
import CustomTakeGoods from './CustomTakeGoods.vue'

const onChange = vi.fn()
const onChangeSelectGood = vi.fn()
const show = () =>
  mountIn(CustomTakeGoods, { showPublishType: true, isPublish: true, onChange, onChangeSelectGood })

const boxes = () => page().findAllByRole('checkbox')
const ticked = async () => (await boxes()).map((box) => box.getAttribute('aria-checked') === 'true')

async function tick(at: number) {
  await userEvent.click((await boxes())[at]!)
}

beforeEach(async () => {
  await openPage('pages/common/questons/index')
  beSignedIn()
})

it('takes one product at a time, and keeps it while the video is to sell nothing', async () => {
  show()
  await tick(0)
  await tick(1)
  await tap('仅引流')
  expect(page().queryAllByRole('checkbox')).toEqual([])
  await tap('带货')
  expect((await ticked()).slice(0, 3)).toEqual([false, true, false])
  await tick(1)
  expect(onChangeSelectGood.mock.calls).toEqual([[['5002']], [['5003']], [[]]])
  expect(onChange.mock.calls).toEqual([[{ publishType: 2 }], [{ publishType: 1 }]])
})

it('waits for the old tick to go where nothing is said of the accounts', async () => {
  const row = (productId: number, selectFlag = 0) => ({ productId, title: `No ${productId}`, selectFlag })
  server.failNext(API.product.publishMyList, { data: [row(1), row(2), row(3, 1)] })
  show()
  await tick(2)
  await tick(0)
  await tick(1)
  expect(await ticked()).toEqual([true, false, false])
  await tap('No 3')
  expect(routes()).toEqual(['pages/common/questons/index'])
  await tap('No 2')
  await waitFor(() => expect(routes()).toHaveLength(2))
})

it('sorts by the column that was tapped last', async () => {
  const bodies = bodiesAt(API.product.publishMyList)
  show()
  for (const column of ['按销量', '按佣金', '按销量', '按销量', '按销量']) await tap(column)
  await waitFor(() => expect(bodies).toHaveLength(6))
  const paging = { pageNum: 1, pageSize: 10 }
  expect(bodies).toEqual([
    { ...paging, saleSort: 2 },
    { ...paging, saleSort: 1, sortType: 2 },
    { ...paging, saleSort: 1, sortType: 1 },
    { ...paging, saleSort: 2 },
    { ...paging, saleSort: 1, sortType: 2 },
    { ...paging, saleSort: 2 },
  ])
})

it('tells which accounts may sell a product', async () => {
  show()
  await userEvent.click((await page().findAllByText('适用带货账号'))[0]!)
  await see('TikTok橱窗带货')
  page().getByText('美国,英国')
  page().getByText('美妆- 彩妆- 口红')
})

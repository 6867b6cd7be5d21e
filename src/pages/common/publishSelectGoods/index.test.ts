import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { back, open, stack } from '@/platform/pages'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { findMember } from '@dev-server/world'
import { bodiesAt, fill, openPage, page, routes, see, signInAs, tap, toastText, waitFor } from '@tests/app'
import { server } from '@tests/server'

const SELECT = 'pages/common/publishSelectGoods/index'

/** Named by its product. */
const box = (name: RegExp) => page().findByRole('checkbox', { name })
/** Answers whether it is ticked then. */
async function tick(name: RegExp): Promise<boolean> {
  await userEvent.click(await box(name))
  return (await box(name)).getAttribute('aria-checked') === 'true'
}

async function search(text: string) {
  await fill('商品名称/编号', text)
  await userEvent.click(page().getByLabelText('搜索'))
}

beforeEach(async () => {
  signInAs('emma')
  setStorageValue(STORAGE.verifyStatus, 0)
  await openPage('pages/message/index')
  open(SELECT)
})

it('puts one product into the draft, also one that a search has hidden', async () => {
  setStorageValue(STORAGE.post, { cutId: '7' })
  await tap('添加')
  expect(toastText()).toBe('请勾选商品')
  expect(await tick(/lipstick/)).toBe(true)
  expect(await tick(/tumbler/)).toBe(false)

  await search('earbuds')
  expect(await tick(/earbuds/)).toBe(true)
  await search('tumbler')
  await box(/tumbler/)
  page().getByText('选择 1/1')
  await tap('添加')
  expect(getStorageValue(STORAGE.post)).toMatchObject({
    cutId: '7',
    productId: 5004,
    selectProduct: { productId: 5004 },
  })
  await waitFor(() => expect(routes()).toEqual(['pages/message/index']))
})

it('offers only what an account can sell', async () => {
  const BACKPACK = 5030
  findMember(server.world, 'emma')?.selection.add(BACKPACK)
  await search('backpack')
  expect(await tick(/backpack/)).toBe(false)
})

it('sorts by both columns, and marks them while the latest tap sorts', async () => {
  await see(/lipstick/)
  const bodies = bodiesAt(API.product.myList)
  const marked = () =>
    page()
      .queryAllByRole('button', { pressed: true })
      .map((column) => column.textContent.trim())
  await tap('按销量')
  await tap('按佣金')
  expect(marked()).toEqual(['按销量', '按佣金'])
  await tap('按佣金')
  expect(marked()).toEqual([])
  await waitFor(() => expect(bodies).toHaveLength(3))
  expect(bodies.slice(1)).toEqual([
    { pageNum: 1, pageSize: 10, saleSort: 1, profitSort: 1 },
    { pageNum: 1, pageSize: 10, saleSort: 1, profitSort: 2 },
  ])
})

it('starts afresh after a look at a product', async () => {
  expect(await tick(/lipstick/)).toBe(true)
  await tap(/lipstick/)
  await waitFor(() => expect(stack().at(-1)?.query).toEqual({ id: '5002', sp: 'single', flag: '0' }))
  back()
  await see('选择 0/1')
})

import { fireEvent, within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { back, open, stack } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { setStorageValue } from '@/platform/storage'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, holdNext, server } from '@tests/server'

const STORE = 'pages/product/index'
const HOME = 'pages/home/index'
const MESSAGES = 'pages/message/index'

const rows = () => page().queryAllByRole('article')
const box = (name: RegExp) => page().findAllByRole('checkbox', { name })
const tick = async (name: RegExp) => userEvent.click((await box(name))[0]!)
/** Of each row with this name. */
const isTicked = async (name: RegExp) =>
  (await box(name)).map((one) => one.getAttribute('aria-checked') === 'true')
const isMarked = (column: string) => page().getByText(column).getAttribute('aria-pressed') === 'true'

async function search(text: string) {
  if (!page().queryByPlaceholderText('商品名称/编号')) await userEvent.click(page().getByLabelText('搜索'))
  await fill('商品名称/编号', text)
  await userEvent.click(page().getAllByLabelText('搜索').at(-1)!)
}

beforeEach(() => {
  beSignedIn()
  setStorageValue(STORAGE.verifyStatus, 0)
})

describe('selection hall', () => {
  it('adds what was ticked through several searches, from each of its sellers', async () => {
    const bodies = bodiesAt(API.home.addSelectV1)
    await openPage(MESSAGES)
    open(STORE)
    await see('选品大厅')
    await tap('确认添加')
    expect(toastText()).toBe('请勾选商品')

    await tick(/蘑菇/)
    await search('托特包')
    // Two sellers offer it, with one tick for both.
    await tick(/托特包/)
    expect(await isTicked(/托特包/)).toEqual([true, true])
    await search('')
    await tick(/小风扇/)
    await tick(/小风扇/)
    // The member looks into another app.
    setInFront(false)
    setInFront(true)

    server.failNext(API.home.addSelectV1, { code: 500 })
    await tap(/确认添加/)
    await waitFor(() => expect(toastText()).toContain('服务器繁忙'))
    await tap(/确认添加/)
    await tap('返回我的商品库')
    expect(bodies[1]).toEqual({
      selectProducts: [
        { dealerId: 201, productId: 5001 },
        { dealerId: 204, productId: 5010 },
        { dealerId: 207, productId: 5010 },
      ],
    })
    await waitFor(() => expect(routes()).toEqual([MESSAGES, STORE]))
    await see(/蘑菇/)
    expect(stack().at(-1)?.query.tab).toBe('my')
  })

  it.each([{}, { sp: 'msg' }])('leaves out what the member has, opened with %j', async (query) => {
    await openPage(STORE, query)
    await tick(/口红/)
    expect(await isTicked(/口红/)).toEqual([false])
    page().getAllByText('该商品已在通用商品库选过～')
    expect(page().queryByText('该商品不适用您所选的账号～')).toBeNull()
  })

  it('begins with the sellers of the last visit, where the member may choose any', async () => {
    const bodies = bodiesAt(API.product.commonList)
    demo().chosenDealers = '201,x,204'
    await openPage(STORE)
    await see('按销售方')
    await waitFor(() => expect(bodies).toHaveLength(1))
    expect(bodies[0]).toMatchObject({ pageNum: 1, pageSize: 10, dealerIds: [201, 0, 204] })

    server.failNext(API.product.Auth, { data: false })
    await openPage(STORE)
    await waitFor(() => expect(bodies).toHaveLength(2))
    expect(bodies[1]).not.toHaveProperty('dealerIds')
    expect(page().queryByText('按销售方')).toBeNull()
  })

  it('asks again for the right to choose sellers with the list', async () => {
    server.failNext(API.product.Auth, { code: 500 })
    server.failNext(API.product.commonList, { code: 500 })
    await openPage(STORE)
    await tap('重试')
    await see('按销售方')
  })

  it('opens a product with its seller, and keeps the ticks but of what is added there', async () => {
    await openPage(STORE, { sp: 'msg' })
    await tick(/蘑菇/)
    await tick(/小风扇/)
    await userEvent.click(rows()[0]!)
    expect(stack().at(-1)).toEqual({
      route: 'pages/product/detail/index',
      query: { id: '5001', sp: 'msg', flag: '0', isSample: '1', dealerId: '201' },
    })
    await tap('加入选品')
    await tap('确定添加')
    await see('已加入选品')
    back()
    await waitFor(async () => expect(await isTicked(/蘑菇/)).toEqual([false]))
    expect(await isTicked(/小风扇/)).toEqual([true])
    page().getByText('(1)', { exact: false })
  })
})

it('searches and sorts each of its lists anew, and finds the shown one after a reload', async () => {
  const bodies = bodiesAt(API.product.myList)
  await openPage(STORE)
  await see(/蘑菇/)
  await tap('按销量')
  await tap('按佣金')
  expect([isMarked('按销量'), isMarked('按佣金')]).toEqual([true, true])
  await search('蘑菇')
  await tap('我的选品')
  await see(/口红/)
  expect([isMarked('按销量'), isMarked('按佣金')]).toEqual([false, false])
  expect(bodies).toEqual([{ pageNum: 1, pageSize: 10, saleSort: 2, profitSort: 2 }])
  expect(page().queryByRole('checkbox')).toBeNull()

  await openPage(STORE, stack().at(-1)?.query)
  await see(/口红/)
  expect(bodies).toHaveLength(2)
})

it('covers none of the own products', async () => {
  server.failNext(API.product.myList, { data: [{ productId: 5001, title: '蘑菇灯', selectFlag: 1 }] })
  await openPage(STORE, { tab: 'my' })
  await see('蘑菇灯')
  expect(page().queryByText(/^该商品/)).toBeNull()
})

it.each([
  ['a long press with a move', 3, true],
  ['a swipe', 30, false],
])('%s of %s px shows the boxes of my selection: %s', async (_, way, isShown) => {
  await openPage(STORE, { tab: 'my' })
  const row = await see(/口红/)
  fireEvent.touchStart(row, { touches: [{ clientX: 100, clientY: 300 }] })
  fireEvent.touchMove(row, { touches: [{ clientX: 100, clientY: 300 - way }] })
  await new Promise((resolve) => setTimeout(resolve, 600))
  fireEvent.touchEnd(row)
  expect(page().queryAllByRole('checkbox').length > 0).toBe(isShown)
})

it('sends a member without a verified name to verify, or home', async () => {
  setStorageValue(STORAGE.verifyStatus, 1)
  await openPage(STORE)
  await tap('取消')
  expect(routes()).toEqual([HOME])
})

it('offers one product for given videos', async () => {
  const bodies = bodiesAt(API.product.publishProducts)
  await openPage(STORE, { sp: 'video', vIds: '[7,8]' })
  await tick(/口红/)
  await tick(/保温杯/)
  expect(page().getAllByRole('checkbox', { checked: true })).toHaveLength(1)
  expect(bodies).toEqual([expect.objectContaining({ videoIds: [7, 8] })])
})

describe('sellers', () => {
  const confirm = (sheet: string) => userEvent.click(within(page().getByLabelText(sheet)).getByText('确认'))

  const openContract = async () => userEvent.click((await page().findAllByText('待添加'))[0]!)

  it('can be chosen once their contract is signed', async () => {
    await openPage(STORE)
    await tap('按销售方')
    await tick(/花漾美妆/)
    expect(await isTicked(/花漾美妆/)).toEqual([false])

    server.failNext(API.product.dealerDoc, { data: '' })
    await openContract()
    await openContract()
    await see(/合作内容/)
    server.failNext(API.product.signDealer(202), { code: 500 })
    await confirm('签约销售方')
    await waitFor(() => expect(toastText()).toContain('服务器繁忙'))
    expect(demo().contracts.has(202)).toBe(false)
    await confirm('签约销售方')
    await waitFor(() => expect(toastText()).toBe('添加成功'))

    await tick(/花漾美妆/)
    const bodies = bodiesAt(API.product.commonList)
    await confirm('选择销售方')
    await waitFor(() => expect(bodies).toEqual([expect.objectContaining({ dealerIds: [202] })]))
    await waitFor(() => expect(demo().chosenDealers).toBe('202'))
    // Another phone has chosen since.
    demo().chosenDealers = '203'
    await tap('按销售方')
    expect(await isTicked(/青禾生活/)).toEqual([true])
  })

  it('are ticked as they were chosen last, also where that is still on its way', async () => {
    demo().contracts.add(202)
    const release = holdNext(API.product.chooseDealers, 'request')
    await openPage(STORE)
    await tap('按销售方')
    await tick(/花漾美妆/)
    await confirm('选择销售方')
    await waitFor(() => expect(page().queryByText('选择销售方')).toBeNull())
    await tap('按销售方')
    release()
    expect(await isTicked(/花漾美妆/)).toEqual([true])
  })

  it('can be given up after their contract has ended, or they have gone', async () => {
    demo().chosenDealers = '203,999'
    await openPage(STORE)
    await tap('按销售方')
    expect(await isTicked(/青禾生活/)).toEqual([true])
    await tick(/青禾生活/)
    await confirm('选择销售方')
    await waitFor(() => expect(demo().chosenDealers).toBe(''))
    await see(/蘑菇/)
  })
})

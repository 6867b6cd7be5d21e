/*
 * Tests the search and the two ways of adding products on the hot-selling list: one at a time by a
 * product's mark, or several together by ticks. The page is opened before each test and its first
 * ten rows are awaited. The result is read both from the page and from the demo server's
 * selection, so a toast alone doesn't count as success.
 */
import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it } from 'vitest'
import { API } from '@/config/api'
import { stack } from '@/platform/pages'
import { beSignedIn, fill, openPage, page, see, tap, toastText, waitFor } from '@tests/app'
import { reachEnd } from '@tests/intersection'
import { demo, server } from '@tests/server'

const HOT = 'pages/home/HotCommodityList/index'

const titles = () =>
  page()
    .queryAllByRole('article')
    .map((row) => row.querySelector('h3')?.textContent)
const waitForRows = (count: number) => waitFor(() => expect(titles()).toHaveLength(count))
const openMarks = () => page().queryAllByLabelText('确定添加')

/** The ids of the member's own products, in the order in which they were added. */
const own = () => [...demo().selection]

beforeEach(async () => {
  beSignedIn()
  await openPage(HOT)
  await waitForRows(10)
})

describe('hot-selling products', () => {
  it('are found by a keyword, which an empty search drops', async () => {
    const all = titles()
    const search = async (text: string) => {
      await fill('请输入', text)
      await userEvent.click(page().getByLabelText('搜索'))
    }
    await search('耳机')
    await waitFor(() => expect(titles().every((title) => title?.includes('耳机'))).toBe(true))
    await search('没有这个')
    await see('无搜索结果哦～')
    // Clearing the field is followed by another search, which must bring back the full first list
    // in its old order.
    await userEvent.clear(page().getByPlaceholderText('请输入'))
    await userEvent.click(page().getByLabelText('搜索'))
    await waitFor(() => expect(titles()).toEqual(all))
  })

  it('are added one by one, without being opened, and not when the server refuses', async () => {
    const before = own()
    const marks = openMarks().length
    const add = async () => {
      await userEvent.click(openMarks()[0]!)
      await tap('确定添加')
    }
    const tick = () => userEvent.click(page().getAllByRole('checkbox', { checked: false })[0]!)
    // Ticks the first product that is still free and leaves the mode, so that a tick is waiting
    // when products are then added singly.
    await tap('多选')
    await tick()
    await tap('取消')

    server.failNext(API.home.addSelect, { code: 500 })
    await add()
    await waitFor(() => expect(toastText()).toContain('服务器繁忙'))
    // After the refusal the number of open marks is unchanged; after the success it is one lower,
    // and the server has one product more.
    expect(openMarks()).toHaveLength(marks)
    await add()
    await waitFor(() => expect(toastText()).toBe('添加成功'))
    expect(openMarks()).toHaveLength(marks - 1)
    expect(own()).toHaveLength(before.length + 1)
    // A single page on the stack shows that tapping the mark did not open the product.
    expect(stack()).toHaveLength(1)
    // Its tick has nothing left to do.
    await tap('多选')
    await see('添加')
  })

  it('are added together after ticks on several pages, which outlive the mode and a refusal', async () => {
    const before = own()
    const tick = (title: string) => userEvent.click(page().getByRole('checkbox', { name: new RegExp(title) }))
    await tap('多选')
    await tap('添加')
    expect(toastText()).toBe('请勾选商品')
    await tick('复古蘑菇小夜灯')
    const owned = page().getByRole('checkbox', { name: /丝绒雾面口红/ })
    expect(owned.getAttribute('aria-disabled')).toBe('true')
    // This product is disabled, so the click must have no effect. The exact list of ids at the end
    // would show it otherwise.
    await userEvent.click(owned)
    reachEnd()
    await waitForRows(20)
    await tick('晨雾花园女士淡香水')
    await tick('手持折叠小风扇')
    // The second tick takes the first one back. Three titles were ticked, but two ids, 5001 and
    // 5012, are added.
    await tick('手持折叠小风扇')
    await tap('取消')
    await tap('多选')

    server.failNext(API.home.addSelect, { code: 500 })
    await tap('确认添加')
    await waitFor(() => expect(toastText()).toContain('服务器繁忙'))
    expect(own()).toEqual(before)
    // Nothing is ticked again after the refusal, so this succeeds only if the ticks were kept.
    await tap('确认添加')
    await see('多选')
    expect(own()).toEqual([...before, 5001, 5012])
  })
})

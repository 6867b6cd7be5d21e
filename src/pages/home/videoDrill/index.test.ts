import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { clearLoginData } from '@/config/session'
import { open, stack } from '@/platform/pages'
import type { MemberTaskProcess } from '@/types/home'
import { beSignedIn, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { server } from '@tests/server'
import { chooseAccount } from '../parts/drill/chosenAccount'

const ACCOUNTS = 'pages/home/AccountRehearse/index'
const PICK = 'pages/home/videoDrill/index'

beforeEach(() => {
  chooseAccount(undefined)
  beSignedIn()
})

it.each([
  [
    undefined,
    '待演练发布账号',
    ['momo.finds刷搜索', 'cozy.corner.daily刷搜索', 'glow.with.mo刷活跃', 'tiny.gadget.lab刷活跃'],
  ],
  ['2', '待演练发布账号', ['momo.finds刷搜索', 'cozy.corner.daily刷搜索']],
  ['3', '待活跃发布账号', ['glow.with.mo刷活跃', 'tiny.gadget.lab刷活跃']],
])('lists the accounts whose task (%s) is due', async (status, title, expected) => {
  await openPage(ACCOUNTS, { status })
  const rows = await page().findAllByRole('listitem')
  expect(rows.map((row) => row.textContent.trim())).toEqual(expected)
  page().getByText(title)
})

it('asks again for accounts that did not come', async () => {
  server.failNext(API.home.getMemberTaskProcessInfo, { code: 500 })
  await openPage(ACCOUNTS)
  await see('服务器繁忙，请稍后再试')
  await tap('重试')
  expect(await page().findAllByRole('listitem')).toHaveLength(4)
})

it('leads to the accounts as long as none is chosen, and forgets the chosen one with the session', async () => {
  chooseAccount({ shortVideoAccountId: 301 } as MemberTaskProcess)
  clearLoginData()
  await openPage(PICK)
  await waitFor(() => expect(routes()).toEqual([ACCOUNTS]))
})

it('takes an account by way of products from several searches to the phone, and its password nowhere else', async () => {
  await openPage('pages/message/index')
  open(ACCOUNTS)
  const starts = await waitFor(() => page().getAllByText('刷搜索'))
  await userEvent.click(starts[0]!)
  expect(routes()).toEqual(['pages/message/index', PICK])

  await tap('确认添加')
  expect(toastText()).toBe('请选择商品')
  const ticks = await page().findAllByRole('checkbox')
  const titles = [ticks[2]!, ticks[0]!].map((tick) => tick.getAttribute('aria-label'))
  await userEvent.click(ticks[2]!)
  await userEvent.click(ticks[0]!)
  page().getByText('选择 2/10')
  await fill('商品名称/编号', '保温杯')
  await userEvent.click(page().getByLabelText('搜索'))
  await waitFor(() => expect(page().getAllByRole('checkbox')).toHaveLength(1))
  const found = page().getByRole('checkbox', { name: /保温杯/ })
  await userEvent.click(found)
  titles.push(found.getAttribute('aria-label'))
  await tap('确认添加')
  await tap('下一步')

  const { route, query } = stack().at(-1)!
  expect(route).toBe('pages/home/videoDrill/CloudPhone')
  expect(JSON.parse(query.GoodsArr!)).toEqual(titles.map((title) => ({ title })))
  await waitFor(() => expect(document.querySelector('iframe')).not.toBeNull())
  const left = [document.querySelector('iframe')?.src, location.href, JSON.stringify(localStorage)]
  expect(left.join()).not.toContain('dev-only-301')
})

it('keeps each sort in force and shows the one tapped last', async () => {
  chooseAccount({ shortVideoAccountId: 301 } as MemberTaskProcess)
  await openPage(PICK)
  const asked = vi.spyOn(globalThis, 'fetch')
  const icons = () => [...document.querySelectorAll('.sort img')].map((icon) => icon.getAttribute('src'))
  await tap('按销量')
  await tap('按佣金')
  const bodies = await Promise.all(
    asked.mock.calls.map(([, init]) => JSON.parse(init?.body as string) as object),
  )
  expect(bodies).toMatchObject([
    { saleSort: 1, profitSort: 2, pageNum: 1 },
    { saleSort: 1, profitSort: 1, pageNum: 1 },
  ])
  expect(icons()).toEqual(['static/product/sort-default.png', 'static/product/sort-descending.png'])
})

it.each([
  ['pages/home/videoDrill/show', {}],
  ['pages/home/videoDrill/CloudPhone', { GoodsArr: '[' }],
] as const)('leads from a link to %s to the accounts', async (route, query) => {
  await openPage(route, query)
  await waitFor(() => expect(routes()).toEqual([ACCOUNTS]))
})

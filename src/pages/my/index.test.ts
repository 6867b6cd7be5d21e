import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { back, stack } from '@/platform/pages'
import { setStorageValue } from '@/platform/storage'
import { beSignedIn, fill, openPage, page, see, signInAs, tap, waitFor } from '@tests/app'
import { demo, holdNext, server } from '@tests/server'

const MINE = 'pages/my/index'

beforeEach(beSignedIn)

it('shows figures of a period exact to the cent, and never nought for one that did not come', async () => {
  server.failNext(API.my.sales, { code: 500 })
  await openPage(MINE)
  await see('重试')
  expect(page().queryByText(/^(0|￥.*)$/)).toBeNull()

  const rows = [{ duration: '4', saleQuantity: 7, saleAmount: '0.11007', accumulatedProfit: 0.00285 }]
  server.failNext(API.my.sales, { data: rows })
  await tap('重试')
  await waitFor(() => expect(page().getAllByText('￥0.00')).toHaveLength(2))
  await tap('本月')
  await see('7')
  await see('￥1,100.70')
  await see('￥28.50')

  // Chosen while newer figures are on their way.
  server.failNext(API.my.sales, { data: [{ duration: 4, saleQuantity: 8 }] })
  await tap('选择语言')
  back()
  await nextTick()
  page().getByText('本月').click()
  await see('8')
  await nextTick()
  expect(page().getByRole('tab', { selected: true }).textContent).toBe('本月')
})

it('shows a new nickname also to whoever has not waited until it was saved', async () => {
  await openPage(MINE)
  await tap('小莫 Momo')
  await tap('昵称')
  await fill('请输入昵称', '小荷')
  const release = holdNext(API.my.save, 'request')
  await tap('保存')
  back(2)
  await see('选择语言')
  release()
  await see('小荷')
})

it('adds a product once, and opens the one whose picture is tapped', async () => {
  const { selection } = demo()
  selection.clear()
  await openPage(MINE)
  const [add] = await page().findAllByRole('button', { name: '添加' })
  await userEvent.click(add!)
  await waitFor(() => expect(add!.getAttribute('aria-disabled')).toBe('true'))
  await userEvent.click(add!)
  expect(selection.size).toBe(1)
  expect(stack()).toHaveLength(1)
  await userEvent.click(page().getAllByRole('article')[0]!)
  expect(stack().at(-1)?.route).toBe('pages/product/detail/index')
})

it.each([
  ['我的业绩', 'pages/my/wallet/index'],
  ['选品管理', 'pages/product/index'],
  ['内容平台账号管理', 'pages/my/third/index'],
  ['带货订单', 'pages/order/index'],
  ['素材库', 'pages/my/materialLibrary/index'],
  ['AI营销', 'pages/my/aiMarketing/index'],
  ['助力特惠礼包(已购买)', 'pages/common/gift/index'],
  ['选择语言', 'pages/common/language/index'],
  ['存储空间', 'pages/my/cache/index'],
  ['Emma', 'pages/my/profile/index'],
  ['立即开通', 'pages/common/package/index'],
])('leads by "%s" to %s', async (row, route) => {
  signInAs('emma')
  setStorageValue(STORAGE.verifyStatus, 0)
  await openPage(MINE)
  await tap(row)
  await waitFor(() => expect(stack().at(-1)?.route).toBe(route))
})

it('asks a member without a verified name for it before the store opens', async () => {
  await openPage(MINE)
  await tap('选品管理')
  await see('去认证')
  expect(stack()).toHaveLength(1)
})

it.each([
  ['Android', '1', 1],
  ['Android', '2', 0],
  ['iPhone', '1', 0],
])('lets members invite others on %s as type %s: %i', async (agent, userType, rows) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent)
  const { detail } = demo()
  detail.userType = userType
  await openPage(MINE)
  await see(detail.nickName!)
  expect(page().queryAllByText('邀请赚奖励')).toHaveLength(rows)
  if (!rows) return
  await tap('邀请赚奖励')
  expect(stack().at(-1)?.route).toBe('pages/my/invite/index')
})

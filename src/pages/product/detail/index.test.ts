import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it } from 'vitest'
import type { Route } from '@/app/pages'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { open, stack, type QueryInput } from '@/platform/pages'
import { back } from '@/platform/pages/stack'
import { getStorageValue } from '@/platform/storage'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, toastText } from '@tests/app'
import { server } from '@tests/server'

const DETAIL = 'pages/product/detail/index'
const lamp = { id: 5001, dealerId: 201 }

beforeEach(beSignedIn)

const openDetail = async (query: QueryInput) => {
  await openPage(DETAIL, query)
  await see('购买样品')
}

it('offers nothing before the product has come', async () => {
  server.failNext(API.product.detail, { code: 500 })
  await openPage(DETAIL, { ...lamp, sp: 'video' })
  await see('重试')
  for (const button of ['已加入选品', '购买样品', '确认添加']) expect(page().queryByText(button)).toBeNull()
  await tap('重试')
  await see('确认添加')
})

it("tells the server's reason for not showing a product", async () => {
  await openPage(DETAIL, { id: 1 })
  await see('商品已下架')
  expect(page().queryByText('重试')).toBeNull()
})

it('says so when there is no such product', async () => {
  server.failNext(API.product.detail, { data: null })
  await openPage(DETAIL, lamp)
  await see('没有数据哦～')
})

it.each<[string, QueryInput, unknown, boolean]>([
  ['by the store', lamp, '201', true],
  ['by lists elsewhere', { id: 5001, dId: 201 }, '201', true],
  ['without a seller', { id: 5001 }, undefined, false],
])('opened %s it asks for the offer of that seller', async (_, query, dealerId, isShown) => {
  const bodies = bodiesAt(API.product.detail)
  await openDetail(query)
  expect(bodies).toEqual([{ productId: '5001', dealerId }])
  expect(Boolean(page().queryByText('销售方'))).toBe(isShown)
})

it('tells the ways of selling, and the categories where they are limited', async () => {
  await openDetail(lamp)
  page().getByText('支持TikTok橱窗带货-不限账号类目')
  page().getByText('支持主页带货-限账号类目')
  await tap('类目详情')
  await see(/一级类目: *家居/)
})

it('joins the selection once the server has taken it', async () => {
  await openDetail({ id: 5030 })
  server.failNext(API.home.addSelect, { code: 500 })
  await tap('加入选品')
  await tap('确定添加')
  await see('加入选品')
  await tap('加入选品')
  // Also where the product does not come anew after that.
  server.failNext(API.product.detail, { code: 500 })
  await tap('确定添加')
  await see('已加入选品')
})

it('joins the selection under the number that its page was opened with', async () => {
  server.failNext(API.product.detail, { data: { title: '折叠伞', showJoinButton: true } })
  const bodies = bodiesAt(API.home.addSelect)
  await openDetail({ id: 5030 })
  await tap('加入选品')
  await tap('确定添加')
  await see('已加入选品')
  expect(bodies).toEqual([{ productIds: [5030] }])
})

it('takes the chosen variants to the settlement, in the order of their choice', async () => {
  await openDetail(lamp)
  await tap('购买样品')
  await see('颜色分类(3)')
  await tap('确认选择')
  expect(toastText()).toBe('请选择商品规格')
  for (const name of ['鼠尾草绿', '奶油白', '落日橙', '奶油白']) await tap(name)
  await tap('确认选择')
  const { route, query } = stack().at(-1)!
  expect(route).toBe('pages/product/settleAccount/index')
  expect(query).toMatchObject({ productId: '5001', arr: '[50012,50010]' })
})

it('plays the tapped video in the feed of recordings', async () => {
  await openDetail(lamp)
  await tap('第13场 直播回放')
  const { route, query } = stack().at(-1)!
  expect(route).toBe('pages/product/talentShow/videoPlay')
  expect(JSON.parse(query.detail!)).toMatchObject({
    platform: 'live',
    playSet: 1,
    pageNum: 1,
    httpsApi: '/member/video/live/videoList',
    params: { productId: 5001 },
    videoData: [{ shortVideoName: '第13场 直播回放' }],
  })
})

describe('on the way back', () => {
  it.each<[string, Route[], Route[]]>([
    [
      'the nearest store below',
      ['pages/product/index', DETAIL],
      ['pages/message/index', 'pages/product/index'],
    ],
    ['a new store', [], ['pages/message/index', 'pages/product/index']],
  ])('from the hall stands %s', async (_, between) => {
    for (const leave of [() => userEvent.click(page().getByLabelText('返回')), () => void back(1, 'user')]) {
      await openPage('pages/message/index')
      between.forEach((route) => open(route))
      open(DETAIL, { ...lamp, isSample: 1 })
      await see('购买样品')
      await leave()
      expect(routes()).toEqual(['pages/message/index', 'pages/product/index'])
    }
  })

  it.each([
    ['a product for a video is taken along', {}, true],
    ['one that was chosen before is not', { flag: 1 }, false],
  ])('to a publication %s', async (_, flag, isOffered) => {
    await openPage('pages/send/post/index')
    open('pages/common/publishSelectGoods/index')
    open(DETAIL, { ...lamp, sp: 'video', ...flag })
    await see('购买样品')
    expect(Boolean(page().queryByText('确认添加'))).toBe(isOffered)
    if (!isOffered) return
    await tap('确认添加')
    expect(routes()).toEqual(['pages/send/post/index'])
    expect(getStorageValue(STORAGE.post)).toMatchObject({ productId: 5001 })
  })
})

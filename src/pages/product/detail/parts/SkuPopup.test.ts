import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import type { Route } from '@/app/pages'
import { LANMSG } from '@/app/store'
import { STORAGE } from '@/config/storage'
import { open } from '@/platform/pages'
import type { ProductDetail } from '@/types/product'
import { beSignedIn, openPage, page, routes, tap } from '@tests/app'
import { mountIn } from '@tests/component'
import { server } from '@tests/server'
import SkuPopup from './SkuPopup.vue'

const lamp: ProductDetail = { productId: 5001, title: '小夜灯', topImageUrl: ['http://localhost/lamp.webp'] }

beforeEach(beSignedIn)

it.each<[Route, Route]>([
  ['pages/send/post/index', 'pages/send/post/index'],
  ['pages/video/matrix/setTakeGoods/index', 'pages/video/matrix/setTakeGoods/index'],
  ['pages/message/index', 'pages/home/index'],
])('asked for by %s, a product goes into the draft and leads back to %s', async (asking, target) => {
  await openPage('pages/home/index')
  open(asking)
  open('pages/product/index')
  open('pages/product/detail/index')
  await nextTick()
  await mountIn(SkuPopup, { isPost: true }).open({ ...lamp })
  // The page that it leads back to can take the product out of the draft at once.
  const store = vi.spyOn(sessionStorage, 'setItem')
  await tap('确认添加')
  expect(routes().at(-1)).toBe(target)
  const [, draft] = store.mock.calls.find(([key]) => key === STORAGE.post)!
  const selectProduct = { title: '小夜灯', thumb: 'http://localhost/lamp.webp' }
  expect(JSON.parse(draft)).toMatchObject({ productId: 5001, selectProduct })
})

it('shows a product that the member has already like any other', async () => {
  await mountIn(SkuPopup).open({ ...lamp, selectFlag: 1 })
  await page().findByText('小夜灯')
  expect(page().queryByText(LANMSG.components.goodsItemNotSelect)).toBeNull()
})

it('keeps the variants of a product when they cannot be read again, but shows none of another', async () => {
  const popup = mountIn(SkuPopup)
  await popup.open(lamp)
  await page().findByText('颜色分类(3)')
  server.failNext('/member/product/selectCommission', { code: 500 })
  await popup.open(lamp)
  await page().findByText('颜色分类(3)')
  server.failNext('/member/product/selectCommission', { code: 500 })
  await popup.open({ ...lamp, productId: 5002 })
  await page().findByText('颜色分类')
  await tap('重试')
  await page().findByText('颜色分类(3)')
})

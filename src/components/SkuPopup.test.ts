import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { createApp, h, type ComponentPublicInstance } from 'vue'
import type { Route } from '@/app/pages'
import { STORAGE } from '@/config/storage'
import { open } from '@/platform/pages'
import { readValue } from '@/platform/storage'
import type { ProductDetail } from '@/types/product'
import { beSignedIn, openPage, routes } from '../../tests/app'
import { server } from '../../tests/server'
import SkuPopup from './SkuPopup.vue'

type Popup = ComponentPublicInstance & InstanceType<typeof SkuPopup>

const lamp: ProductDetail = { productId: 5001, title: '小夜灯', topImageUrl: ['http://localhost/lamp.webp'] }
const screen = within(document.body)

beforeEach(() => {
  beSignedIn()
  document.querySelector('#place')?.remove()
})

function place() {
  const root = document.body.appendChild(document.createElement('div'))
  root.id = 'place'
  const app = createApp({ render: () => h(SkuPopup, { isPost: true, ref: 'popup' }) })
  return app.mount(root).$refs.popup as Popup
}

it.each<[Route, Route]>([
  ['pages/send/post/index', 'pages/send/post/index'],
  ['pages/video/matrix/setTakeGoods/index', 'pages/video/matrix/setTakeGoods/index'],
  ['pages/message/index', 'pages/home/index'],
])('brings the product back to the page that wants it, over %s to %s', async (asking, target) => {
  await openPage('pages/home/index')
  open(asking)
  open('pages/product/index')
  open('pages/product/detail/index')
  await place().open({ ...lamp })
  await userEvent.click(await screen.findByText('确认添加'))
  expect(routes().at(-1)).toBe(target)
  expect(readValue(STORAGE.post)).toMatchObject({
    productId: 5001,
    selectProduct: { thumb: lamp.topImageUrl?.[0] },
  })
})

it('keeps the variants of a product when they cannot be read again, but shows none of another', async () => {
  const popup = place()
  await popup.open(lamp)
  await screen.findByText('颜色分类(3)')
  for (const [productId, count] of [
    [5001, 3],
    [5002, 0],
  ] as const) {
    server.failNext('/member/product/selectCommission', { code: 500 })
    await popup.open({ ...lamp, productId })
    await screen.findByText(`颜色分类(${count})`)
  }
})

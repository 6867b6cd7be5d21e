import { setPostProduct } from '@/common/js/util'
import { back, stack } from '@/platform/pages'
import type { ProductDetail } from '@/types/product'

/** Pages that send the member to pick a product, and take it from the publish draft. */
const PICKING_PAGES = ['post/index', 'setTakeGoods/index']

/** Puts a product into the publish draft and goes back to the page that sent the member to pick one. */
export function addToPost(product?: ProductDetail): void {
  if (!setPostProduct(product)) return
  const pages = stack()
  const picking = pages.findIndex(({ route }) => PICKING_PAGES.some((end) => route.includes(end)))
  back(pages.length - 1 - Math.max(picking, 0))
}

import { pagesAbove, setPostProduct } from '@/common/js/util'
import { back } from '@/platform/pages'
import type { ProductDetail } from '@/types/product'

/** Pages that send the member to pick a product, and take it from the publish draft. */
const PICKING_PAGES = ['post/index', 'setTakeGoods/index']

/** Puts a product into the publish draft and goes back to the page that sent the member to pick one. */
export function addToPost(product?: ProductDetail): void {
  if (!setPostProduct(product)) return
  back(pagesAbove(PICKING_PAGES))
}

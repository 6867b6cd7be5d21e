/*
 * Opens a product's detail page, passing its id, dealer, title and profit.
 */
import { open } from '@/platform/pages'
import type { ProductItem } from '@/types/product'

export function openProduct({ productId, dealerId, title, profit }: ProductItem): void {
  open('pages/product/detail/index', { id: productId, dId: dealerId, t: title, p: profit })
}

import type { ProductDetail, ProductItem } from './product'

/** The form of a publishing page, kept while a product picker is open; the picker adds the choice. */
export interface PostDraft {
  productId?: number
  selectProduct?: ProductItem | ProductDetail
  [field: string]: unknown
}

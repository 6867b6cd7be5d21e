/** A row of every product list. Prices and commissions are texts led by their currency sign. */
export interface ProductItem {
  productId: number
  /** The seller whose offer the row is. */
  dealerId: number
  title: string
  imageUrl?: string
  /** The number that members search for and copy. */
  productCode?: string
  minRetailPrice?: string
  maxRetailPrice?: string
  minProfit?: string
  maxProfit?: string
  profit?: number
  /** 1: already in the member's own selection. */
  selectFlag?: number
  accumulatedSalesNum?: number
}

/** What a member enters on a platform to sell a product there. */
export interface MountedProduct {
  productName?: string
  shopName?: string
  url?: string
}

export interface ProductDetail {
  productId: number
  title: string
  topImageUrl?: string[]
  /** Asked for with an account: the product as it is mounted there. */
  publishProduct?: MountedProduct
  minRetailPrice?: string
  maxRetailPrice?: string
  minProfit?: string
  maxProfit?: string
  selectFlag?: number
}

export interface ProductSku {
  imageUrl?: string
  /** Colour, size and the like. */
  skuDesc?: string
  /** Stands before both amounts. */
  retailPriceSymbol?: string
  marketPrice?: number
  profit?: number
}

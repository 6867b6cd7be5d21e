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
  /** An account of the member may sell it. */
  containsAccount?: boolean
  accumulatedSalesNum?: number
}

/** What a member enters on a platform to sell a product there. */
export interface MountedProduct {
  productName?: string
  shopName?: string
  url?: string
}

/** "1": through a link to a shop of its own, "2": in the showcase of TikTok. */
export const SalesMode = { link: '1', showcase: '2' } as const

export interface ProductCategory {
  productCategoryOne: string
  productCategoryTwo: string
  productCategoryThree: string
}

/** One way in which a product may be sold. */
export interface SalesModeEntry {
  categoryType: string
  /** The countries of the showcase. */
  sites?: string[]
  /** The categories of goods that an account of this way has to sell; none where it may sell any. */
  productCategorys?: ProductCategory[]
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
  productCategoryList?: SalesModeEntry[]
  /** Shown one below the other. */
  detailsImageUrl?: string[]
  productParameterInfoVOList?: { paramName: string; paramValue: string }[]
  saleShopInfos?: SaleShop[]
  /** The product is not in the member's selection yet. */
  showJoinButton?: boolean
}

/** A seller of a product, with the shops that carry it. */
export interface SaleShop {
  dealerName: string
  shopName: string[]
}

/** One variant of a product as a sample that the member can buy. */
export interface SkuDetail {
  skuId: number
  skuDesc: string
  /** Of one piece. */
  marketPrice: number
  /** Its sign. */
  currency?: string
  imageUrl?: string
}

/** Somebody whose products members sell. */
export interface DealerItem {
  dealerId: number
  nickName: string
  /** Takes part in contracts: only with one can the member choose this seller. */
  isIntegerDealer: boolean
  signed: boolean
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

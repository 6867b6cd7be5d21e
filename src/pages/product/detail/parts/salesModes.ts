import { LANMSG } from '@/app/store'
import { SalesMode, type SalesModeEntry } from '@/types/product'

/** What a way of selling is called; nothing for one that this app does not know. */
export function getCategory({ categoryType, productCategorys }: SalesModeEntry): string {
  const isLimited = Boolean(productCategorys?.length)
  const { SiteSalestLimCat, SiteSalesUnlimiCategories } = LANMSG.product
  const { TikTokSalesLimitedCategories, TikTokSalesUnlimitedCategories } = LANMSG.product
  if (categoryType === SalesMode.link) return isLimited ? SiteSalestLimCat : SiteSalesUnlimiCategories
  if (categoryType !== SalesMode.showcase) return ''
  return isLimited ? TikTokSalesLimitedCategories : TikTokSalesUnlimitedCategories
}

import { getFirstStr, getLastStr, sumText } from '@/common/js/util'
import type { SkuDetail } from '@/types/product'

/** The chosen variants in the order of their choice; those that are no longer offered are left out. */
export const chosenSkus = (ids: number[], skus: SkuDetail[]): SkuDetail[] =>
  ids.flatMap((id) => skus.find(({ skuId }) => skuId === id) ?? [])

/** What one piece of each costs, as the payment page takes it. */
export const moneyOf = (skus: SkuDetail[]): string => sumText(skus.map(({ marketPrice }) => marketPrice))

/** The phone number on a screen that others may see. */
export const maskedPhone = (phone: string): string =>
  phone.length > 6 ? getFirstStr(phone) + '*'.repeat(phone.length - 6) + getLastStr(phone, 3) : phone

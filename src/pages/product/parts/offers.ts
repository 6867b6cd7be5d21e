import { shallowRef, watch, type Ref } from 'vue'
import type { ProductItem } from '@/types/product'

/** A product as one seller offers it. */
type Offer = Pick<ProductItem, 'productId' | 'dealerId'> & { disabled?: boolean }

export const offerKey = ({ productId, dealerId }: Offer) => `${productId}/${dealerId}`

/** What is the member's already cannot be ticked. */
export const withTaken = (rows: ProductItem[]) =>
  rows.map((row) => ({ ...row, disabled: Boolean(row.selectFlag) }))

/**
 * The offers of the ticked products, in the order of their ticks, also while a search hides them. All sellers whose row
 * of a product showed its tick are among them.
 */
export function useTickedOffers(productIds: Ref<string[]>, listed: () => Offer[]) {
  const offers = shallowRef<Offer[]>([])
  watch([productIds, listed], ([ids, rows]) => {
    const known = new Map([...offers.value, ...rows].map((offer) => [offerKey(offer), offer]))
    offers.value = ids.flatMap((id) => [...known.values()].filter((offer) => String(offer.productId) === id))
  })
  // The member may have added one on its own page since.
  watch(listed, (rows) => {
    productIds.value = productIds.value.filter((id) => {
      const shown = rows.filter(({ productId }) => String(productId) === id)
      return !shown.length || shown.some(({ disabled }) => !disabled)
    })
  })
  return offers
}

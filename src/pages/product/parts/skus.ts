import { API } from '@/config/api'
import { encoded, type Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { SkuDetail } from '@/types/product'

/** The variants of a product as samples with their prices; the whole reply, as `useLoaded` and its kin take it. */
export async function loadSkus(productId: Segment, options?: CallOptions) {
  const path = `${API.product.dealerSelectionDetail}/${encoded(productId)}`
  const reply = await SERVICE.GETREQUEST<{ skuDetailVOList?: SkuDetail[] }>(path, {}, options)
  return reply && { ...reply, data: reply.data?.skuDetailVOList }
}

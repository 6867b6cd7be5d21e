import { ref } from 'vue'
import { inPlace } from '@/common/js/loaded'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'

/** The ids of the sellers whose products the member chose to see last; nothing when no answer came. */
export async function loadLastSellers(options?: CallOptions): Promise<number[] | undefined> {
  const reply = await SERVICE.POSTREQUEST<string | number>(API.product.dealerHistory, {}, options)
  if (reply?.code !== 0) return
  // A single one can come as a number.
  const ids = String(reply.data ?? '')
  return ids ? ids.split(',').map((id) => parseInt(id) || 0) : []
}

/** Narrows the hall to the products of chosen sellers, for members who may choose. */
export function useSellerFilter() {
  const isAuth = ref<boolean>()
  const selectedIds = ref<number[]>()

  async function loadAuth() {
    const reply = await SERVICE.GETREQUEST<boolean>(API.product.Auth, {}, inPlace(false))
    if (reply?.code === 0) isAuth.value = reply.data === true
  }

  async function loadIds() {
    const last = await loadLastSellers(inPlace(false))
    selectedIds.value ??= last
  }

  return {
    isAuth,
    selectedIds,
    /** For the list of the hall. What has not come yet is asked for with each first page, and never between pages. */
    async fields(pageNum: number): Promise<object> {
      if (pageNum === 1) await Promise.all([isAuth.value ?? loadAuth(), selectedIds.value ?? loadIds()])
      return isAuth.value ? { dealerIds: selectedIds.value ?? [] } : {}
    },
    /** The next opening of the store begins with this choice. */
    choose(dealerIds: number[]): void {
      selectedIds.value = dealerIds
      void SERVICE.GETREQUEST(
        API.product.chooseDealers,
        { dealerId: dealerIds.join() },
        { showLoading: false, isChange: true },
      )
    },
  }
}

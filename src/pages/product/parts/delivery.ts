import { useLoaded } from '@/common/js/loaded'
import { loadCountries, loadRegionNames } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { AreaInfo, DeliveryAddress } from '@/types/area'
import type { ReplyEnvelope } from '@/types/reply'

export interface Delivery {
  /** Members have one; missing until it is saved. */
  address?: DeliveryAddress
  /** Missing where it did not come. */
  country?: AreaInfo
  /** Country, province, city and district in words. */
  regions: string[]
}

export async function loadDelivery(options: CallOptions): Promise<ReplyEnvelope<Delivery> | undefined> {
  const [reply, countries] = await Promise.all([
    SERVICE.POSTREQUEST<DeliveryAddress[]>(API.product.addressList, {}, options),
    loadCountries(options),
  ])
  const address = reply?.data?.[0]
  const country = countries?.data?.[0]
  if (reply?.code !== 0) return reply && { ...reply, data: undefined }
  const regions = address ? await loadRegionNames(address, options) : []
  if (!regions) return
  return {
    ...reply,
    data: { address, country, regions: [country?.name ?? '', ...regions].filter(Boolean) },
  }
}

/** Where the member's samples go. */
export const useDelivery = () => useLoaded<Delivery>({ regions: [] }, loadDelivery)

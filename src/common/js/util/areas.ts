import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { AreaInfo, DeliveryAddress } from '@/types/area'
import { dataOf } from './replies'

/** The regions of delivery addresses are those of the first one. */
export function loadCountries(options?: CallOptions) {
  return SERVICE.POSTREQUEST<AreaInfo[]>(API.common.getAllCommonAreaInfo, {}, options)
}

/** A province, a city or a district. */
function askRegion(id: number | string, options?: CallOptions) {
  return SERVICE.GETREQUEST<AreaInfo>(API.common.getCommonAreaInfoById, { code: '', id: Number(id) }, options)
}

/** Nothing where it is not found. */
export const loadRegionName = (id: number | string, options?: CallOptions) =>
  dataOf(askRegion(id, options), (area) => area?.name)

/**
 * The names of an address's regions, the province first; those that are not set or not found are left out. Nothing when an
 * answer was lost: without them an address looks like another.
 */
export async function loadRegionNames(
  { state, city, district }: Pick<DeliveryAddress, 'state' | 'city' | 'district'>,
  options?: CallOptions,
): Promise<string[] | undefined> {
  const ids = [state, city, district].filter((id) => !!id)
  const replies = await Promise.all(ids.map((id) => askRegion(id!, options)))
  if (replies.every((reply) => reply)) return replies.flatMap((reply) => reply?.data?.name || [])
}

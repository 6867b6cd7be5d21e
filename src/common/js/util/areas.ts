import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { AreaInfo, DeliveryAddress } from '@/types/area'
import { dataOf } from './replies'

/** The regions of delivery addresses are those of the first one. */
export function loadCountries(options?: CallOptions) {
  return SERVICE.POSTREQUEST<AreaInfo[]>(API.common.getAllCommonAreaInfo, {}, options)
}

/** Of a province, a city or a district; nothing where it is not found. */
export function loadRegionName(id: number | string, options?: CallOptions): Promise<string | undefined> {
  return dataOf(
    SERVICE.GETREQUEST<AreaInfo>(API.common.getCommonAreaInfoById, { code: '', id: Number(id) }, options),
    (area) => area?.name,
  )
}

/** The names of an address's regions, the province first; those that are not set or not found are left out. */
export async function loadRegionNames(
  { state, city, district }: Pick<DeliveryAddress, 'state' | 'city' | 'district'>,
  options?: CallOptions,
): Promise<string[]> {
  const names = [state, city, district].map((id) => (id ? loadRegionName(id, options) : undefined))
  return (await Promise.all(names)).filter((name): name is string => !!name)
}

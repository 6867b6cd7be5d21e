import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { AreaInfo, DeliveryAddress } from '@/types/area'
import { dataOf } from './replies'

/** The regions of delivery addresses are those of the first country. */
export function loadCountry(options?: CallOptions): Promise<AreaInfo | undefined> {
  return dataOf(
    SERVICE.POSTREQUEST<AreaInfo[]>(API.common.getAllCommonAreaInfo, {}, options),
    (countries) => countries?.[0],
  )
}

/** The names of an address's regions, the province first; those that are not set or not found are left out. */
export async function loadRegionNames(
  { state, city, district }: Pick<DeliveryAddress, 'state' | 'city' | 'district'>,
  options?: CallOptions,
): Promise<string[]> {
  const nameOf = async (id?: number | string) =>
    id &&
    dataOf(
      SERVICE.GETREQUEST<AreaInfo>(API.common.getCommonAreaInfoById, { code: '', id }, options),
      (area) => area?.name,
    )
  const names = await Promise.all([state, city, district].map(nameOf))
  return names.filter((name) => typeof name === 'string' && name !== '') as string[]
}

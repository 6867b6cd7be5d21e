import type { CallOptions } from '@/config/service/reply'
import type { AreaInfo, DeliveryAddress, Place } from '@/types/area'
import type { ReplyEnvelope } from '@/types/reply'
import { loadDelivery, type Delivery } from '../parts/delivery'

/** The delivery address as its form has it. */
export interface AddressForm extends Pick<DeliveryAddress, 'id' | 'receiverName' | 'receiverPhone'> {
  country: AreaInfo
  province?: number
  place: Place
}

const numberOf = (region?: number | string) => (region ? Number(region) : undefined)

function formOf({ address, regions }: Delivery, country: AreaInfo): AddressForm {
  const { id, receiverName = '', receiverPhone = '', address: street = '' } = address ?? {}
  const { state, city, district, province } = address ?? {}
  return {
    id,
    receiverName,
    receiverPhone,
    country,
    province: numberOf(province),
    place: {
      state: numberOf(state),
      city: numberOf(city),
      district: numberOf(district),
      address: street,
      line: regions.join(),
    },
  }
}

/** What is stored, or an empty form for a member without an address. Its regions are those of the country. */
export async function loadForm(options: CallOptions): Promise<ReplyEnvelope<AddressForm> | undefined> {
  const reply = await loadDelivery(options)
  if (!reply?.data) return reply && { ...reply, data: undefined }
  const { country } = reply.data
  return country ? { ...reply, data: formOf(reply.data, country) } : { code: 500 }
}

/** As the server takes it. */
export const addressOf = ({ country, place, ...receiver }: AddressForm): DeliveryAddress => {
  const { state, city, district, address } = place
  return { ...receiver, country: country.id, state, city, district, address }
}

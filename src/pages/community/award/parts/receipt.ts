import { LANMSG } from '@/app/store'
import { joinTexts, loadCountries, loadRegionNames, pleaseSelect } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { AreaInfo, Place } from '@/types/area'
import { AwardType, type PrizeReceipt } from '@/types/community'
import type { ReplyEnvelope } from '@/types/reply'

type Own = Pick<PrizeReceipt, 'activityId' | 'activityMemberId' | 'awardType'>

/** A receipt as its form has it. */
export interface ReceiptForm extends Pick<PrizeReceipt, 'receiveName' | 'receivePhone' | 'remark'> {
  /** What the member has said before. */
  given: Partial<PrizeReceipt>
  /** For a prize sent by post. */
  country?: AreaInfo
  place: Place
}

export const isByPost = ({ awardType }: Pick<PrizeReceipt, 'awardType'>) =>
  Number(awardType) === AwardType.post

const loadGiven = ({ activityId }: Own, options: CallOptions) =>
  SERVICE.POSTREQUEST<Partial<PrizeReceipt>>(API.community.receivePrizeMember, { activityId }, options)

/** What the form begins with: the country for a new address, else what the member has said before. */
export async function loadForm(
  own: Own,
  isEdit: boolean,
  options: CallOptions,
): Promise<ReplyEnvelope<ReceiptForm> | undefined> {
  const countries = isByPost(own) ? await loadCountries(options) : { code: 0 }
  if (countries?.code !== 0) return countries && { ...countries, data: undefined }
  const reply = isEdit ? await loadGiven(own, options) : { code: 0 }
  if (reply?.code !== 0) return reply && { ...reply, data: undefined }
  const given = reply.data ?? {}
  const regions = isByPost(own) && given.receiveName ? await loadRegionNames(given, options) : []
  if (!regions) return
  const country = countries.data?.[0]
  const { receiveName, receivePhone, remark, state, city, district, address = '' } = given
  const line = [country?.name, ...regions].filter(Boolean).join()
  const place = { state, city, district, address, line }
  return { code: 0, data: { receiveName, receivePhone, remark, given, country, place } }
}

/** As the server takes it. */
export function receiptOf({ given, country, place, ...said }: ReceiptForm, own: Own): PrizeReceipt {
  const { state, city, district, address } = place
  const where = isByPost(own) && { country: given.country ?? country?.id, state, city, district, address }
  return { ...given, ...own, ...said, ...where }
}

/** Says what a receipt still lacks, one thing at a time. */
export function missingIn(receipt: PrizeReceipt): string | undefined {
  const { receiveName, receivePhone, remark, state, address } = receipt
  const { acceptNamePlh, contactPlh, note, addressPlh, detailAddress } = LANMSG.community
  const enter = (label: string) => joinTexts(LANMSG.plsEnter, label)
  if (!receiveName) return acceptNamePlh
  if (!receivePhone) return contactPlh
  if (!remark) return enter(note)
  if (!isByPost(receipt)) return undefined
  // Some provinces have no cities, some cities no districts.
  if (!state) return pleaseSelect(addressPlh)
  return address ? undefined : enter(detailAddress)
}

import { LANMSG } from '@/app/store'
import { joinTexts, pleaseSelect } from '@/common/js/util'
import { AwardType, type PrizeReceipt } from '@/types/community'

export const isByPost = ({ awardType }: Pick<PrizeReceipt, 'awardType'>) =>
  Number(awardType) === AwardType.post

/** Says what a receipt still lacks, one thing at a time. */
export function missingIn(receipt: PrizeReceipt): string | undefined {
  const { receiveName, receivePhone, remark, state, city, district, address } = receipt
  const { acceptNamePlh, contactPlh, note, addressPlh, detailAddress } = LANMSG.community
  const enter = (label: string) => joinTexts(LANMSG.plsEnter, label)
  if (!receiveName) return acceptNamePlh
  if (!receivePhone) return contactPlh
  if (!remark) return enter(note)
  if (!isByPost(receipt)) return undefined
  if (!state || !city || !district) return pleaseSelect(addressPlh)
  return address ? undefined : enter(detailAddress)
}

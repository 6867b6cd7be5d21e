import { readDate } from '@/common/js/util'
import type { MemberSale } from '@/types/member'

/** Whether the gift pack may be offered now. The server writes its marks as texts. */
export function showGiftBox({ buySalePack, viewTips, nextViewTime }: MemberSale): boolean {
  if (buySalePack === '0' || viewTips === '2') return false
  if (viewTips !== '1' || !nextViewTime) return true
  const next = readDate(nextViewTime)
  return next !== undefined && next.getTime() <= Date.now()
}

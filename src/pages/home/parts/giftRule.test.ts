import { expect, it } from 'vitest'
import { FormatDate } from '@/common/js/util'
import type { MemberSale } from '@/types/member'
import { showGiftBox } from './giftRule'

const HOUR = 3_600_000
const inHours = (hours: number) => FormatDate(Date.now() + hours * HOUR)

it.each<[MemberSale, boolean]>([
  [{}, true],
  [{ buySalePack: '1', viewTips: '0' }, true],
  [{ buySalePack: '0' }, false],
  [{ buySalePack: 0 as unknown as string }, true],
  [{ viewTips: '2' }, false],
  [{ viewTips: '1' }, true],
  [{ viewTips: '1', nextViewTime: inHours(1) }, false],
  [{ viewTips: '1', nextViewTime: inHours(-1) }, true],
  [{ viewTips: '0', nextViewTime: inHours(1) }, true],
])('offers the gift pack to a member with %o: %s', (sale, offered) => {
  expect(showGiftBox(sale)).toBe(offered)
})

import type { ChargeOption, ChargeRate } from '../../src/types/charge'
import type { GiftPackInfo } from '../../src/types/gift'
import type { VipPackage } from '../../src/types/vip'
import type { Text } from './text'

export interface DevPackage extends Omit<VipPackage, 'uid' | 'chargeMemberName'> {
  name: Text
  /** The period's own name, by which the app picks a member's badge. */
  vipName: string
  days: number
}

export const PACKAGES: DevPackage[] = [
  {
    id: 1,
    name: { zh: '连续包月', en: 'Monthly plan' },
    vipName: '月会员',
    days: 30,
    isRecommend: 1,
    feeConfig: { autoEnewal: 1, price: 30, firstPrice: 19.9 },
  },
  {
    id: 2,
    name: { zh: '月度会员', en: 'One month' },
    vipName: '月会员',
    days: 30,
    feeConfig: { autoEnewal: 0, price: 36, firstPrice: 36 },
  },
  {
    id: 3,
    name: { zh: '季度会员', en: 'Three months' },
    vipName: '季度会员',
    days: 90,
    feeConfig: { autoEnewal: 0, price: 88, firstPrice: 88 },
  },
  {
    id: 4,
    name: { zh: '年度会员', en: 'One year' },
    vipName: '年会员',
    days: 365,
    feeConfig: { autoEnewal: 0, price: 298, firstPrice: 298 },
  },
]

export const CHARGE_OPTIONS: ChargeOption[] = [
  { id: 1, balanceCount: 600, buyPrice: 6 },
  { id: 2, balanceCount: 3000, buyPrice: 30 },
  { id: 3, balanceCount: 6800, buyPrice: 68 },
  { id: 4, balanceCount: 12800, buyPrice: 128 },
  { id: 5, balanceCount: 32800, buyPrice: 328 },
  { id: 6, balanceCount: 64800, buyPrice: 648 },
]

export const CHARGE_RATE: ChargeRate = { second: 100 }

export const GIFT_PACK = {
  memberSalesPackId: 1,
  packPrice: 199,
  aiPeopleNum: 2,
  memberSalesPackPeopleList: [{ peopleId: 11 }, { peopleId: 12 }, { peopleId: 13 }],
  aiTimbreLangNum: 8,
  cutVideoLangNum: 30,
  noPeopleVideoLangNum: 20,
  videoLangNum: 10,
  platformAccountNum: 3,
} satisfies GiftPackInfo

import type { LoginMember, MemberDetail } from '../../src/types/member'
import type { WalletBalance } from '../../src/types/order'
import type { VipInfo } from '../../src/types/vip'
import { walletOf } from '../ledger'
import { demoAddresses } from './areas'
import { demoHoldings, noHoldings, type Holdings } from './holdings'

export interface DevMember extends Holdings {
  id: string
  userName: string
  password: string
  login: Omit<LoginMember, 'token' | 'memberId'>
  /** As its last call has told it. */
  phoneLanguage?: string
  detail: MemberDetail
  wallet: Required<WalletBalance>
  /** Lets newcomers in, who then count as invited. */
  referralCode?: string
  vip: VipInfo
  /** The membership renews itself. */
  renews: boolean
  /** The last face check that was applied for; 0 until the member has passed or failed it. */
  face?: { id: string; result: number }
}

export const DEMO_SIGN_IN = { userName: 'demo', password: 'quvimora1', phone: '13800138000' }

export const VERIFIED_SIGN_IN = { userName: 'emma', password: DEMO_SIGN_IN.password }

/** The identities under which the providers know the demo member. */
export const DEMO_IDENTITY = { wechat: 'wechat-demo', google: 'google-demo' }

/** The demo member's; nobody else has one. */
export const REFERRAL_CODE = 'QUVI88'

export function demoMember(base: string): DevMember {
  const member = newMember('1001', {
    userName: DEMO_SIGN_IN.userName,
    password: DEMO_SIGN_IN.password,
    phonenumber: DEMO_SIGN_IN.phone,
    email: 'demo@quvimora.example',
    nickName: '小莫 Momo',
  })
  member.detail.avatar = `${base}/media/avatars/momo.webp`
  member.referralCode = REFERRAL_CODE
  member.detail.wechatAuth = { id: DEMO_IDENTITY.wechat, nickName: '小莫' }
  member.detail.googleAuth = { id: DEMO_IDENTITY.google, nickName: 'Momo' }
  return Object.assign(member, demoHoldings(base, member.id))
}

/** Reads English, is verified, has a delivery address, and has done with the novice guide and the gift pack. */
export function englishMember(base: string): DevMember {
  const member = newMember('1000', { ...VERIFIED_SIGN_IN, nickName: 'Emma' })
  Object.assign(member.login, { lang: 'en', loginFlag: '0', verifyStatus: 0 })
  Object.assign(member.detail, { buySalePack: '0', avatar: `${base}/media/avatars/emma.webp` })
  return Object.assign(member, demoHoldings(base, member.id), { addresses: demoAddresses() })
}

export function newMember(
  id: string,
  {
    userName = '',
    password = '',
    phonenumber = '',
    email = '',
    nickName = `Quvimora ${id}`,
  }: { userName?: string; password?: string; phonenumber?: string; email?: string; nickName?: string },
): DevMember {
  const member = {
    ...noHoldings(),
    id,
    userName,
    password,
    login: { userType: '1', loginFlag: '1', phonenumber, verifyStatus: 1 },
    detail: {
      nickName,
      userName,
      userType: '1',
      phonenumber,
      email,
      buySalePack: '1',
      viewTips: '0',
      orderCoinTips: 0,
    },
    vip: { vipMember: 1 },
    renews: false,
  }
  return Object.assign(member, { wallet: walletOf(member) })
}

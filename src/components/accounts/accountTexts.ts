import { textAt } from '@/app/messages'
import { LANMSG } from '@/app/store'
import {
  AccountMaster,
  AccountStatus,
  AccountType,
  AccountTypeClass,
  type ShortVideoAccount,
} from '@/types/thirdAccount'

export const accountName = ({ displayName, nickName }: ShortVideoAccount) => displayName || nickName || ''

/** What the tag of an account's role says: a master on TikTok is told by what it may sell. */
export function roleText(account: ShortVideoAccount): string {
  const { isMaster, platform } = account
  if (isMaster === AccountMaster.master && platform.toLowerCase() === 'tiktok') return kindText(account)
  return textAt(LANMSG, `comAccountMaster${isMaster}`)
}

function kindText({ accountTypeClass, saleGoodsAuth, saleOwnAuth }: ShortVideoAccount): string {
  if (accountTypeClass === AccountTypeClass.official) return '官方号'
  if (accountTypeClass === AccountTypeClass.channel) return '渠道号'
  if (saleGoodsAuth === 1)
    return saleOwnAuth === 1 ? '橱窗带货' : LANMSG.saleGoodsAuth1 + LANMSG.saleGoodsAuth
  if (saleGoodsAuth === 2 && saleOwnAuth === 1) return '主页链接带货'
  return saleGoodsAuth === 2 && saleOwnAuth === 2 ? '仅引流' : ''
}

/** The same for rows with little room, where every platform has it. */
export function sellingText({
  accountType,
  accountStatus,
  saleGoodsAuth: goods,
  saleOwnAuth: own,
}: ShortVideoAccount): string {
  if (accountType === AccountType.provided && accountStatus !== AccountStatus.active) return ''
  const { saleGoodsAuth, saleGoodsAuth1, saleGoodsAuth2, saleGoodsNoAuth } = LANMSG
  const ways = [goods === 1 && saleGoodsAuth1, own === 1 && saleGoodsAuth2].filter(Boolean).join('/')
  if (goods === 1 || (goods === 2 && own === 1)) return `- (${ways}${saleGoodsAuth})`
  return goods === 2 && own === 2 ? `- (${saleGoodsNoAuth})` : ''
}

/** A warning about the cloud phone that the account runs on. */
export function cloudPhoneText({ cloudPhoneExpireStatus }: ShortVideoAccount): string {
  const text = textAt(LANMSG.my, `thirdListhCloudPhoneExp${cloudPhoneExpireStatus}`)
  return text && `- ${text}`
}

/** Nothing for an account that works. */
export const statusText = ({ accountStatus }: ShortVideoAccount) =>
  accountStatus === AccountStatus.inactive || accountStatus === AccountStatus.activating
    ? LANMSG.my[`thirdListAccountStatus${accountStatus}`]
    : ''

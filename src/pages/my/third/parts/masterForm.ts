import { LANMSG } from '@/app/store'
import { pleaseSelect } from '@/common/js/util'
import type { AccountPurchase } from '@/types/order'
import { AccountMaster, type AccountSite, type ShortVideoAccount } from '@/types/thirdAccount'

/** The role of an account, or of accounts to apply for. All values are texts, as fields and pickers have them. */
export interface MasterForm {
  isMaster: '' | '0' | '1'
  /** The `AiLanguage` that a master speaks. */
  lastLanguage: string
  /** Whom a follower follows. */
  masterId: string
  siteCode: string
  /** How many accounts to apply for. */
  num: string
}

export const newMasterForm = (): MasterForm => ({
  isMaster: AccountMaster.master,
  lastLanguage: '',
  masterId: '',
  siteCode: '',
  num: '1',
})

/** An account without a role begins as a master. */
export function masterFormOf({
  isMaster,
  lastLanguage,
  masterId,
  siteCode = '',
}: Partial<ShortVideoAccount>): MasterForm {
  const isFollower = isMaster === AccountMaster.follower
  return {
    ...newMasterForm(),
    isMaster: isFollower ? AccountMaster.follower : AccountMaster.master,
    lastLanguage: isFollower ? '' : String(lastLanguage ?? ''),
    masterId: isFollower ? String(masterId ?? '') : '',
    siteCode,
  }
}

/** What the member has still to say. `isNew`: of accounts that do not exist yet. */
export function missingOf(
  { isMaster, lastLanguage, masterId, siteCode, num }: MasterForm,
  isNew: boolean,
): string | undefined {
  const { my } = LANMSG
  if (!isMaster) return pleaseSelect(my.thirdDetailAccount)
  if (isMaster === AccountMaster.master && !lastLanguage) return pleaseSelect(my.thirdDetailMasterDefaultLan)
  if (isMaster === AccountMaster.follower && !masterId) return pleaseSelect(my.thirdDetailMasterFollow)
  if (isNew && !/^[1-9]\d*$/.test(num)) return my.chargeTips4
  if (isNew && isMaster === AccountMaster.master && !siteCode) return '请选择国家'
}

export type MasterChoice = Omit<AccountPurchase, 'platform'>

/** A complete form as orders and accounts take it: a new follower does business where its master does. */
export function choiceOf(
  form: MasterForm,
  masters: ShortVideoAccount[] = [],
  sites: AccountSite[] = [],
): MasterChoice {
  const isMaster = form.isMaster === AccountMaster.follower ? AccountMaster.follower : AccountMaster.master
  const master = masters.find(({ id }) => String(id) === form.masterId)
  const siteCode = master ? (master.siteCode ?? '') : form.siteCode
  const site = sites.find((one) => one.siteCode === siteCode)
  return {
    ...form,
    isMaster,
    num: Number(form.num),
    masterNickName: master?.nickName,
    siteCode,
    siteName: master?.siteName || site?.siteName || '',
    childAccountIdList: [],
  }
}

/** Where an account does business as a follower: where it always has, or else where its master does. */
const followerSite = (account: Partial<ShortVideoAccount>, choice: MasterChoice) => {
  const { siteCode, siteName } = account.siteCode ? account : choice
  return { siteCode, siteName }
}

/** What the server takes for an account: its whole record, without the fields of the other role. */
export function roleBody(account: Partial<ShortVideoAccount>, choice: MasterChoice): object {
  const { isMaster, lastLanguage, masterId } = choice
  return isMaster === AccountMaster.master
    ? { ...account, isMaster, lastLanguage, masterId: undefined, siteCode: undefined }
    : {
        ...account,
        isMaster,
        masterId,
        ...followerSite(account, choice),
        lastLanguage: undefined,
        childAccountIdList: undefined,
      }
}

/** The profile of a new account as the server takes it, together with the role that was chosen for it. */
export function profileWithRole(account: ShortVideoAccount, role?: MasterChoice): object {
  const isFollower = role?.isMaster === AccountMaster.follower
  const all = { ...account, ...role, ...(isFollower && followerSite(account, role)) }
  return { ...all, masterId: all.masterId || null }
}

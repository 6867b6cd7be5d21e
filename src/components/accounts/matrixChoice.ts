import type { OrderAccountGroup } from '@/types/order'
import type { MatrixAccount, PlatformAccountGroup } from '@/types/matrix'
import { CloudPhoneExpireStatus } from '@/types/thirdAccount'

/** How many of a platform's accounts are chosen. */
export const SelectStatus = { none: '0', some: '1', all: '2' } as const
export type SelectStatus = (typeof SelectStatus)[keyof typeof SelectStatus]

export interface PlatformTab {
  dictLabel: string
  selectStatus: SelectStatus
}

export const isChosen = ({ choose }: MatrixAccount) => Number(choose) === 1

/** Masters and their followers alike, as the member sees them. */
export const accountsOf = ({ shortVideoAccountList = [] }: PlatformAccountGroup): MatrixAccount[] =>
  shortVideoAccountList.flatMap((master) => [master, ...(master.childList ?? [])])

/** One whose cloud phone has ended can still be given up. */
export const canChoose = (account: MatrixAccount) =>
  Boolean(account.displayList) &&
  (isChosen(account) ||
    !(
      account.publish2Tiktok &&
      account.feeFlag &&
      Number(account.cloudPhoneExpireStatus) === CloudPhoneExpireStatus.ended
    ))

/** Also those count that are not listed or can't be chosen. */
function statusOf(group: PlatformAccountGroup): SelectStatus {
  const marks = accountsOf(group).map(isChosen)
  if (!marks.includes(true)) return SelectStatus.none
  return marks.includes(false) ? SelectStatus.some : SelectStatus.all
}

/** The accounts of an order, which are only to be read. */
export const groupsOf = (ordered: OrderAccountGroup[] = []): PlatformAccountGroup[] =>
  ordered.map(({ platform, mixCutAccountList }) => ({
    platform,
    shortVideoAccountList: mixCutAccountList?.map((account) => ({ ...account, displayList: true })),
  }))

export const tabsOf = (groups: PlatformAccountGroup[]): PlatformTab[] =>
  groups.map((group) => ({ dictLabel: group.platform, selectStatus: statusOf(group) }))

/** Chooses all of a platform that can be, or none. */
export function chooseAll(group: PlatformAccountGroup, isChoosing: boolean): void {
  for (const account of accountsOf(group)) if (!isChoosing || canChoose(account)) account.choose = isChoosing
}

/** A tap on the box of a platform. */
export function toggleAll(tab: PlatformTab, group: PlatformAccountGroup): void {
  if (!accountsOf(group).length) return
  const isChoosing = tab.selectStatus === SelectStatus.none
  chooseAll(group, isChoosing)
  tab.selectStatus = isChoosing ? SelectStatus.all : SelectStatus.none
}

export function toggle(tab: PlatformTab, group: PlatformAccountGroup, account: MatrixAccount): void {
  account.choose = !isChosen(account)
  tab.selectStatus = statusOf(group)
}

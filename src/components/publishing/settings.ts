import { LANMSG } from '@/app/store'
import { fieldsOf } from '@/common/js/util'
import {
  CoverPicConfig,
  DescConfigType,
  PublishTarget,
  TaskType,
  type PublishAccount,
  type PublishAccountGroup,
} from '@/types/publication'
import { hasPassed } from '@/components/forms/times'

export interface CoverSettings {
  coverPicConfig?: CoverPicConfig
  /** The own picture stays known when another cover is chosen. */
  coverPic?: string
}

/** What the member sets for a publication: the texts of each account, the cover, the way and the time. */
export interface PublishSettings extends CoverSettings {
  accounts: PublishAccount[]
  /** The place of the account whose texts are edited. */
  currIndex: number
  configType: DescConfigType
  publishTarget: PublishTarget
  taskType: TaskType
  /** Year, month, day and time, as the server takes it. */
  publishTime: string
}

export const newSettings = (): PublishSettings => ({
  accounts: [],
  currIndex: 0,
  configType: DescConfigType.own,
  publishTarget: PublishTarget.direct,
  taskType: TaskType.now,
  publishTime: '',
})

type ListedAccount = NonNullable<PublishAccountGroup['shortVideoAccountList']>[number]

/** Where an account sells the product of a publication. */
export const PRODUCT_FIELDS = ['ownerProductUrl', 'productPublishId', 'windowSaleGoodsId'] as const

/**
 * What else the server tells of an account has no business in a form that is kept. In a task the account has an `id` for its
 * place there.
 */
export function asPublishAccount(account: ListedAccount, accountId = account.id): PublishAccount {
  const known = fieldsOf(
    account,
    'id',
    'platform',
    'nickName',
    'displayName',
    'siteName',
    'lastLanguage',
    'lastLanguageName',
    'isAigc',
    'maxlength',
    ...PRODUCT_FIELDS,
  )
  return { ...known, accountId, shortVideoDesc: '' }
}

export const TARGETS = [
  { value: PublishTarget.direct, text: '直接发布' },
  { value: PublishTarget.messageBox, text: '发到消息箱' },
]

export const NO_ACCOUNT = '请先选择账号'

const isOn = (platform: string, account: Pick<PublishAccount, 'platform'>) =>
  account.platform.toLowerCase() === platform
export const hasTitle = (account: Pick<PublishAccount, 'platform'>) => isOn('youtube', account)
export const needsDesc = (account: PublishAccount) => !isOn('snapchat', account)

export const currentAccount = ({ accounts, currIndex }: PublishSettings) => accounts[currIndex]

/** Writes a description on this account, or on all where they share one. */
export function setDesc(
  { accounts, configType }: PublishSettings,
  account: PublishAccount,
  shortVideoDesc: string,
  shortVideoDescTranslate?: string,
): void {
  const sharing = configType === DescConfigType.shared ? accounts : [account]
  for (const one of sharing) Object.assign(one, { shortVideoDesc, shortVideoDescTranslate })
}

/** Whether another account would lose its description to this one, once all share it. */
export const wouldReplace = ({ accounts, configType }: PublishSettings, account: PublishAccount): boolean =>
  configType === DescConfigType.own &&
  accounts.some(({ shortVideoDesc }) => shortVideoDesc && shortVideoDesc !== account.shortVideoDesc)

/** Gives all accounts the description of this one, or lets them go their own ways from there. */
export function toggleShared(settings: PublishSettings, account: PublishAccount): void {
  const { own, shared } = DescConfigType
  settings.configType = settings.configType === own ? shared : own
  setDesc(settings, account, account.shortVideoDesc, account.shortVideoDescTranslate)
}

/** What the privacy sheet has set for an account, as it is sent. */
export function sentPrivacy(account: Partial<PublishAccount>) {
  const chosen = fieldsOf(
    account,
    'visibleScope',
    'allowComment',
    'allowHepai',
    'allowShare',
    'channelId',
    'isAigc',
    'brandContentToggle',
    'brandOrganicToggle',
  )
  return { ...chosen, forChild: account.forChild ?? 0 }
}

/** Also in a message box the video waits for its time, at which the member is reminded. */
export const needsTime = ({ publishTarget, taskType }: PublishSettings) =>
  publishTarget === PublishTarget.messageBox || taskType === TaskType.scheduled

/** What has still to be given before the video can go out. */
export function missingText(settings: PublishSettings): string | undefined {
  const { accounts, publishTime } = settings
  if (!accounts.length) return NO_ACCOUNT
  if (accounts.some((account) => hasTitle(account) && !(account.shortVideoDesc && account.shortVideoTitle)))
    return LANMSG.videoPage.matrixPostTitle2Plh
  const silent = accounts.find((account) => needsDesc(account) && !account.shortVideoDesc)
  if (silent) return `请填写${silent.platform}的描述文案`
  if (needsTime(settings) && (!publishTime || hasPassed(publishTime))) return '请设置闹钟'
}

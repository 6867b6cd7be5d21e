import { ENGLISH } from '../src/types/creation'
import type { ChosenAccount, MatrixAccount, MatrixAccountSetting } from '../src/types/matrix'
import { PublishType } from '../src/types/publication'
import { AccountStatus, CloudPhoneExpireStatus } from '../src/types/thirdAccount'
import { accountGroupsOf } from './matrixTasks'
import { Refusal } from './reply'
import { listed } from './routes/accounts'
import { mounted } from './routes/publishInformation'
import type { DevAccount } from './seed/accounts'
import { languageOf, languages } from './seed/languages'
import type { DevMatrixTask } from './seed/matrixTasks'
import type { DevMember } from './seed/members'
import { products } from './seed/products'
import { inLanguageOf } from './seed/text'
import { voices } from './seed/voices'
import type { World } from './world'

// The accounts for which matrix tasks of both kinds make videos.

/** The product of selling videos. */
const soldBy = ({ record, product }: DevMatrixTask) =>
  Number(record.publishType) === PublishType.selling
    ? products.find(({ name }) => name === product)
    : undefined

/** The member's accounts with what the task makes of them. Those that can't publish for it are not listed. */
export function offeredTo(task: DevMatrixTask, member: DevMember, world: World): MatrixAccount[] {
  const product = soldBy(task)
  const isListed = ({ accountStatus, platform }: DevAccount) =>
    (accountStatus === AccountStatus.active || accountStatus === AccountStatus.toRenew) &&
    (!product || product.platforms.includes(platform))
  return member.accounts.map((account) => ({
    ...listed(account, member, world),
    choose: task.accounts.some((one) => one.shortVideoAccountId === account.id),
    displayList: isListed(account),
    // Only there it takes a cloud phone.
    publish2Tiktok: account.platform === 'tiktok' ? 1 : 0,
    feeFlag: account.cloudPhoneExpireStatus ? 1 : 0,
    ...(product && {
      productPublishId: product.id,
      windowSaleGoodsId: account.saleGoodsAuth === 1 ? `${account.id}-${product.code}` : undefined,
      ownerProductUrl: mounted(product, account, member).url,
    }),
  }))
}

const isPhoneGone = ({ publish2Tiktok, cloudPhoneExpireStatus }: MatrixAccount) =>
  Boolean(publish2Tiktok) && Number(cloudPhoneExpireStatus) === CloudPhoneExpireStatus.ended

export function chooseAccounts(
  task: DevMatrixTask,
  chosen: ChosenAccount[],
  member: DevMember,
  world: World,
): void {
  if (!chosen.length) throw new Refusal('请先选择账号', 'Please choose an account')
  const offered = offeredTo(task, member, world)
  task.accounts = chosen.map(({ id, ...goods }) => {
    const known = task.accounts.find((one) => one.shortVideoAccountId === Number(id))
    if (known) return { ...known, ...goods }
    const account = offered.find((one) => one.id === Number(id))
    if (!account?.displayList || isPhoneGone(account))
      throw new Refusal('账号不可用', 'This account cannot publish')
    const { id: shortVideoAccountId, lastLanguage: languageId = ENGLISH } = account
    return { ...goods, id: world.newId(), shortVideoAccountId, languageId }
  })
}

/** After the task has got another product, which not all of them may sell. */
export function dropUnfitAccounts(task: DevMatrixTask, member: DevMember, world: World): void {
  const offered = offeredTo(task, member, world).filter(({ displayList }) => displayList)
  task.accounts = task.accounts.filter((one) =>
    offered.some((account) => account.id === one.shortVideoAccountId),
  )
}

/** Together the voices have to speak the languages of all accounts. Own voices speak every language. */
export function canSpeak(timbreIds: unknown, { accounts }: DevMatrixTask, member: DevMember): boolean {
  const ids = String(timbreIds).split(',').map(Number)
  if (member.voices.some(({ id }) => ids.includes(id))) return true
  const chosen = voices.filter(({ id }) => ids.includes(id))
  const spoken = chosen.flatMap(({ speaks }) => speaks.map((code) => languages[code].id))
  return chosen.length > 0 && accounts.every(({ languageId }) => spoken.includes(languageId))
}

/** The accounts of a task with what is said of its videos there, by platform. */
export const settingsOf = (task: DevMatrixTask, member: DevMember, world: World) =>
  accountGroupsOf(task, member).map(({ platform, accounts }) => ({
    platform,
    mixCutAccountList: accounts.map(({ entry, account }): MatrixAccountSetting => {
      const { nickName, avatar, isMaster, siteName, lastLanguage, lastLanguageName } = listed(
        account,
        member,
        world,
      )
      const language = languageOf(entry.languageId)
      return {
        platform,
        nickName,
        avatar,
        isMaster,
        siteName,
        lastLanguage,
        lastLanguageName,
        ...entry,
        languageName: language && inLanguageOf(member, language.name),
      }
    }),
  }))

/** The account of the task that a row stands for. */
export function entryOf({ accounts }: DevMatrixTask, { id }: { id: unknown }) {
  const entry = accounts.find((one) => one.id === Number(id))
  if (!entry) throw new Refusal('账号不存在', 'There is no such account')
  return entry
}

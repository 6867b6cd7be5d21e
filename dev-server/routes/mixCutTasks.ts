import type { Context, Hono } from 'hono'
import { ENGLISH } from '../../src/types/creation'
import {
  MatrixTaskStatus,
  MixType,
  type ChosenAccount,
  type MatrixAccount,
  type MatrixTaskRow,
  type PlatformAccountGroup,
} from '../../src/types/matrix'
import type { MixCutTask } from '../../src/types/mixCut'
import { OrderType } from '../../src/types/order'
import { PublishType } from '../../src/types/publication'
import { AccountMaster, AccountStatus, CloudPhoneExpireStatus } from '../../src/types/thirdAccount'
import { MakingType } from '../../src/types/video'
import { cover } from '../clips'
import { findTask } from '../matrixTasks'
import { bringTaskUpToDate } from '../matrixVideos'
import { cancelUnpaid } from '../orders'
import { ok, Refusal } from '../reply'
import type { DevAccount } from '../seed/accounts'
import { languageOf, languages } from '../seed/languages'
import { isPaid } from '../seed/matrixTasks'
import type { DevMember } from '../seed/members'
import type { DevMixCutTask } from '../seed/mixCutTasks'
import { products } from '../seed/products'
import { inLanguageOf } from '../seed/text'
import { voices } from '../seed/voices'
import { signedIn, type World } from '../world'
import { listed } from './accounts'
import { mounted } from './publishInformation'

const { making, unpaid } = MatrixTaskStatus

/** The task itself, its goods, accounts and voices. */
export function mixCutTaskRoutes(app: Hono, world: World): void {
  app.post('/mix/cut/add', (c) => {
    const id = world.newId()
    // It gets its name at the end.
    signedIn(c, world).mixCutTasks.unshift({
      ...{ id, name: { zh: '', en: '' }, accounts: [], shots: [], videos: [] },
      record: { status: making },
    })
    return ok(c, id)
  })

  app.get('/mix/cut/info/:id', (c) => {
    const member = signedIn(c, world)
    return ok(c, taskRecord(findTask(member.mixCutTasks, c.req.param('id')), member))
  })

  app.post('/mix/cut/update/publish', async (c) => {
    const member = signedIn(c, world)
    const { id, productPublishId, ...fields } = await c.req.json<MixCutTask>()
    const task = taskToEdit(c, world, id)
    const product = products.find((one) => one.id === Number(productPublishId))
    if (Number(fields.publishType) === PublishType.selling && !product)
      throw new Refusal('请选择带货商品', 'Please choose a product')
    task.product = product?.name
    Object.assign(task.record, fields, { productPublishId: product?.id, status: making })
    // Not all of them may sell another product.
    const offered = offeredTo(task, member, world).filter(({ displayList }) => displayList)
    task.accounts = task.accounts.filter((one) =>
      offered.some((account) => account.id === one.shortVideoAccountId),
    )
    return ok(c)
  })

  app.get('/mix/cut/account/list/:id', (c) => {
    const member = signedIn(c, world)
    const rows = offeredTo(findTask(member.mixCutTasks, c.req.param('id')), member, world)
    const masters = rows
      .filter(({ isMaster }) => isMaster !== AccountMaster.follower)
      .map((master) => ({ ...master, childList: rows.filter((one) => Number(one.masterId) === master.id) }))
    const platforms = rows.filter(({ displayList }) => displayList).map(({ platform }) => platform)
    const groups = [...new Set(platforms)].map((platform): PlatformAccountGroup => ({
      platform,
      shortVideoAccountList: masters.filter((one) => one.platform === platform),
    }))
    return ok(c, groups)
  })

  app.post('/mix/cut/save/account/:id', async (c) => {
    const { chooseAccountIdList } = await c.req.json<{ chooseAccountIdList: ChosenAccount[] }>()
    const task = taskToEdit(c, world)
    if (!chooseAccountIdList.length) throw new Refusal('请先选择账号', 'Please choose an account')
    const offered = offeredTo(task, signedIn(c, world), world)
    task.accounts = chooseAccountIdList.map(({ id, ...goods }) => {
      const known = task.accounts.find((one) => one.shortVideoAccountId === Number(id))
      if (known) return { ...known, ...goods }
      const account = offered.find((one) => one.id === Number(id))
      if (!account?.displayList || isPhoneGone(account))
        throw new Refusal('账号不可用', 'This account cannot publish')
      return {
        ...goods,
        ...{
          id: world.newId(),
          shortVideoAccountId: account.id,
          languageId: account.lastLanguage ?? ENGLISH,
        },
      }
    })
    return ok(c)
  })

  app.post('/mix/cut/update', async (c) => {
    const fields = await c.req.json<MixCutTask>()
    const task = taskToEdit(c, world, fields.id)
    const { timbreMaking, timbreIds = '' } = fields
    if (timbreMaking === MakingType.library && !canSpeak(timbreIds, task, signedIn(c, world)))
      throw new Refusal('所选音色暂不支持账号语言', 'These voices do not speak the languages of all accounts')
    // With a voice it has all that it needs.
    Object.assign(task.record, fields, { status: timbreMaking === undefined ? making : unpaid })
    return ok(c)
  })

  app.post('/mix/cut/validate/timbre/:id', (c) => {
    const member = signedIn(c, world)
    const task = findTask(member.mixCutTasks, c.req.param('id'))
    return ok(c, canSpeak(c.req.query('timbreIds') ?? '', task, member))
  })
}

/** The task that the path or the body names. An order for what it was until now can no longer be paid. */
export function taskToEdit(c: Context, world: World, id: unknown = c.req.param('id')): DevMixCutTask {
  const member = signedIn(c, world)
  const task = findTask(member.mixCutTasks, id)
  if (isPaid(task)) throw new Refusal('视频已提交制作，无法修改', 'These videos are being made already')
  cancelUnpaid(world, member, { orderType: OrderType.mixCut, mixCutId: task.id })
  return task
}

const isPhoneGone = ({ publish2Tiktok, cloudPhoneExpireStatus }: MatrixAccount) =>
  Boolean(publish2Tiktok) && Number(cloudPhoneExpireStatus) === CloudPhoneExpireStatus.ended

/** The member's accounts with what the task makes of them. Those that can't publish for it are not listed. */
function offeredTo({ record, accounts }: DevMixCutTask, member: DevMember, world: World): MatrixAccount[] {
  const product = products.find(({ id }) => id === record.productPublishId)
  const isListed = ({ accountStatus, platform }: DevAccount) =>
    (accountStatus === AccountStatus.active || accountStatus === AccountStatus.toRenew) &&
    (!product || product.platforms.includes(platform))
  return member.accounts.map((account) => ({
    ...listed(account, member, world),
    choose: accounts.some((one) => one.shortVideoAccountId === account.id),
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

/** Together the voices have to speak the languages of all accounts. Own voices speak every language. */
function canSpeak(timbreIds: string, { accounts }: DevMixCutTask, member: DevMember): boolean {
  const ids = timbreIds.split(',').map(Number)
  if (member.voices.some(({ id }) => ids.includes(id))) return true
  const chosen = voices.filter(({ id }) => ids.includes(id))
  const spoken = chosen.flatMap(({ speaks }) => speaks.map((code) => languages[code].id))
  return chosen.length > 0 && accounts.every(({ languageId }) => spoken.includes(languageId))
}

function taskRecord(task: DevMixCutTask, member: DevMember): MixCutTask {
  bringTaskUpToDate(task)
  return { name: inLanguageOf(member, task.name), ...task.record, id: task.id }
}

export function mixCutRow(task: DevMixCutTask, member: DevMember, world: World): MatrixTaskRow {
  const { id, name, status = making, step, configStatus } = taskRecord(task, member)
  const spoken = new Set(task.accounts.map(({ languageId }) => languageOf(languageId)))
  return {
    ...{ id, mixType: MixType.mixCut, name, status, step, configStatus },
    coverPic:
      task.shots[0]?.mixCutShotStuffList?.[0]?.coverPic ?? (task.product && cover(task.product, world)),
    videoLanguage: [...spoken].map((language) => language && inLanguageOf(member, language.name)).join('/'),
  }
}

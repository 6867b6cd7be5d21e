/*
 * Creates, reads, saves and renames learning tasks, and supplies the checks and views of a task
 * that other routes share. Saving passes learningToEdit, which refuses submitted tasks, and a
 * change of goods also passes goodsToEdit, which refuses once the source was handed in. Reading
 * first brings the source and the videos up to date, because their state moves on with time and
 * not by requests. The record holds what pages save, while accounts, videos and product stand on
 * the task itself.
 */
import type { Context, Hono } from 'hono'
import type { MatrixTask, MatrixTaskAccount } from '../../src/types/learningMatrix'
import { MatrixTaskStatus, MixType, type MatrixTaskRow } from '../../src/types/matrix'
import { PublishType } from '../../src/types/publication'
import { MakingType } from '../../src/types/video'
import { cover } from '../clips'
import { canSpeak, dropUnfitAccounts, settingsOf } from '../matrixAccounts'
import { findTask } from '../matrixTasks'
import { bringTaskUpToDate } from '../matrixVideos'
import { voicesOf } from '../matrixSales'
import { ok, Refusal } from '../reply'
import { languageOf } from '../seed/languages'
import type { DevLearningTask } from '../seed/learningTasks'
import type { DevMember } from '../seed/members'
import { products } from '../seed/products'
import { textsFor } from '../seed/sourceVideos'
import { inLanguageOf } from '../seed/text'
import { bringSourceUpToDate } from '../sourceParsing'
import { signedIn, type World } from '../world'
import { listed } from './accounts'
import { keepOwn } from './videos'

/** What only the server changes: a record that comes back whole has it as it was. */
const SERVERS_OWN = [
  ...['id', 'status', 'mixType', 'allowUpdateOneAndTwo', 'matrixTaskAccountList', 'videoBackUrl'],
  ...['sourceVideoParseStatus', 'splitResult', 'sourceVideoParseErrorInfo', 'sourceVideoLinkErrorInfo'],
]

/** The task itself and its goods. */
export function learningTaskRoutes(app: Hono, world: World): void {
  // The new task goes to the front of the list, and the reply is its bare id, which later requests
  // send back.
  app.post('/matrix/task/add', (c) => {
    const id = world.newId()
    // It gets its name once its source is taken apart.
    signedIn(c, world).learningTasks.unshift({
      id,
      name: { zh: '', en: '' },
      accounts: [],
      videos: [],
      record: { status: MatrixTaskStatus.making, step: 1, allowUpdateOneAndTwo: true },
    })
    return ok(c, id)
  })

  app.post('/matrix/task/detail/:id', (c) => {
    const member = signedIn(c, world)
    return ok(c, learningRecord(findTask(member.learningTasks, c.req.param('id')), member, world))
  })

  /** Some fields, or all of them. */
  const save = async (c: Context) => {
    const member = signedIn(c, world)
    const fields = await c.req.json<MatrixTask>()
    const task = learningToEdit(c, world, fields.id)
    // This must run before the fields are merged below, because it finds a change by comparing
    // them with the record. It may also drop accounts, and the voices are then checked against
    // those that remain.
    changeGoods(task, fields, c, world)
    const { timbreMaking, timbreIds } = fields
    if (timbreIds && timbreMaking === MakingType.library && !canSpeak(timbreIds, task, member))
      throw new Refusal('所选音色暂不支持账号语言', 'These voices do not speak the languages of all accounts')
    keepOwn(fields, member, world)
    // Pages call the name title, while the record keeps it as name. An empty title is left out, so
    // it cannot wipe the name.
    const { title, ...kept } = Object.fromEntries(
      Object.entries(fields).filter(([key]) => !SERVERS_OWN.includes(key)),
    )
    Object.assign(task.record, kept, title ? { name: title } : {})
    return ok(c)
  }
  app.post('/matrix/task/update', save)
  app.post('/matrix/task/customer/update', save)

  app.post('/matrix/task/rename', async (c) => {
    const { id, title } = await c.req.json<{ id: number; title: string }>()
    // Renaming uses findTask and not learningToEdit, so it also works for a task that was
    // submitted.
    findTask(signedIn(c, world).learningTasks, id).record.name = title
    return ok(c)
  })
}

/** The task that the path or the body names, as long as it has not been submitted. */
export function learningToEdit(c: Context, world: World, id: unknown = c.req.param('id')): DevLearningTask {
  const member = signedIn(c, world)
  const task = findTask(member.learningTasks, id)
  // The source is brought up to date first, so that callers check and change the present state and
  // not that of the last request.
  bringSourceUpToDate(task, member, world)
  // Having videos is what marks a task as submitted.
  if (task.videos.length) throw new Refusal('视频已提交制作，无法修改', 'These videos are being made already')
  return task
}

/** The same for its goods and accounts, which stay as they were when its source was handed in. */
export function goodsToEdit(c: Context, world: World, id?: unknown): DevLearningTask {
  const task = learningToEdit(c, world, id)
  // A missing flag refuses just as false does, so a new task has to start with true.
  if (!task.record.allowUpdateOneAndTwo)
    throw new Refusal('已提交原素材，无法修改', 'The source was handed in already')
  return task
}

function changeGoods(
  { id, record }: DevLearningTask,
  { publishType, productId }: MatrixTask,
  c: Context,
  world: World,
): void {
  // A publishType that was not sent is no change. Both sides go through Number because 1 and "1"
  // mean the same here.
  const isChanged = publishType !== undefined && Number(publishType) !== Number(record.publishType)
  // A whole record sent back with the same goods ends here. Without this, goodsToEdit would refuse
  // each such save after the source was handed in.
  if (!isChanged && (productId ?? record.productId) === record.productId) return
  const task = goodsToEdit(c, world, id)
  const isSelling = Number(publishType ?? record.publishType) === PublishType.selling
  // The product is looked up by the id in the body alone, so switching to selling has to bring a
  // productId. For other types there is no product, and the lines below clear the name and the id.
  const product = products.find((one) => isSelling && one.id === Number(productId))
  if (isSelling && !product) throw new Refusal('请选择带货商品', 'Please choose a product')
  task.product = product?.name
  Object.assign(record, { publishType, productId: product?.id })
  // This comes last, so that the accounts are judged by the new goods.
  dropUnfitAccounts(task, signedIn(c, world), world)
}

/** The task as its own pages have it. */
export function learningRecord(task: DevLearningTask, member: DevMember, world: World): MatrixTask {
  bringSourceUpToDate(task, member, world)
  bringTaskUpToDate(task)
  // The language-dependent name of the task is used only while the record has none of its own.
  // Shots are taken out because each line gets its speaker below: the line at place 0 belongs to
  // the first account of the task, and so on.
  const { name = inLanguageOf(member, task.name), matrixTaskShotList: shots, ...record } = task.record
  return {
    ...record,
    id: task.id,
    title: name,
    chooseTimbreName: voicesOf(task, member).chooseTimbreName,
    matrixTaskAccountList: accountsOf(task, member, world),
    matrixTaskShotList: shots?.map((shot) => ({
      ...shot,
      matrixTaskShotTextList: shot.matrixTaskShotTextList?.map((text, place) => ({
        ...text,
        ...speakerOf(task.accounts[place]?.shortVideoAccountId, member, world),
      })),
    })),
    ...(shots && { videoSize: 1, videoBackUrl: `${world.base}/media/backgrounds/studio.webp` }),
  }
}

/** Whose line it is. */
function speakerOf(id: number | undefined, member: DevMember, world: World) {
  const account = member.accounts.find((one) => one.id === id)
  // Spreading undefined adds nothing, so a line whose account is gone stays as it is.
  if (!account) return
  const { platform, nickName, siteName, lastLanguageName, avatar } = listed(account, member, world)
  return { platform, nickName, siteName, avatar, accountLanguageName: lastLanguageName }
}

/**
 * Flattens the settings into one list of accounts. The account is spread last, so texts saved on
 * it win over those from textsFor.
 */
export const accountsOf = (task: DevLearningTask, member: DevMember, world: World): MatrixTaskAccount[] =>
  settingsOf(task, member, world)
    .flatMap(({ mixCutAccountList }) => mixCutAccountList)
    .map((account) => ({ accountAvatar: account.avatar, ...textsFor(account.languageId!), ...account }))

/** The same as the list of creations has it. */
export function learningRow(task: DevLearningTask, member: DevMember, world: World): MatrixTaskRow {
  bringSourceUpToDate(task, member, world)
  bringTaskUpToDate(task)
  const { id, name, product, accounts, record } = task
  const { status, step, configStatus, timbreMakingSource } = record
  // The first account alone decides which language the list shows.
  const language = languageOf(accounts[0]?.languageId)
  return {
    id,
    mixType: MixType.learning,
    status,
    step,
    configStatus,
    timbreMakingSource,
    name: record.name ?? inLanguageOf(member, name),
    coverPic: product && cover(product, world),
    videoLanguage: language && inLanguageOf(member, language.name),
  }
}

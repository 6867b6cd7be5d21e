/*
 * Creates mix-cut tasks, stores their goods and voices, and turns them into the records and rows
 * that the app shows. A task starts as making, and saving its voices moves it to unpaid; changing
 * the goods sets it back to making. Every change to an existing task passes taskToEdit, which the
 * shot routes share. Reading passes taskRecord, which brings the task up to date first.
 */
import type { Context, Hono } from 'hono'
import { MatrixTaskStatus, MixType, type MatrixTaskRow } from '../../src/types/matrix'
import type { MixCutTask } from '../../src/types/mixCut'
import { OrderType } from '../../src/types/order'
import { PublishType } from '../../src/types/publication'
import { MakingType } from '../../src/types/video'
import { cover } from '../clips'
import { canSpeak, dropUnfitAccounts } from '../matrixAccounts'
import { findTask } from '../matrixTasks'
import { bringTaskUpToDate } from '../matrixVideos'
import { cancelUnpaid } from '../orders'
import { ok, Refusal } from '../reply'
import { languageOf } from '../seed/languages'
import { isPaid } from '../seed/matrixTasks'
import type { DevMember } from '../seed/members'
import type { DevMixCutTask } from '../seed/mixCutTasks'
import { products } from '../seed/products'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

const { making, unpaid } = MatrixTaskStatus

/** The task itself, its goods and its voices. */
export function mixCutTaskRoutes(app: Hono, world: World): void {
  app.post('/mix/cut/add', (c) => {
    const id = world.newId()
    // It gets its name at the end.
    signedIn(c, world).mixCutTasks.unshift({
      id,
      name: { zh: '', en: '' },
      accounts: [],
      shots: [],
      videos: [],
      record: { status: making },
    })
    // The client needs this id for all further steps, as the task is still empty.
    return ok(c, id)
  })

  app.get('/mix/cut/info/:id', (c) => {
    const member = signedIn(c, world)
    return ok(c, taskRecord(findTask(member.mixCutTasks, c.req.param('id')), member))
  })

  app.post('/mix/cut/update/publish', async (c) => {
    const member = signedIn(c, world)
    // The id and the product's id are taken out of the fields, so that the record gets the id of a
    // product that was really found and not the raw value from the body.
    const { id, productPublishId, ...fields } = await c.req.json<MixCutTask>()
    const task = taskToEdit(c, world, id)
    const product = products.find((one) => one.id === Number(productPublishId))
    if (Number(fields.publishType) === PublishType.selling && !product)
      throw new Refusal('请选择带货商品', 'Please choose a product')
    // Without a match this clears an earlier product, which is allowed unless the videos are to
    // sell something.
    task.product = product?.name
    Object.assign(task.record, fields, { productPublishId: product?.id, status: making })
    // Comes last because it works on the task with its new goods and settings.
    dropUnfitAccounts(task, member, world)
    return ok(c)
  })

  app.post('/mix/cut/update', async (c) => {
    const fields = await c.req.json<MixCutTask>()
    const task = taskToEdit(c, world, fields.id)
    const { timbreMaking, timbreIds = '' } = fields
    // Only voices from the library are checked against the accounts' languages, and a refusal
    // comes before the record is touched.
    if (timbreMaking === MakingType.library && !canSpeak(timbreIds, task, signedIn(c, world)))
      throw new Refusal('所选音色暂不支持账号语言', 'These voices do not speak the languages of all accounts')
    // With a voice it has all that it needs.
    Object.assign(task.record, fields, { status: timbreMaking === undefined ? making : unpaid })
    return ok(c)
  })
}

/** The task that the path or the body names. An order for what it was until now can no longer be paid. */
export function taskToEdit(c: Context, world: World, id: unknown = c.req.param('id')): DevMixCutTask {
  const member = signedIn(c, world)
  const task = findTask(member.mixCutTasks, id)
  // The check stands before the cancelling, so a paid task is left as it is. Callers change the
  // returned object directly, as it is the stored one.
  if (isPaid(task)) throw new Refusal('视频已提交制作，无法修改', 'These videos are being made already')
  cancelUnpaid(world, member, { orderType: OrderType.mixCut, mixCutId: task.id })
  return task
}

function taskRecord(task: DevMixCutTask, member: DevMember): MixCutTask {
  // Must run before the record is read below, or the reply would show an outdated state. The id is
  // set last, so that none in the record can replace it.
  bringTaskUpToDate(task)
  return { name: inLanguageOf(member, task.name), ...task.record, id: task.id }
}

export function mixCutRow(task: DevMixCutTask, member: DevMember, world: World): MatrixTaskRow {
  const { id, name, status = making, step, configStatus } = taskRecord(task, member)
  // A set, so that a language object shared by several accounts is named once: two accounts in one
  // language and one in another give two names joined by a slash.
  const spoken = new Set(task.accounts.map(({ languageId }) => languageOf(languageId)))
  // The cover is the first material of the first shot; failing that, the cover of the product, if
  // there is one.
  return {
    id,
    mixType: MixType.mixCut,
    name,
    status,
    step,
    configStatus,
    coverPic:
      task.shots[0]?.mixCutShotStuffList?.[0]?.coverPic ?? (task.product && cover(task.product, world)),
    videoLanguage: [...spoken].map((language) => language && inLanguageOf(member, language.name)).join('/'),
  }
}

import type { Context, Hono } from 'hono'
import {
  MatrixTaskStatus,
  MixType,
  type MatrixTask,
  type MatrixTaskRow,
  type MixCutShotStuff,
} from '../../src/types/matrix'
import { cover } from '../clips'
import { ok, page, Refusal } from '../reply'
import { languages } from '../seed/languages'
import type { DevMatrixTask } from '../seed/matrixTasks'
import type { DevMember } from '../seed/members'
import { inLanguageOf } from '../seed/text'
import { voices } from '../seed/voices'
import { signedIn, type World } from '../world'

/** The two kinds of matrix tasks. */
export function matrixTaskRoutes(app: Hono, world: World): void {
  app.get('/mix/cut/list', (c) => {
    const member = signedIn(c, world)
    const { status, title = '' } = c.req.query()
    const rows = member.matrixTasks
      .map((task) => asSent(task, member, world))
      .filter((task) => (!status || task.status === status) && task.name?.includes(title))
    return ok(c, page(rows, c.req.query()), rows.length)
  })

  const save = async (c: Context) => {
    const fields = await c.req.json<MatrixTaskRow>()
    Object.assign(findMatrixTask(c, world, fields.id).record, fields)
    return ok(c)
  }
  app.post('/mix/cut/rename', save)
  app.post('/mix/cut/update', save)

  // Together the voices have to speak the task's language.
  app.post('/mix/cut/validate/timbre/:id', (c) => {
    const { language = 'en' } = findMatrixTask(c, world)
    const ids = (c.req.query('timbreIds') ?? '').split(',').map(Number)
    return ok(
      c,
      voices.some(({ id, speaks }) => ids.includes(id) && speaks.includes(language)),
    )
  })

  const remove = (c: Context) => {
    const { matrixTasks } = signedIn(c, world)
    matrixTasks.splice(matrixTasks.indexOf(findMatrixTask(c, world)), 1)
    return ok(c)
  }
  app.post('/mix/cut/delete/:id', remove)
  app.post('/matrix/task/delete/:id', remove)

  app.post('/matrix/task/add', (c) => {
    const id = world.newId()
    signedIn(c, world).matrixTasks.unshift({
      id,
      name: { zh: `爆款再创 ${id}`, en: `Remake ${id}` },
      record: { mixType: MixType.learning, status: MatrixTaskStatus.making, step: 1 },
    })
    return ok(c, id)
  })

  app.post('/mix/cut/shot/add/stuff/:id/:shotId', async (c) => {
    const { mixCutShotStuffList } = await c.req.json<{ mixCutShotStuffList: MixCutShotStuff[] }>()
    const shot = findMatrixTask(c, world).shots?.find(({ id }) => id === Number(c.req.param('shotId')))
    if (!shot) throw new Refusal('镜头不存在', 'There is no such shot')
    shot.mixCutShotStuffList = [...(shot.mixCutShotStuffList ?? []), ...mixCutShotStuffList]
    return ok(c)
  })

  app.post('/matrix/task/customer/update', async (c) => {
    const task = await c.req.json<MatrixTask>()
    Object.assign(findMatrixTask(c, world, task.id).record, task)
    return ok(c)
  })

  app.post('/matrix/task/detail/:id', (c) =>
    ok(c, asSent(findMatrixTask(c, world), signedIn(c, world), world)),
  )
}

/** The member's task that the path or the body names. */
export function findMatrixTask(c: Context, world: World, id: unknown = c.req.param('id')): DevMatrixTask {
  const task = signedIn(c, world).matrixTasks.find((one) => one.id === Number(id))
  if (!task) throw new Refusal('矩阵不存在', 'There is no such matrix task')
  return task
}

function asSent(task: DevMatrixTask, member: DevMember, world: World): MatrixTaskRow & MatrixTask {
  const { id, name, product, language, readyAt, record } = task
  if (record.status === MatrixTaskStatus.generating && readyAt && readyAt < Date.now())
    record.status = MatrixTaskStatus.unpublished
  return {
    name: inLanguageOf(member, name),
    coverPic: product && cover(product, world),
    videoLanguage: language && inLanguageOf(member, languages[language].name),
    ...record,
    id,
  }
}

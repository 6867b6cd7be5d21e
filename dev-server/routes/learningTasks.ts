import type { Hono } from 'hono'
import type { MatrixTask } from '../../src/types/learningMatrix'
import { MatrixTaskStatus, MixType, type MatrixTaskRow } from '../../src/types/matrix'
import { cover } from '../clips'
import { findTask } from '../matrixTasks'
import { bringTaskUpToDate } from '../matrixVideos'
import { ok } from '../reply'
import { languageOf } from '../seed/languages'
import type { DevLearningTask } from '../seed/learningTasks'
import type { DevMember } from '../seed/members'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

export function learningTaskRoutes(app: Hono, world: World): void {
  app.post('/matrix/task/add', (c) => {
    const id = world.newId()
    signedIn(c, world).learningTasks.unshift({
      id,
      name: { zh: `爆款再创 ${id}`, en: `Remake ${id}` },
      ...{ accounts: [], videos: [] },
      record: { status: MatrixTaskStatus.making, step: 1 },
    })
    return ok(c, id)
  })

  app.post('/matrix/task/detail/:id', (c) => {
    const member = signedIn(c, world)
    return ok(c, learningRow(findTask(member.learningTasks, c.req.param('id')), member, world))
  })

  app.post('/matrix/task/customer/update', async (c) => {
    const task = await c.req.json<MatrixTask>()
    Object.assign(findTask(signedIn(c, world).learningTasks, task.id).record, task)
    return ok(c)
  })
}

export function learningRow(
  task: DevLearningTask,
  member: DevMember,
  world: World,
): MatrixTaskRow & MatrixTask {
  bringTaskUpToDate(task)
  const { id, name, product, accounts, record } = task
  const language = languageOf(accounts[0]?.languageId)
  return {
    name: inLanguageOf(member, name),
    coverPic: product && cover(product, world),
    videoLanguage: language && inLanguageOf(member, language.name),
    ...record,
    ...{ id, mixType: MixType.learning },
  }
}

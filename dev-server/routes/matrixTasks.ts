/*
 * Lists mix cut and learning tasks together, renames them and deletes them. The two kinds live in
 * separate lists of the member and are merged for reading and renaming, while deletion has an
 * endpoint for each. Deleting takes the task out of its list first and then has its unpaid order
 * cancelled.
 */
import type { Context, Hono } from 'hono'
import type { MatrixTaskRow } from '../../src/types/matrix'
import { OrderType } from '../../src/types/order'
import { findTask } from '../matrixTasks'
import { cancelUnpaid } from '../orders'
import { ok, page } from '../reply'
import type { DevMatrixTask } from '../seed/matrixTasks'
import { signedIn, type World } from '../world'
import { learningRow } from './learningTasks'
import { mixCutRow } from './mixCutTasks'

/** What the two kinds of matrix tasks share: their list, the way to rename one, and their end. */
export function matrixTaskRoutes(app: Hono, world: World): void {
  app.get('/mix/cut/list', (c) => {
    const member = signedIn(c, world)
    const { status, title = '' } = c.req.query()
    // Filters work on finished rows, so a title is matched against the name shown, with case
    // respected. A row without a name is dropped even when no title is given. Sorting by id,
    // highest first, mixes the two kinds.
    const rows: MatrixTaskRow[] = [
      ...member.mixCutTasks.map((task) => mixCutRow(task, member, world)),
      ...member.learningTasks.map((task) => learningRow(task, member, world)),
    ]
      .filter((task) => (!status || task.status === status) && task.name?.includes(title))
      .sort((a, b) => b.id - a.id)
    return ok(c, page(rows, c.req.query()), rows.length)
  })

  app.post('/mix/cut/rename', async (c) => {
    const { mixCutTasks, learningTasks } = signedIn(c, world)
    const { id, name } = await c.req.json<{ id: number; name: string }>()
    // The joined array is temporary but holds the stored tasks, so the new name lasts. An id must
    // not occur in both kinds, as nothing here tells them apart.
    findTask([...mixCutTasks, ...learningTasks], id).record.name = name
    return ok(c)
  })

  app.post('/mix/cut/delete/:id', (c) => {
    const member = signedIn(c, world)
    const { id } = remove(member.mixCutTasks, c)
    cancelUnpaid(world, member, { orderType: OrderType.mixCut, mixCutId: id })
    return ok(c)
  })
  app.post('/matrix/task/delete/:id', (c) => {
    const member = signedIn(c, world)
    const { id } = remove(member.learningTasks, c)
    // Orders of both kinds name their task in mixCutId, so the order type has to go along with it.
    cancelUnpaid(world, member, { orderType: OrderType.learningMatrix, mixCutId: id })
    return ok(c)
  })
}

/**
 * Changes the member's own array in place, so callers must pass that and not a filtered copy. The
 * task is returned because its id is still needed for its order.
 */
function remove<Task extends DevMatrixTask>(tasks: Task[], c: Context): Task {
  const task = findTask(tasks, c.req.param('id'))
  tasks.splice(tasks.indexOf(task), 1)
  return task
}

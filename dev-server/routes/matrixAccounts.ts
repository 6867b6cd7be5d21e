/*
 * Registers the same four account endpoints for mix cut tasks and learning tasks, which differ in
 * path and in how a task is found. Reading uses one finder and saving another, taken from the
 * routes of each kind. Accounts are offered as groups by platform, with followers placed under
 * their masters, and a choice is stored on the task itself.
 */
import type { Context, Hono } from 'hono'
import type { ChosenAccount, PlatformAccountGroup } from '../../src/types/matrix'
import { AccountMaster } from '../../src/types/thirdAccount'
import { canSpeak, chooseAccounts, offeredTo, settingsOf } from '../matrixAccounts'
import { findTask } from '../matrixTasks'
import { ok } from '../reply'
import type { DevMatrixTask } from '../seed/matrixTasks'
import { signedIn, type World } from '../world'
import { goodsToEdit } from './learningTasks'
import { taskToEdit } from './mixCutTasks'

/** The accounts of matrix tasks, and the voices that speak their languages. */
export function matrixAccountRoutes(app: Hono, world: World): void {
  // Each entry holds the path, the finder for reading and the one used before the accounts are
  // changed.
  const kinds: [path: string, find: (c: Context) => DevMatrixTask, toEdit: (c: Context) => DevMatrixTask][] =
    [
      [
        '/mix/cut',
        (c) => findTask(signedIn(c, world).mixCutTasks, c.req.param('id')),
        (c) => taskToEdit(c, world),
      ],
      [
        '/matrix/task',
        (c) => findTask(signedIn(c, world).learningTasks, c.req.param('id')),
        (c) => goodsToEdit(c, world),
      ],
    ]
  for (const [path, find, toEdit] of kinds) {
    app.get(`${path}/account/list/:id`, (c) => {
      const rows = offeredTo(find(c), signedIn(c, world), world)
      // Followers do not stand on their own: each is listed in the childList of the master whose
      // id its masterId holds. That id may be text, hence Number.
      const masters = rows
        .filter(({ isMaster }) => isMaster !== AccountMaster.follower)
        .map((master) => ({
          ...master,
          childList: rows.filter((one) => Number(one.masterId) === master.id),
        }))
      // A platform gets a group once one of its rows has displayList set. The group then holds all
      // masters of that platform, including those without it.
      const platforms = rows.filter(({ displayList }) => displayList).map(({ platform }) => platform)
      const groups = [...new Set(platforms)].map((platform): PlatformAccountGroup => ({
        platform,
        shortVideoAccountList: masters.filter((one) => one.platform === platform),
      }))
      return ok(c, groups)
    })

    app.post(`${path}/save/account/:id`, async (c) => {
      // The chosen ids are split off so that just the other fields land on the task's record.
      const { chooseAccountIdList, ...fields } = await c.req.json<{ chooseAccountIdList: ChosenAccount[] }>()
      const task = toEdit(c)
      // Runs before the record is written, so a choice that is refused leaves the record's fields
      // as they were.
      chooseAccounts(task, chooseAccountIdList, signedIn(c, world), world)
      Object.assign(task.record, fields)
      return ok(c)
    })

    app.get(`${path}/account/setting/list/:id`, (c) => ok(c, settingsOf(find(c), signedIn(c, world), world)))

    app.post(`${path}/validate/timbre/:id`, (c) =>
      ok(c, canSpeak(c.req.query('timbreIds'), find(c), signedIn(c, world))),
    )
  }
}

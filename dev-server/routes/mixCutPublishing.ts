import type { Hono } from 'hono'
import type { MatrixAccountSetting } from '../../src/types/matrix'
import type { MixCutPublishRequest } from '../../src/types/mixCut'
import { entryOf } from '../matrixAccounts'
import { publishTask } from '../matrixPublishing'
import { findTask } from '../matrixTasks'
import { ok } from '../reply'
import { signedIn, type World } from '../world'
import { checkTime } from './publications'

/** What a task says of its videos on each account, and how they are published. */
export function mixCutPublishingRoutes(app: Hono, world: World): void {
  /** Also for videos that are made already: what is said of them can change until they are published. */
  app.post('/mix/cut/update/account/:id', async (c) => {
    const task = findTask(signedIn(c, world).mixCutTasks, c.req.param('id'))
    const { mixCutAccountList } = await c.req.json<{ mixCutAccountList: MatrixAccountSetting[] }>()
    for (const row of mixCutAccountList) {
      const account = entryOf(task, row)
      const { videoDesc, prompt, hotTopic, publishTimeConfig } = { ...account, ...row }
      Object.assign(account, { videoDesc, prompt, hotTopic, publishTimeConfig })
    }
    return ok(c)
  })

  app.post('/mix/cut/update/publish/new', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<MixCutPublishRequest>()
    const task = findTask(member.mixCutTasks, request.id)
    checkTime(request)
    publishTask(task, request, request.mixCutAccountList, member, world)
    task.record.coverPic = request.coverPic
    return ok(c)
  })
}

/*
 * Saves the texts and publishing times of a task's videos, rewrites titles and descriptions, and
 * hands the task over for publishing. Texts saved on the account entries are what accountsOf reads
 * later, so publishing takes its descriptions from the saved task and not from the request.
 */
import type { Hono } from 'hono'
import { sleep } from '../../src/platform/sleep'
import type {
  LearningPublishRequest,
  MatrixTextsRequest,
  RewriteDescRequest,
} from '../../src/types/learningMatrix'
import { entryOf } from '../matrixAccounts'
import { publishTask } from '../matrixPublishing'
import { findTask } from '../matrixTasks'
import { ok } from '../reply'
import { rewrite } from '../seed/sourceVideos'
import { signedIn, type World } from '../world'
import { accountsOf } from './learningTasks'

/** What a task says of its videos on each account, and how they are published. */
export function learningPublishingRoutes(app: Hono, world: World): void {
  /** The texts come from one page, the times from another. */
  app.post('/matrix/task/update/account/:id', async (c) => {
    const task = findTask(signedIn(c, world).learningTasks, c.req.param('id'))
    const { matrixTaskAccountList, sourceVideoTitleTranslate, sourceVideoTranslate } =
      await c.req.json<MatrixTextsRequest>()
    for (const row of matrixTaskAccountList) {
      const entry = entryOf(task, row)
      // The row lies over the entry, so a field the page did not send keeps its saved value. A row
      // with only publishTimeConfig leaves both texts alone. Picking three fields keeps anything
      // else in the row out of the entry.
      const { videoNameAiText, videoDescAiText, publishTimeConfig } = { ...entry, ...row }
      Object.assign(entry, { videoNameAiText, videoDescAiText, publishTimeConfig })
    }
    // Both translations are written together, and only when the title came along. A page that
    // sends just times must not wipe them.
    if (sourceVideoTitleTranslate !== undefined)
      Object.assign(task.record, { sourceVideoTitleTranslate, sourceVideoTranslate })
    return ok(c)
  })

  app.post('/matrix/task/regenerator/video/desc', async (c) => {
    const member = signedIn(c, world)
    const { id, videoName, videoDesc } = await c.req.json<RewriteDescRequest>()
    await sleep(40 * world.pace)
    // The reply has one pair of texts per account, in the order of accountsOf, and nothing is
    // saved here.
    const texts = accountsOf(findTask(member.learningTasks, id), member, world).map(({ languageId = 0 }) => ({
      videoNameAiText: rewrite(videoName, languageId),
      videoDescAiText: rewrite(videoDesc, languageId),
    }))
    return ok(c, texts)
  })

  app.post('/matrix/task/update/publish/new', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<LearningPublishRequest>()
    const task = findTask(member.learningTasks, request.id)
    const texts = accountsOf(task, member, world)
    // Number is needed because the id may come as text, while the saved ids are compared strictly.
    // An entry without a matching account gets no description.
    const entries = request.matrixTaskAccountList.map((entry) => ({
      ...entry,
      videoDesc: texts.find(({ id }) => id === Number(entry.id))?.videoDescAiText,
    }))
    publishTask(task, request, entries, member, world)
    task.record.configCoverPic = request.configCoverPic
    return ok(c)
  })
}

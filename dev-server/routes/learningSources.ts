/*
 * Takes in the source of a learning task, starts taking it apart, reports how far that is, and
 * cancels or resets it. The parsing field of the task marks work under way, and the status in the
 * record tells how it ended. Changes go through learningToEdit, so a submitted task refuses them,
 * while asking for the rate stays possible.
 */
import type { Hono } from 'hono'
import { SourceVideoType, type FaceUpload, type SourceParseRequest } from '../../src/types/learningMatrix'
import { findTask } from '../matrixTasks'
import { ok, Refusal } from '../reply'
import { inLanguageOf } from '../seed/text'
import { dropShots, rateOf, startParsing } from '../sourceParsing'
import { signedIn, type World } from '../world'
import { learningToEdit } from './learningTasks'

/** What members hand in to be remade, and how far the server is in taking it apart. */
export function learningSourceRoutes(app: Hono, world: World): void {
  app.post('/matrix/task/update/shot', async (c) => {
    const request = await c.req.json<SourceParseRequest>()
    const task = learningToEdit(c, world, request.id)
    const { sourceVideoType, sourceVideoUrl, sourceVideoLink = '', splitText } = request
    if (!task.accounts.length) throw new Refusal('请先选择账号', 'Please choose an account')
    // The type may come as text, and the comparisons below are strict.
    const type = Number(sourceVideoType)
    if (type === SourceVideoType.link && !/https?:\/\/\S/.test(sourceVideoLink))
      throw new Refusal('请输入正确的视频链接', 'This is no link to a video')
    // Each type needs its own field: a file its address, a text its split text. A link was checked
    // above, so 'ok' lets it and any other type pass.
    if (!(type === SourceVideoType.file ? sourceVideoUrl : type === SourceVideoType.text ? splitText : 'ok'))
      throw new Refusal('请先提交原视频', 'There is no source yet')
    startParsing(task, request, world)
    return ok(c)
  })

  app.post('/matrix/task/query/parse/rate/:id', (c) => {
    const { parsing, record } = findTask(signedIn(c, world).learningTasks, c.req.param('id'))
    // While parsing is there, the rate is worked out from it. After that only the saved status
    // counts: 3 gives 100, 4 gives -1, and anything else, or no status, gives 0.
    if (parsing) return ok(c, rateOf(parsing))
    const ended: Partial<Record<number, number>> = { 3: 100, 4: -1 }
    return ok(c, ended[record.sourceVideoParseStatus ?? 0] ?? 0)
  })

  app.post('/matrix/task/cancel/parse/:id', (c) => {
    // Without an id given, learningToEdit takes the one in the path.
    const task = learningToEdit(c, world)
    if (!task.parsing) throw new Refusal('解析已结束', 'It is taken apart already')
    delete task.parsing
    dropShots(task)
    return ok(c)
  })

  app.post('/matrix/task/reapply/parse/:id', (c) => {
    const task = learningToEdit(c, world)
    // Unlike cancelling, this also works when nothing is being parsed, so a finished or failed
    // source can be cleared as well.
    delete task.parsing
    dropShots(task)
    return ok(c)
  })

  app.get('/matrix/task/support/parse/source', (c) =>
    ok(
      c,
      inLanguageOf(signedIn(c, world), {
        zh: '长按粘贴视频链接（支持TikTok、抖音和YouTube）',
        en: 'Press and hold to paste a link from TikTok, Douyin or YouTube',
      }),
    ),
  )

  app.get('/matrix/task/enable/face/upload', (c) => {
    const second = inLanguageOf(signedIn(c, world), {
      zh: '人物图片上传正在审核中，预计下月开放',
      en: 'Pictures of people are being reviewed and will be possible next month',
    })
    const reply: FaceUpload = { first: false, second }
    return ok(c, reply)
  })
}

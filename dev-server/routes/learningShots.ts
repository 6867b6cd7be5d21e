/*
 * Changes single shots of a task: their switches, their lines and their replacement pictures.
 * Requests name a shot, or a line in it, but no task, so findShot searches all tasks of the member
 * and then has learningToEdit check that the task may still change. What it returns is the stored
 * shot itself, so writing to it saves the change.
 */
import type { Context, Hono } from 'hono'
import { sleep } from '../../src/platform/sleep'
import type {
  MatrixShotText,
  MatrixTask,
  MatrixTaskShot,
  RewriteLineRequest,
  ShotRegenerateRequest,
} from '../../src/types/learningMatrix'
import { isToFail } from '../jobs'
import { ok, Refusal } from '../reply'
import { drawn, rewrite } from '../seed/sourceVideos'
import { signedIn, type World } from '../world'
import { learningToEdit } from './learningTasks'

/** What changes a shot by itself. All else comes with the whole task. */
export function learningShotRoutes(app: Hono, world: World): void {
  // Makes a handler that copies just the named fields from the body, so that a whole shot sent by
  // the page changes nothing else.
  const change =
    (...fields: (keyof MatrixTaskShot)[]) =>
    async (c: Context) => {
      const wanted = await c.req.json<MatrixTaskShot>()
      const { shot } = findShot(c, (one) => one.id === Number(wanted.id))
      for (const field of fields) Object.assign(shot, { [field]: wanted[field] })
      return ok(c)
    }
  app.post('/matrix/task/update/set/isUpdate', change('isUpdate'))
  app.post('/matrix/task/update/start/ai/people', change('startAiPeople'))
  app.post('/matrix/task/update/start/shot/audio', change('useSourceAudio'))

  app.post('/matrix/task/update/use/timbre/source', async (c) => {
    const { id, useSourceVideoTimbre } = await c.req.json<MatrixTask>()
    learningToEdit(c, world, id).record.useSourceVideoTimbre = useSourceVideoTimbre
    return ok(c)
  })

  /** Gives the texts back, and leaves it to the app to save them. */
  app.post('/matrix/task/regenerator/ai/text', async (c) => {
    const { id, initTranslateText } = await c.req.json<RewriteLineRequest>()
    const isIt = (text: MatrixShotText) => text.id === Number(id)
    const { task, shot } = findShot(c, (one) => one.matrixTaskShotTextList?.some(isIt))
    // The lines of a shot stand in the same order as the accounts of the task: the line at place 1
    // belongs to accounts[1] and is rewritten in its language. Reordering one list without the
    // other would mix up the languages.
    const { languageId } = task.accounts[shot.matrixTaskShotTextList!.findIndex(isIt)]!
    await thinking()
    return ok(c, {
      userTranslateText: initTranslateText,
      userAiTranslateText: rewrite(initTranslateText, languageId),
    })
  })

  app.post('/matrix/task/resubmit/generator/shot', async (c) => {
    const { id, reGeneratorIndex, resubmitPrompt } = await c.req.json<ShotRegenerateRequest>()
    const { shot } = findShot(c, (one) => one.id === Number(id))
    const picture = shot.waitConfirmPicList?.[reGeneratorIndex]
    if (!picture) throw new Refusal('图片不存在', 'There is no such picture')
    // The wait comes before the check for failure, so a failed drawing takes as long as a good
    // one.
    await thinking()
    if (isToFail(resubmitPrompt)) throw new Refusal('重新生成失败', 'This could not be drawn')
    // What follows the picture that is there now.
    const places = Array.from({ length: 20 }, (_, place) => place)
    // The current place is found by comparing addresses, since only the address is stored. If the
    // picture is drawn(2), the next is drawn(3). A picture that is none of the first 20 counts as
    // place 0 and is followed by drawn(1).
    const place = places.find((one) => drawn(one, world.base) === picture.replacePic) ?? 0
    picture.replacePic = drawn(place + 1, world.base)
    return ok(c, picture.replacePic)
  })

  const thinking = () => sleep(40 * world.pace)

  function findShot(c: Context, isIt: (shot: MatrixTaskShot) => boolean | undefined) {
    for (const { id, record } of signedIn(c, world).learningTasks) {
      const shot = record.matrixTaskShotList?.find(isIt)
      // The search itself covers submitted tasks too; they are refused here, before the caller
      // gets the shot.
      if (shot) return { task: learningToEdit(c, world, id), shot }
    }
    throw new Refusal('镜头不存在', 'There is no such shot')
  }
}

/*
 * Drives the making of AI videos from the member's scenes. A submitted task is merged into the
 * video's record, and a job then makes either pictures to choose from or the video itself. After
 * pictures, the member sends the chosen ones, which starts the next job, or asks for the pictures
 * of a single scene again. The remaining routes give templates, replacement types and example
 * parameters in the member's language.
 */
import type { Hono } from 'hono'
import { GeneratorRule, VideoSource, type AigcTask } from '../../src/types/video'
import { startJob } from '../jobs'
import { ok, page, Refusal } from '../reply'
import { PARAMS, REPLACE_TYPES, TEMPLATES } from '../seed/aigc'
import { inLanguageOf } from '../seed/text'
import type { DevVideo } from '../seed/videos'
import { signedIn, type World } from '../world'
import { findVideo } from './videos'

/** The work on videos made by AI, and what helps to describe them. */
export function aigcRoutes(app: Hono, world: World): void {
  app.post('/aigc/submit/task', async (c) => {
    const task = await c.req.json<AigcTask>()
    const video = findVideo(c, world, task.shortVideoId)
    Object.assign(video.record, task)
    for (const scene of video.record.sceneList ?? []) {
      // Scenes need an id before the job starts, since a later request for a single scene finds it
      // by that id. Ids already there are kept, while usePic and prePicUrlListVo of an earlier
      // round are dropped.
      scene.id ??= world.newId()
      delete scene.usePic
      delete scene.prePicUrlListVo
    }
    // Worked out after the merge, because the task may have changed the source or the rule that
    // decides it.
    const needUseImg = hasChoice(video)
    Object.assign(video.record, { needUseImg, showStartGeneratorButton: false, startingStatus: false })
    startJob(video, needUseImg ? 'pictures' : 'video')
    return ok(c)
  })

  app.post('/aigc/update/use/img', async (c) => {
    const task = await c.req.json<AigcTask>()
    // One scene without usePic is enough for a refusal, and so is a missing list, for which the
    // optional call gives undefined.
    if (!task.sceneList?.every(({ usePic }) => usePic))
      throw new Refusal('请选择场景图', 'Please choose a picture for every scene')
    const video = findVideo(c, world, task.shortVideoId)
    Object.assign(video.record, task, { showStartGeneratorButton: false, startingStatus: true })
    startJob(video)
    return ok(c)
  })

  app.post('/aigc/re/submit/scene/:sceneId', (c) => {
    const sceneId = Number(c.req.param('sceneId'))
    // Only the scene id is given, so the search goes through the scenes of all the member's
    // videos. An id that is not a number becomes NaN, equals nothing and ends in the refusal.
    const video = signedIn(c, world).videos.find(({ record }) =>
      record.sceneList?.some(({ id }) => id === sceneId),
    )
    if (!video) throw new Refusal('场景不存在', 'There is no such scene')
    for (const scene of video.record.sceneList ?? []) if (scene.id === sceneId) delete scene.usePic
    Object.assign(video.record, { showStartGeneratorButton: false, startingStatus: false })
    // Scenes named in the last job stay in the list: with 5 there and 7 asked for, the new job
    // gets 5 and 7. Without earlier ids it gets 7 alone.
    startJob(video, 'pictures', [...(video.job?.sceneIds ?? []), sceneId])
    return ok(c)
  })

  app.post('/digital/video/retry/generator', async (c) => {
    const { id } = await c.req.json<AigcTask>()
    startJob(findVideo(c, world, id), 'sound')
    return ok(c)
  })

  app.post('/aigc/prompt/template/:type', (c) => {
    const member = signedIn(c, world)
    const rows = TEMPLATES.map(({ id, title, tips, prompt }) => ({
      id,
      title: inLanguageOf(member, title),
      userTips: inLanguageOf(member, tips),
      systemPrompt: inLanguageOf(member, prompt),
    }))
    return ok(c, rows)
  })

  app.get('/aigc/replace/type', (c) => {
    const member = signedIn(c, world)
    return ok(
      c,
      REPLACE_TYPES.map(({ value, text }) => ({ value, text: inLanguageOf(member, text) })),
    )
  })

  app.get('/aigc/param/:type', (c) => {
    const member = signedIn(c, world)
    // An unknown type gives no rows rather than an error.
    const rows = (PARAMS[Number(c.req.param('type'))] ?? []).map(({ id, name, example }) => {
      const picture = `${world.base}/media/${example}.webp`
      return { id, name: inLanguageOf(member, name), exampleUrl: picture, coverPic: picture }
    })
    return ok(c, page(rows, c.req.query()), rows.length)
  })
}

/** The member chooses a picture for each scene before these videos are made. */
function hasChoice({ record }: DevVideo): boolean {
  const { videoSource, generatorRule } = record
  return (
    videoSource === VideoSource.imagesAndText ||
    (videoSource === VideoSource.imageToVideo && generatorRule === GeneratorRule.references)
  )
}

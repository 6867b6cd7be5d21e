/*
 * Simulates the drawing of four pictures without any work in the background. Submitting only
 * stores the prompt and the time, in place of the member's earlier request; each query works out
 * from the time passed what is ready.
 */
import type { Hono } from 'hono'
import type { FramePictureTask } from '../../src/types/video'
import { isToFail, LASTS } from '../jobs'
import { ok } from '../reply'
import type { DevFramePictures } from '../seed/holdings'
import { signedIn, type World } from '../world'

const SCENES = ['aurora', 'beach', 'city', 'kitchen', 'living-room', 'mountains', 'park', 'studio']

/** Pictures that AI draws for the first and the last frame of a video. They appear one after the other. */
export function framePictureRoutes(app: Hono, world: World): void {
  app.post('/digital/video/submit/generator/text2img', async (c) => {
    const { prompt } = await c.req.json<FramePictureTask>()
    signedIn(c, world).framePictures = { prompt, begun: Date.now() }
    return ok(c)
  })

  app.post('/digital/video/query/generator/text2img', (c) => {
    const asked = signedIn(c, world).framePictures
    return ok(c, asked && asSent(asked, world))
  })
}

function asSent({ prompt, begun }: DevFramePictures, world: World): FramePictureTask {
  const count = 4
  // With half of LASTS gone, done is 0.5: two places are settled, two are running and the rate is
  // 50. The cap keeps the rate at 100 afterwards.
  const done = Math.min(1, (Date.now() - begun) / LASTS)
  const imgUrl = Array.from({ length: count }, (_, index) => {
    if (index >= Math.floor(done * count)) return 'running'
    // Only the second picture can fail, and not before its turn has come, since the running check
    // is first.
    if (index === 1 && isToFail(prompt)) return 'fail'
    // The prompt's length picks the start: with 6 characters the pictures are park, studio, aurora
    // and beach, the same on every query.
    return `${world.base}/media/backgrounds/${SCENES[(prompt.length + index) % SCENES.length]}.webp`
  })
  return { prompt, count, imgUrl, rate: Math.floor(done * 100) }
}

import type { Hono } from 'hono'
import { startJob } from '../jobs'
import { ok } from '../reply'
import type { World } from '../world'
import { findVideo } from './videos'

/** What the server makes when it is told to. */
export function generationRoutes(app: Hono, world: World): void {
  app.post('/digital/video/generator/mixing', async (c) => {
    const { id } = await c.req.json<{ id: number }>()
    startJob(findVideo(c, world, id), { isMixing: true })
    return ok(c)
  })
}

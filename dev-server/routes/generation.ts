/*
 * Starts the making of videos. Submitting merges the sent fields into the video and starts its
 * job. The two routes that redo a video work on a copy and answer with its id, and one of them
 * starts a job at once. Mixing has one route that only marks the video and another that also
 * starts a sound job.
 */
import type { Context, Hono } from 'hono'
import { VideoStatus, type DigitalVideo } from '../../src/types/video'
import { startJob } from '../jobs'
import { ok } from '../reply'
import type { DevVideo } from '../seed/videos'
import { signedIn, type World } from '../world'
import { findVideo } from './videos'

/** What the server makes when it is told to. */
export function generationRoutes(app: Hono, world: World): void {
  app.post('/digital/video/submit/generator', async (c) => {
    const fields = await c.req.json<DigitalVideo>()
    const video = findVideo(c, world, fields.id)
    Object.assign(video.record, fields)
    startJob(video)
    return ok(c)
  })

  // A published video stays as it is: a copy is changed, or made anew.
  app.post('/digital/video/re/edit', async (c) => ok(c, (await copyOf(c, world)).id))
  app.post('/digital/video/re/generator', async (c) => {
    const copy = await copyOf(c, world)
    startJob(copy)
    return ok(c, copy.id)
  })

  app.post('/digital/video/start/mixing/:id', (c) => {
    Object.assign(findVideo(c, world).record, { startMixing: 1, step: 1 })
    return ok(c)
  })

  app.post('/digital/video/generator/mixing', async (c) => {
    const { id } = await c.req.json<{ id: number }>()
    const video = findVideo(c, world, id)
    video.record.startMixing = 1
    startJob(video, 'sound')
    return ok(c)
  })
}

async function copyOf(c: Context, world: World): Promise<DevVideo> {
  const { id } = await c.req.json<{ id: number }>()
  const video = findVideo(c, world, id)
  // A separate record object, so that setting its fields leaves the original's alone. The copy is
  // unpublished and has the status making even when no job is started.
  const record = { ...video.record, published: 0, status: VideoStatus.making }
  const copy: DevVideo = { ...video, id: world.newId(), record }
  // Put in front, so the copy comes before the older videos in the member's list.
  signedIn(c, world).videos.unshift(copy)
  return copy
}

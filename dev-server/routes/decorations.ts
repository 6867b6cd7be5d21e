/*
 * Lists stickers, backgrounds and music for the member's videos. Stickers and backgrounds are
 * picked by a category number, while music comes as one whole list. Seed entries hold only a media
 * name, from which full addresses under world.base are built, and the names shown are in the
 * member's language.
 */
import type { Hono } from 'hono'
import type { BackdropItem, MusicTrack, StickerMaterial } from '../../src/types/creation'
import { ok } from '../reply'
import { backgrounds, stickers, tracks } from '../seed/decorations'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

/** What is laid over a video. */
export function decorationRoutes(app: Hono, world: World): void {
  app.get('/digital/material/list', (c) => {
    const member = signedIn(c, world)
    // A missing materialType becomes NaN, which equals no category, so the list is then empty.
    const found = stickers.filter(({ category }) => category === Number(c.req.query('materialType')))
    const rows = found.map(({ id, media, name }): StickerMaterial => ({
      id,
      materialUrl: `${world.base}/media/stickers/${media}.webp`,
      materialName: inLanguageOf(member, name),
    }))
    return ok(c, rows)
  })

  app.get('/digital/backdrop/list/:category', (c) => {
    const member = signedIn(c, world)
    const found = backgrounds.filter(({ category }) => category === Number(c.req.param('category')))
    const rows = found.map(({ id, media, name }): BackdropItem => ({
      backId: id,
      picUrl: `${world.base}/media/backgrounds/${media}.webp`,
      backName: inLanguageOf(member, name),
    }))
    return ok(c, rows)
  })

  app.get('/digital/music/list', (c) => {
    const member = signedIn(c, world)
    const rows = tracks.map(({ id, media, name, length }): MusicTrack => ({
      id,
      url: trackUrl(media, world),
      fileName: inLanguageOf(member, name),
      playTime: length,
    }))
    return ok(c, rows)
  })
}

/**
 * Exported so that other code can give a track the same address as the music list does.
 */
export const trackUrl = (media: string, world: World) => `${world.base}/media/music/${media}.mp3`

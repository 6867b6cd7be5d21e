/*
 * Offers the themes for live rooms and stores the one chosen for a session. The list is built from
 * seed data for each request, with names in the member's language and media paths turned into full
 * addresses. A choice is written to the stored session and its layers are then passed on to the
 * live phones.
 */
import type { Hono } from 'hono'
import type { LiveSession, LiveTheme } from '../../src/types/live'
import { clip } from '../clips'
import { ownLiveSession } from '../liveSessions'
import { tellLivePhones } from '../livePhones'
import { ok } from '../reply'
import { tracks } from '../seed/decorations'
import { liveThemes } from '../seed/liveThemes'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'
import { trackUrl } from './decorations'

const PICTURE = 1
const VIDEO = 2

/** How live rooms look and sound. */
export function liveThemeRoutes(app: Hono, world: World): void {
  const picture = (name: string) => `${world.base}/media/backgrounds/${name}.webp`

  app.get('/live/topic/list', (c) => {
    const member = signedIn(c, world)
    // Each theme needs at least one background, since the first is also its preview. The pictures
    // come first and the moving clip, if there is one, last: two backgrounds and a clip give three
    // entries.
    const rows = liveThemes.map(({ id, name, backgrounds, clip: moving, music, stickers }): LiveTheme => ({
      id,
      name: inLanguageOf(member, name),
      picUrl: picture(backgrounds[0]!),
      bgImgUrlList: [
        ...backgrounds.map((background) => ({ url: picture(background), bgType: PICTURE })),
        ...(moving ? [{ url: clip(moving, world), bgType: VIDEO }] : []),
      ],
      bgMusicList: tracks
        .filter(({ media }) => music.includes(media))
        .map((track) => ({ name: inLanguageOf(member, track.name), url: trackUrl(track.media, world) })),
      editorLayers: stickers.map((layer) => ({ ...layer, url: `${world.base}/media/${layer.url}` })),
    }))
    return ok(c, rows)
  })

  app.post('/live/control/topic/update', async (c) => {
    const member = signedIn(c, world)
    const { liveSessionNo, topicId, bgUrl, editorLayers } = await c.req.json<LiveSession>()
    Object.assign(ownLiveSession(member, liveSessionNo), { topicId, bgUrl, editorLayers })
    // Sent after the session is stored. A request without layers is told to the phones as an empty
    // list.
    tellLivePhones(world, { editorLayers: editorLayers ?? [] })
    return ok(c)
  })
}
